namespace Town;

/// <summary>What an item is, as long as it is pressed.</summary>
public sealed class ItemTipsView : ItemTips
{
    /// <param name="itemId">A number, the name of a finance, or nothing: then the texts say all.</param>
    public static void Show(string itemId, Vector3 pos, string name = "", string desc = "", bool isTop = false,
            bool showAs3D = false, int bagType = 0) =>
        Open<ItemTipsView>(view =>
        {
            view.Fill(itemId, name, desc, CountOf(itemId, bagType));
            view.Place(pos, isTop);
        }, showAs3D);
}
