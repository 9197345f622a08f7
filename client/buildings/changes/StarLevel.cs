namespace Town;

/// <summary>The level of a building in stars. When the copper row is full, it starts again in silver, and then in gold.</summary>
[Serializable]
public sealed class StarLevel
{
    /// <summary>A background of each metal for every star, and the stars themselves.</summary>
    public Node[] copper, silver, gold, icon_star;

    /// <summary>The level in a building's parameters; null when it has none.</summary>
    public static int? Of(int buildingId) => moduleTpl.GetMapBuildingParamTpl(buildingId)?.level;

    public void Show(int level)
    {
        int stars = icon_star.Length, row = level <= stars ? 0 : level <= 2 * stars ? 1 : 2,
            filled = level > 0 ? (level - 1) % stars + 1 : 0;
        for (int i = 0; i < stars; i++)
        {
            copper[i].SetActive(row == 0);
            silver[i].SetActive(row == 1);
            gold[i].SetActive(row == 2);
            icon_star[i].SetActive(i < filled);
        }
    }
}
