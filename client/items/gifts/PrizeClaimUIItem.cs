/*
 * Shows one waiting prize and gives its button one of two actions, chosen by IsPlaced. Place
 * starts positioning it on the home map; Claim has ModuleGift accept it and then lets the icon
 * fly. The list isn't touched here: ModuleGift's update event makes PrizeClaimView redraw it.
 */
namespace Town;

/// <summary>A prize with the button that takes or places it.</summary>
public sealed class PrizeClaimUIItem : Component
{
    public Picture texIcon;
    public Text lblName, lblCount;
    public Node btnClaim;
    public Text lblBtnClaim;

    public void SetData(RespCommon.PrizeData prize, RewardFlyAnimationPart animationPart)
    {
        var shown = new RewardItemData(prize.tplId, prize.type, prize.num, useBigIcon: true);
        texIcon.SetTexture(shown.icon);
        lblName.Value = UtilsFunc.I18n(shown.nameId);
        lblCount.Value = $"{prize.num}";
        bool isPlaced = IsPlaced(prize);
        lblBtnClaim.Value = UtilsFunc.I18n(isPlaced ? "ui.install.tips" : "button.receive");
        btnClaim.OnTap(isPlaced ? () => Place(prize) : () => Claim(prize, animationPart).Forget());
    }

    /// <summary>Whether a prize is placed on the map, which is only possible at home.</summary>
    public static bool IsPlaced(RespCommon.PrizeData prize) =>
        prize.type is QMConfig.MAPITEM_TYPE_RESOURCE or QMConfig.MAPITEM_TYPE_BUILD or QMConfig.MAPITEM_TYPE_CHEST;

    /// <summary>
    /// Away from home this only shows a tip and leaves the open layouts alone.
    /// </summary>
    static void Place(RespCommon.PrizeData prize)
    {
        if (!moduleMap.IsAtHome)
        {
            moduleView.ShowStaticTipsWithId("only.place.farm", "only.place.farm");
            return;
        }
        GUIManager.Instance.HideLayouts([GUIManager.Instance.MainMenuType]);
        MapCameraController.instance.PreCreatePrizeBuilding(prize.gId, new(new Vector2(Screen.Width, Screen.Height) / 2, 0));
        MapCameraController.instance.MoveToFreePlace();
    }

    async Task Claim(RespCommon.PrizeData prize, RewardFlyAnimationPart animationPart)
    {
        // Read before the await, as accepting the prize redraws the list and may move this cell or
        // give it another prize.
        var from = texIcon.Node.Position;
        var reward = new RewardItemData(prize.tplId, prize.type, prize.num);
        // AcceptPrize shows the content of such a box itself, so the flight below is left out for
        // it. The type is checked first because only items are looked up in ItemConfig.
        bool isBox = prize.type == QMConfig.MAPITEM_TYPE_ITEM && ItemConfig.GetRow(prize.tplId.ToInt()) is { is_autouse_box: true };
        if (await moduleGift.AcceptPrize(prize.gId, isBox) && !isBox && animationPart.Exists())
            animationPart.SetData([reward], [from], RewardFlyAnimationPart.FlyAnimationType.DirectToEnd, 0.3f);
    }
}
