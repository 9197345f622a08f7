namespace Town;

/// <summary>Describes an item while the player presses it.</summary>
public sealed class ItemTipsView : ItemTips
{
    /// <param name="itemId">A number, the name of a currency, or empty if the texts say everything.</param>
    public static void Show(string itemId, Vector3 pos, string name = "", string desc = "", bool isTop = false,
            bool showAs3D = false, int bagType = 0) =>
        Open<ItemTipsView>(view =>
        {
            view.Fill(itemId, name, desc, CountOf(itemId, bagType));
            view.Place(pos, isTop);
        }, showAs3D);
}
