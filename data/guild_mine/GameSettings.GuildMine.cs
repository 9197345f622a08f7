namespace Town;

// The guild mine, and the star plate that helps in it.
public partial class GameSettings
{
    /// <summary>The least energy (hush) with which the player can start a run.</summary>
    public int GMineEnterMapMinimumSpiritual => Number("account.GMineEnterMapMinimumSpiritual") ?? 0;

    /// <summary>How dark the veil over the screen gets, in per cent, at which danger level: a row of NumberDict.</summary>
    public string GMineAwakeLevelDictId => Text("account.GMineAwakeLevelDictId") ?? "";

    /// <summary>How many places for goods a shop in the guild mine has at most.</summary>
    public int GMineShopSlotMaxCount => Number("account.GMineShopSlotMaxCount") ?? 6;

    /// <summary>The story that comes when a season of the guild mine has ended and left rewards.</summary>
    public string GuildMineActEndStoryId => Text("account.GuildMineActEndStoryId") ?? "";

    /// <summary>The star plate's background for players who haven't chosen another one, from DreamStarPlateBackgroundTemplate.</summary>
    public string DreamStarPlateDefaultBackground => Text("account.DreamStarPlateDefaultBackground") ?? "1";

    /// <summary>The item for the star plate's gems that each new map brings: star dust.</summary>
    public string DreamStarPlateItemId => Text("account.DreamStarPlateItemId") ?? "";

    /// <summary>The item for the star plate's gems that a deeper layer brings as well: polish.</summary>
    public string DreamStarPlateDeepItemId => Text("account.DreamStarPlateDeepItemId") ?? "";

    // ---- the guild mine's bombs

    /// <summary>The item that is the guild mine's bomb in the bag: a dreamt firework.</summary>
    public string GuildMineBombItemId => Text("account.GuildMineBombItemId") ?? "";

    /// <summary>The building that the guild mine's bomb is while it lies on the ground.</summary>
    public int GuildMineBombBuildId => Number("account.GuildMineBombBuildId") ?? 0;

    /// <summary>How far the guild mine's bomb reaches, and what it costs: a row of BombTemplate.</summary>
    public string GuildMineBombTplId => Text("account.GuildMineBombTplId") ?? "";
}
