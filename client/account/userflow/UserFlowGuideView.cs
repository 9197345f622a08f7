namespace Town;

/// <summary>Tells players about the other game, and about the gift for going there.</summary>
public sealed class UserFlowGuideView : LayoutBase
{
    public Node btnClose, imgGift, btnGo;

    public static void Show()
    {
        if (ZOZire.moduleUserFlow.IsUserFlowOpen) Open<UserFlowGuideView>();
    }

    protected override void OnCreated()
    {
        btnGo.OnTap(() =>
        {
            Hide();
            ZOZire.moduleUserFlow.Flow();
        });
        imgGift.OnTap(ShowGift);
    }

    public override void OnShow() => Listen(ZOZire.moduleUserFlow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE, OnFlowDataUpdate);

    void OnFlowDataUpdate(string name, params object?[] param)
    {
        if (!ZOZire.moduleUserFlow.IsUserFlowOpen) Hide();
    }

    void ShowGift()
    {
        if (ZOZire.moduleUserFlow.GiftTpl is not { } gift) return;
        CommonRewardTipsView.Show(gift.RewardItems, imgGift.Position, "", "", isTop: false, showAs3D: false, "", 0);
    }
}
