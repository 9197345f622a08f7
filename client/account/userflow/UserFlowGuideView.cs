/*
 * Offers the way to the other game and a look at the gift; it opens only while the invitation is
 * open, and closes itself when a data update finds that it has ended.
 */
namespace Town;

/// <summary>Tells players about the other game, and about the gift for going there.</summary>
public sealed class UserFlowGuideView : LayoutBase
{
    public Node btnClose, imgGift, btnGo;

    public static void Show()
    {
        if (moduleUserFlow.IsUserFlowOpen) Open<UserFlowGuideView>();
    }

    protected override void OnCreated()
    {
        btnGo.OnTap(() =>
        {
            // Closes first, so the permission request and any tips from Flow don't appear behind
            // this window.
            Hide();
            moduleUserFlow.Flow();
        });
        imgGift.OnTap(ShowGift);
    }

    public override void OnShow() => Listen(moduleUserFlow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE, OnFlowDataUpdate);

    void OnFlowDataUpdate(string name, params object?[] param)
    {
        if (!moduleUserFlow.IsUserFlowOpen) Hide();
    }

    void ShowGift()
    {
        if (moduleUserFlow.GiftTpl is not { } gift) return;
        CommonRewardTipsView.Show(gift.RewardItems, imgGift.Position, "", "", isTop: false, showAs3D: false, "", 0);
    }
}
