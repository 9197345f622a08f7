namespace Town;

// Dreams.
public partial class Settings
{
    /// <summary>The least hush with which the player can fall asleep.</summary>
    public int GMineEnterMapMinimumSpiritual => Number("account.GMineEnterMapMinimumSpiritual") ?? 0;

    /// <summary>How dark the veil over the screen gets, in per cent, at which level of restlessness: a row of NumberDict.</summary>
    public string GMineAwakeLevelDictId => Text("account.GMineAwakeLevelDictId") ?? "";

    /// <summary>How many places for goods a shop in a dream has at most.</summary>
    public int GMineShopSlotMaxCount => Number("account.GMineShopSlotMaxCount") ?? 6;

    /// <summary>The story that comes when a season of dreams has ended and left rewards.</summary>
    public string GuildMineActEndStoryId => Text("account.GuildMineActEndStoryId") ?? "";

    /// <summary>The sky over the stones of players who haven't chosen another one, from DreamStarPlateBackgroundTemplate.</summary>
    public string DreamStarPlateDefaultBackground => Text("account.DreamStarPlateDefaultBackground") ?? "1";

    /// <summary>The item that each new dream leaves behind for the stones: star dust.</summary>
    public string DreamStarPlateItemId => Text("account.DreamStarPlateItemId") ?? "";

    /// <summary>The item that a deeper layer of dreams leaves behind as well: polish.</summary>
    public string DreamStarPlateDeepItemId => Text("account.DreamStarPlateDeepItemId") ?? "";

    // ---- dreamt fireworks

    /// <summary>The item that is a dreamt firework in the bag.</summary>
    public string GuildMineBombItemId => Text("account.GuildMineBombItemId") ?? "";

    /// <summary>The building that a dreamt firework is while it lies on the ground.</summary>
    public int GuildMineBombBuildId => Number("account.GuildMineBombBuildId") ?? 0;

    /// <summary>How far a dreamt firework reaches, and what it costs: a row of BombTemplate.</summary>
    public string GuildMineBombTplId => Text("account.GuildMineBombTplId") ?? "";
}
