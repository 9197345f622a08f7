namespace Town;

/// <summary>Bombs that stand on a map, silent fireworks in the game. Client and server follow the same rules.</summary>
public static class BombRules
{
    /// <summary>The row of BombTemplate that says how far a bomb reaches and what it costs.</summary>
    /// <param name="building">The bomb as a building.</param>
    /// <param name="param">Its parameters: a big bomb can name a row of its own.</param>
    public static string RowOf(TplMapBuilding? building, TplMapBuildingParam? param, GameSettings settings) => building?.logic switch
    {
        QMConfig.LOGIC_TYPE_FREEBIGBOMB => settings.FreeBigBombId,
        QMConfig.LOGIC_TYPE_BIGBOMB or null => param?.bombId is { Length: > 0 } own ? own : settings.BigBombId,
        _ => settings.NormalBombId
    };
}
