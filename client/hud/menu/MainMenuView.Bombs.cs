namespace Town;

// The bombs that the player has: those of the map, if it has some of its own, otherwise the usual ones.
public partial class MainMenuView
{
    /// <summary>The picture behind the bombs of a map that has none of its own for them.</summary>
    static readonly string[] CommonGround = ["activityicon", "minibomb_bg_default"];

    public Node spr_add_bumb;
    public Picture img_mini_bomb_bg;
    public Text lbl_bomb;

    static int MiniBombs => moduleMap.GetMiniBombItemId() is > 0 and var id ? BagDataManager.Instance.GetItemCountById(id, 0) : 0;

    protected override void ShowBombs()
    {
        btn_bomb.SetActive(moduleUser.account?.bombUnlock == QMConfig.COMMON_FUNC_STATUS_UNLOCK || IsGuideSkipped);
        var own = MiniBombs > 0 ? moduleTpl.GetMiniBombTpl(moduleMap.curMapId) : null;
        int count = own is null ? BagDataManager.Instance.GetBombCount() : MiniBombs;
        var row = moduleTpl.GetItemTpl(own is null ? moduleTpl.GetBombTpl(1)?.costId : own.costId);
        img_mini_bomb_bg.Node.SetActive(own is not null);
        if (own is not null) img_mini_bomb_bg.SetTexture(own.bgImage is { Length: > 1 } ground ? ground : CommonGround);
        lbl_bomb.Value = UtilsFunc.I18n(own is null || row is null ? "ui.home.bomb" : row.nameId);
        ShowBombs(row?.icon, count);
        spr_add_bumb.SetActive(!isBombing && count < 1);
    }

    static void TakeBomb()
    {
        if (MapManager.Instance.isBombing || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        var middle = new Vector3(CanvasScalerEx.screenSize / 2, 0);
        if (MiniBombs > 0) MapCameraController.instance.PreCreateMiniBomb(middle);
        else MapCameraController.instance.PreCreateBomb(middle);
    }
}
