namespace Town;

/// <summary>Hourglasses and other items that end a wait.</summary>
public static class Hourglasses
{
    /// <summary>Writes how many it takes, in red if the player has fewer.</summary>
    public static void ShowPrice(Text price, int item, float needed)
    {
        price.Value = FormattableString.Invariant($"{needed}");
        price.Color = Suffice(item, needed) ? Color.White : SettingConfig.Instance.LackColor;
    }

    /// <summary>Whether the player has enough of them. If not, a short message says so.</summary>
    /// <param name="tip">Names the message: it doesn't appear again while it is shown.</param>
    public static bool SufficeOrTell(int item, float needed, string tip)
    {
        if (Suffice(item, needed)) return true;
        moduleView.ShowStaticTipsWithId("ui.notinstorage.title", tip);
        return false;
    }

    static bool Suffice(int item, float needed) =>
        needed <= BagDataManager.Instance.GetItemCountById(item, QMConfig.BAG_TYPE_FORCE_NORMAL);
}
