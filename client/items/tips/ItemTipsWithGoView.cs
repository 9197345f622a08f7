namespace Town;

/// <summary>What an item is, with a button that leads to where it can be had.</summary>
public sealed class ItemTipsWithGoView : ItemTips
{
    static readonly LayoutType[] InTheWay = [LayoutType.ItemComposeView, LayoutType.ItemMeltView, LayoutType.itemHuntingView];

    public Node btn_go;
    public Text lbl_go;

    /// <param name="onGo">Runs when the button leads somewhere.</param>
    /// <param name="goDesc">The key of its label.</param>
    public static void Show(string itemId, Vector3 pos, string name = "", string desc = "", bool isTop = false, Action? onGo = null, string goDesc = "", bool showAs3D = false, int bagType = 0) =>
        Open<ItemTipsWithGoView>(view =>
        {
            view.Fill(itemId, name, desc, int.TryParse(itemId, out _) ? CountOf(itemId, bagType) : null);
            view.Place(pos, isTop);
            view.lbl_go.Value = UtilsFunc.I18n(goDesc == "" ? "button.goto" : goDesc);
            view.btn_go.OnTap(() => view.Go(itemId, onGo));
        }, showAs3D);

    void Go(string itemId, Action? onGo)
    {
        if (ZOZire.moduleTpl.GetItemTpl(itemId) is { } item)
        {
            if (item.goLogicId != "")
            {
                Leave(onGo);
                ZOZire.moduleItem.ItemGoLogic(itemId, item.goLogicId);
                return;
            }
            if (TaskDataManager.Instance.GotoResourceByOutput(itemId.ToInt(), goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
            {
                Leave(onGo);
                return;
            }
        }
        TaskDataManager.TellToExplore();
    }

    void Leave(Action? onGo)
    {
        Hide();
        foreach (var type in InTheWay) GUIManager.Instance.HideLayout(type);
        onGo?.Invoke();
    }
}
