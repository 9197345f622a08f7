namespace Town;

// Names, faces, clothes, and what players see before they begin.
public partial class GameSettings
{
    /// <summary>How wide a player's name must be; wide characters, such as Chinese ones, count twice.</summary>
    public int MinNameLength => Number("account.MinNameLength") ?? 1;

    /// <summary>How wide a player's name can be; wide characters count twice.</summary>
    public int MaxNameLength => Number("account.MaxNameLength") ?? int.MaxValue;

    /// <summary>The face of players whose own face is in no table.</summary>
    public string DefaultHeadId => Text("account.DefaultHeadId") ?? "";

    /// <summary>Costumes that every player owns. The server doesn't know them.</summary>
    public string[] DressupDefaultIds => Texts("account.dressupDefaultIds") ?? [];

    /// <summary>The building that is the wardrobe.</summary>
    public int BuildingCostumeResourceId => Number("build.buildingCostumeResourceId") ?? 0;

    /// <summary>The texts of the agreement: sections with "|" between them, each a title and paragraphs with commas between them.</summary>
    public string PolicyNameId => Text("account.PolicyNameId") ?? "";

    /// <summary>Maps that are downloaded in advance, while the player is on another one.</summary>
    public string[] PreDownloadMapIds => Texts("account.PreDownloadMapIds") ?? [];

    /// <summary>The address of the players' community page; empty if there is none.</summary>
    public string CommunityPage => Text("account.CommunityPage") ?? "";

    // ---- the invitation to another game of the makers

    /// <summary>What the player gets for going to the other game, from RewardLibTemplate.</summary>
    public string InputUserGiftId => Text("account.InputUserGiftId") ?? "";

    /// <summary>The story that invites the player to the other game.</summary>
    public string InputUserGuideStoryId => Text("account.InputUserGuideStoryId") ?? "";

    /// <summary>The address where the other game can be downloaded; empty if there is none.</summary>
    public string InputUserStorePage => Text("account.InputUserStorePage") ?? "";
}
