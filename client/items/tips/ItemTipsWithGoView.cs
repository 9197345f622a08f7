namespace Town;

/// <summary>Describes an item, with a button that leads to where the player can get it.</summary>
public sealed class ItemTipsWithGoView : ItemTips
{
    public Node btn_go;
    public Text lbl_go;

    /// <param name="onGo">Called when the button leads somewhere.</param>
    /// <param name="goDesc">The key of the button's label.</param>
    public static void Show(string itemId, Vector3 pos, string name = "", string desc = "", bool isTop = false, Action? onGo = null,
            string goDesc = "", bool showAs3D = false, int bagType = 0) =>
        Open<ItemTipsWithGoView>(view =>
        {
            view.Fill(itemId, name, desc, int.TryParse(itemId, out _) ? CountOf(itemId, bagType) : null);
            view.Place(pos, isTop);
            view.lbl_go.Value = UtilsFunc.I18n(goDesc == "" ? "button.goto" : goDesc);
            view.btn_go.OnTap(() => view.Go(itemId, onGo));
            view.btn_go.SetActive(!moduleOtherUser.Viewing); // what yields it there belongs to somebody else
        }, showAs3D);

    /// <summary>Leads to where the player can get the item. Windows above the map close, except for those that this opens.</summary>
    void Go(string itemId, Action? onGo)
    {
        var item = moduleTpl.GetItemTpl(itemId);
        var inTheWay = GUIManager.Instance.OverMap.ToArray();
        if (item is null
            || (item.goLogicId == ""
                && !TaskDataManager.Instance.GotoResourceByOutput(itemId.ToInt(), goto_in_fog: true, go_fog_first: false,
                    goMultiTargets: true)))
        {
            TaskDataManager.TellToExplore();
            return;
        }
        foreach (var window in inTheWay) window.Hide();
        onGo?.Invoke();
        if (item.goLogicId != "") moduleItem.ItemGoLogic(itemId, item.goLogicId);
    }
}
