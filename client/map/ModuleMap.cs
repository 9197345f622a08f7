namespace Town;

/// <summary>The player's maps: which are open, which is the current one, and everything that can be done there.</summary>
public sealed partial class ModuleMap : ModuleBase
{
    public const string
        EVENT_MAP_ENTER = nameof(EVENT_MAP_ENTER), // map id
        EVENT_MAP_INIT_FINISH = nameof(EVENT_MAP_INIT_FINISH), // map id, when everything stands there
        EVENT_PRELOAD_START = nameof(EVENT_PRELOAD_START), // bytes in all
        EVENT_PRELOAD_LOADING = nameof(EVENT_PRELOAD_LOADING), // bytes so far
        EVENT_PRELOAD_PACKING = nameof(EVENT_PRELOAD_PACKING), // the share that is there
        EVENT_PRELOAD_FINISH = nameof(EVENT_PRELOAD_FINISH),
        EVENT_PRELOADED_FILE = nameof(EVENT_PRELOADED_FILE), // bundle
        EVENT_REFRESH_HUD_COST = nameof(EVENT_REFRESH_HUD_COST),
        EVENT_BUILDING_UPGRADE = nameof(EVENT_BUILDING_UPGRADE),
        EVENT_RECEIVE_SPECIAL_CHEST = nameof(EVENT_RECEIVE_SPECIAL_CHEST),
        EVENT_ETERNAL_SPRING_UPDATE = nameof(EVENT_ETERNAL_SPRING_UPDATE);

    // Each part of the class keeps what it needs, and forgets it itself when the player goes elsewhere.

    /// <summary>What the server last said about everything on the current map that differs from its layout.</summary>
    readonly Dictionary<string, RespCommon.MapItemInfo> _dictMapItem = [];
    string _curMapId = "";
    [ForScripts] string _fogData = "";
    bool _hasEntered;

    /// <summary>Empty before the first map is entered.</summary>
    public string curMapId => _curMapId;

    /// <summary>Whether the server has let the player onto the current map.</summary>
    public bool hasEntered => _hasEntered;
}
