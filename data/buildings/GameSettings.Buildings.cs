namespace Town;

// Buildings, and what clears the ground for them.
public partial class GameSettings
{
    /// <summary>The level from which on buildings can be sold.</summary>
    public int SellBuildingMinLevel => Number("account.sellBuildingMinLevel") ?? 0;

    /// <summary>Buildings that nobody is asked to finish: no finger points at their sites when the player has what they need.</summary>
    public string[] GiveUpBuildId => Texts("build.giveUpBuildId") ?? [];

    // ---- bombs

    /// <summary>The building that a bomb is while it lies on the ground.</summary>
    public int BombBuildId => Number("build.bombBuildId") ?? 0;

    /// <summary>How far a bomb out of the bag reaches, and what it costs: a row of BombTemplate.</summary>
    public string NormalBombId => Text("account.normalBombId") ?? "";

    /// <summary>How far a big bomb on the map reaches, and what it costs: a row of BombTemplate. A building can name another.</summary>
    public string BigBombId => Text("account.bigBombId") ?? "";

    /// <summary>How far a big bomb reaches that costs nothing: a row of BombTemplate.</summary>
    public string FreeBigBombId => Text("account.freeBigBombId") ?? "";

    /// <summary>The building that is the balloon that drops bombs.</summary>
    public string AirshipResourceId => Text("account.airshipResourceId") ?? "";

    /// <summary>The bombs that the balloon drops, in order, from BombTemplate. The last one is the balloon itself.</summary>
    public string[] AirshipBombIdList => Texts("account.airshipBombIdList") ?? [];

    /// <summary>The character who stands beside the balloon.</summary>
    public string BombTraderId => Text("account.bombTraderId") ?? "";
}
