namespace Town;

/// <summary>The menu's button that counts the opened special chests of a map. A tap explains what they are good for.</summary>
public sealed class SpecialChestEntry : MainMenuEntry
{
    const float GROWS = 0.5f;

    public Node obj_bg_text, obj_special_finish;
    public Text lbl_special_chest;
    public MainMenuSpecialTips obj_special_tips;

    /// <summary>The map on which some were still closed when the button was last drawn; empty if there were none.</summary>
    string _unfinished = "";

    public override bool IsOpen => MainMenuSpecialTips.Count.All > 0;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleMap, ModuleMap.EVENT_RECEIVE_SPECIAL_CHEST)];

    protected override void OnTapped() => obj_special_tips.Node.SetActive(true);

    public override void OnClickScene() => obj_special_tips.Node.SetActive(false);

    protected override void Redraw()
    {
        var (opened, all) = MainMenuSpecialTips.Count;
        bool isDone = opened >= all;
        obj_bg_text.SetActive(!isDone);
        lbl_special_chest.Value = $"{opened}/{all}";
        if (isDone && _unfinished == moduleMap.curMapId)
        {
            obj_special_finish.LocalScale = new(0, 1, 1);
            obj_special_finish.ScaleX(1, GROWS).SetEase(Ease.OutSine);
        }
        obj_special_finish.SetActive(isDone);
        _unfinished = isDone ? "" : moduleMap.curMapId;
    }
}

/// <summary>Explains what special chests are good for, and leads to the cabinet.</summary>
public sealed class MainMenuSpecialTips : Component
{
    public Node btn_go;
    public Text lbl_desc;

    /// <summary>The special chests of this map. All count as opened as long as there is no record of the map.</summary>
    public static (int Opened, int All) Count => moduleTpl.GetMapTpl(moduleMap.curMapId)?.specialChestNum is > 0 and var all
        ? (moduleMap.GetMapInfo(moduleMap.curMapId.ToInt())?.openSpecialChestNum ?? all, all) : (0, 0);

    protected override void OnCreated() => btn_go.OnTap(() =>
    {
        SpecialCollectionView.Show("");
        Node.SetActive(false);
    });

    protected override void OnEnabled()
    {
        HUDController.CloseOnPressOutside(Node, () => Node.SetActive(false));
        var (opened, all) = Count;
        lbl_desc.Value = opened >= all ? UtilsFunc.I18n("ui.collection.mapdone") : UtilsFunc.I18n("ui.collection.mapundone", all, opened);
    }

    protected override void OnDisabled() => HUDController.Forget(Node);
}
