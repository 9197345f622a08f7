namespace Town;

/// <summary>Editions of the season pass, as the store sells them.</summary>
static class SeasonPassStore
{
    /// <summary>The golden pages come with the server's next word; the window that sold them doesn't wait.</summary>
    public static void Buy(string goodsId, LayoutBase window)
    {
        if (ZOZire.moduleSeasonPass.GetSeasonPassData() is { } pass)
            PlatformManager.Instance.PlatformSDK.SDKRecharge(goodsId, $"SeasonPass|{pass.seasonId}");
        window.Hide();
    }

    /// <summary>What an edition adds.</summary>
    /// <param name="pictures">Bundle and name of each in turn.</param>
    /// <param name="skip">How many are left out.</param>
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
