namespace Town;

/// <summary>The map that stands on the screen: its layout, everything on it by number and by cell, and what is going on there.</summary>
public sealed partial class MapManager : Component
{
    public const int RES_BEGIN = 30000; // resources have higher numbers in the tables
    public const int ClientSetUniqueIDStart = 900000, ClientSetUniqueIDEnd = 999999; // objects that only this client knows

    readonly Dictionary<int, BaseGameObjectData> m_dict_scene_obj_datas = [];

    public MapSaveData map_data = new();

    /// <summary>The server has been asked for this map: what it says until then only changes records.</summary>
    public bool is_enter_map;

    /// <summary>The load is making objects; features that greet new objects wait.</summary>
    public bool isCreateObjs;

    /// <summary>The one of the present scene; a restart brings a new one.</summary>
    public static MapManager Instance { get; private set; }

    protected override void OnCreated() => Instance = this;

    /// <summary>What an opening of the fog, a mining or a bombing has revealed. It travels to the server with the request.</summary>
    public sealed class TriggerParams
    {
        public int triggered_task_id, triggered_trader_id, triggered_story_id;
        public List<int> triggered_trader_id_list = [], triggered_rift_event_list = [], triggered_interactive_target_ids = [];
        public List<ReqCommon.UnlockItemData> triggered_task_item_data = [];
        public string triggered_step = "";

        /// <summary>Fog has gone somewhere, be it from one block only: the server must hear of it.</summary>
        public bool fog_changed;

        /// <summary>What has been cleared, and which blocks have opened: should the server refuse, all is as before.</summary>
        internal readonly List<BaseGameObjectData> Cleared = [];
        internal readonly List<FogGridData> Opened = [];
    }
}
