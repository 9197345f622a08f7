using System.Collections;

namespace Town;

// The bombs that the player has, and the three seconds before one goes off.
public partial class MainMenuView
{
    const int FUSE = 3;

    /// <summary>Below the bombs of a map that has no ground of its own for them.</summary>
    static readonly string[] CommonGround = ["activityicon", "minibomb_bg_default"];

    public Node btn_bomb, obj_bomb_num, spr_add_bumb, obj_bomb_tick;
    public Picture img_bomb_sub, img_mini_bomb_bg;
    public Text lbl_bomb, lbl_bomb_num, lbl_bomb_tick;

    bool isBombing;

    /// <summary>A bomb lies on the map. Nothing happens while the menu is away.</summary>
    public static void BombTick()
    {
        if (GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)?.LayoutIntance is MainMenuView { isShow: true } menu) menu.SafeStartCoroutine(menu.CountDown());
    }

    IEnumerator CountDown()
    {
        isBombing = true;
        ShowBombs();
        for (int left = FUSE; left > 0; left--)
        {
            lbl_bomb_tick.Value = $"{left}";
            yield return Wait.Seconds(1);
        }
        isBombing = false;
        Refresh();
    }

    protected override void OnDisabled() => isBombing = false;

    static int MiniBombs => ZOZire.moduleMap.GetMiniBombItemId() is > 0 and var id ? BagDataManager.Instance.GetItemCountById(id, 0) : 0;

    void ShowBombs()
    {
        btn_bomb.SetActive(ZOZire.moduleUser.account?.bombUnlock == QMConfig.COMMON_FUNC_STATUS_UNLOCK || IsGuideSkipped);
        var own = MiniBombs > 0 ? ZOZire.moduleTpl.GetMiniBombTpl(ZOZire.moduleMap.curMapId) : null;
        int count = own is null ? BagDataManager.Instance.GetBombCount() : MiniBombs;
        string? item = own is null ? ZOZire.moduleTpl.GetBombTpl(1)?.costId : own.costId;
        img_mini_bomb_bg.Node.SetActive(own is not null);
        if (own is not null) img_mini_bomb_bg.SetTexture(own.bgImage is { Length: > 1 } ground ? ground : CommonGround);
        var row = ZOZire.moduleTpl.GetItemTpl(item);
        if (row is not null) img_bomb_sub.SetTexture(row.icon);
        lbl_bomb.Value = UtilsFunc.I18n(own is null || row is null ? "ui.home.bomb" : row.nameId);
        img_bomb_sub.Node.SetActive(!isBombing);
        obj_bomb_tick.SetActive(isBombing);
        obj_bomb_num.SetActive(!isBombing && count > 0);
        spr_add_bumb.SetActive(!isBombing && count < 1);
        lbl_bomb_num.Value = $"{count}";
    }

    static void TakeBomb()
    {
        if (MapManager.Instance.isBombing || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        var middle = new Vector3(CanvasScalerEx.screenSize / 2, 0);
        if (MiniBombs > 0) MapCameraController.instance.PreCreateMiniBomb(middle);
        else MapCameraController.instance.PreCreateBomb(middle);
    }
}
