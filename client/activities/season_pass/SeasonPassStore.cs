namespace Town;

/// <summary>Editions of the season pass, as the store sells them.</summary>
static class SeasonPassStore
{
    /// <summary>Buys an edition, and closes the window at once. The golden pages come later, with a message from the server.</summary>
    public static void Buy(string goodsId, LayoutBase window)
    {
        var pass = moduleSeasonPass.GetSeasonPassData();
        if (pass is { status: SeasonPassData.ENDED }) SeasonPassView.TellOver(); // it has ended while the window was open
        else if (pass is not null) PlatformManager.Instance.PlatformSDK.SDKRecharge(goodsId, $"{Purchases.SEASON_PASS}|{pass.seasonId}");
        window.Hide();
    }

    /// <summary>Lists what an edition adds.</summary>
    /// <param name="pictures">The bundle and the name of each picture in turn.</param>
    /// <param name="skip">How many to leave out at the beginning.</param>
    public static void ShowLines(Node[] lines, Picture[] icons, Text[] texts, string[] pictures, string[] descIds, int skip = 0)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            int at = i + skip;
            bool isThere = 2 * at + 1 < pictures.Length;
            lines[i].SetActive(isThere);
            if (!isThere) continue;
            icons[i].SetTexture(pictures[2 * at], pictures[2 * at + 1]);
            texts[i].Value = at < descIds.Length ? UtilsFunc.I18n(descIds[at]) : "";
        }
    }
}
