namespace Town;

/// <summary>What a workshop makes just now, and who works there. Client and server follow the same rules.</summary>
public static class Workshops
{
    /// <summary>What a workshop makes by now in place of a good: some recipes give way to another one after a number of pieces.
    /// A chain of recipes that returns to its start ends there.</summary>
    /// <param name="recipeOf">The recipe of a good.</param>
    /// <param name="begun">How many pieces of a good the workshop has begun.</param>
    public static string InPlaceOf(string good, Func<string, TplCompose?> recipeOf, Func<string, int> begun)
    {
        HashSet<string> seen = [];
        while (seen.Add(good) && recipeOf(good) is { composeChangeNum: > 0, composeChangeId: > 0 } recipe
                && begun(good) >= recipe.composeChangeNum)
            good = $"{recipe.composeChangeId}";
        return good;
    }

    /// <summary>How many pieces of a good a workshop makes at once; 0 if it doesn't make it. The list of the season counts first, then what
    /// the trade has taught, then the workshop's own list.</summary>
    /// <param name="inPlaceOf">What the workshop makes by now in place of a good of its own, see <see cref="InPlaceOf"/>.</param>
    public static int Pieces(string good, TplLimitBuildingCompose? season, TplMapIndustryCompose? taught, TplMapBuilding own,
        Func<string, string> inPlaceOf)
    {
        if (season?.composeItemIds.Contains(good) == true) return Making.Pieces(season.composeItemIds, season.composeItemNums, good);
        if (taught?.composeItemIds.Contains(good) == true) return Making.Pieces(taught.composeItemIds, taught.composeItemNums, good);
        string[] goods = [.. own.composeItemIds.Select(inPlaceOf)];
        return goods.Contains(good) ? Making.Pieces(goods, own.composeItemNums, good) : 0;
    }

    /// <summary>Whether a workshop still has a place that was lent to it for a while: after its time, the place stays as long as it is in use.
    /// A workshop with all its places never has one more.</summary>
    /// <param name="own">How many other places the workshop has.</param>
    /// <param name="working">How many pieces aren't done yet.</param>
    public static bool HasLentPlace(int endTime, int now, int own, int working) =>
        own < Making.MOST_PLACES && (endTime > now || working == own + 1);

    /// <summary>How many workers live in a town, and how many of them are at work. A workshop needs all of its workers, however many pieces
    /// are under way there.</summary>
    /// <param name="buildings">The finished buildings, and whether something is being made there.</param>
    public static (int Living, int Working) CountWorkers(IEnumerable<(TplMapBuilding Row, bool IsBusy)> buildings)
    {
        int living = 0, working = 0;
        foreach (var (row, isBusy) in buildings)
            if (row.logic == QMConfig.LOGIC_TYPE_WORKERHOUSE) living += row.workerNum;
            else if (isBusy) working += row.workerNum;
        return (living, working);
    }
}
