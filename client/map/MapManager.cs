namespace Town;

/// <summary>The map that stands on the screen: its layout, everything on it by number and by cell, and what is going on there.</summary>
public sealed partial class MapManager : Component
{
    public const int RES_BEGIN = 30000; // resources have higher numbers in the tables

    /// <summary>The numbers of objects that only this client knows.</summary>
    public const int ClientSetUniqueIDStart = ObjectKey.FIRST_OF_CLIENT, ClientSetUniqueIDEnd = 999999;

    readonly Dictionary<int, BaseGameObjectData> m_dict_scene_obj_datas = [];

    public MapSaveData map_data = new();

    /// <summary>Whether the server has been asked for this map and hasn't answered yet.
    /// Until then what it says only changes records.</summary>
    public bool is_enter_map;

    /// <summary>Whether the objects of a map are being made. Features that greet new objects wait meanwhile.</summary>
    public bool isCreateObjs;

    /// <summary>The one of the current scene; a restart brings a new one.</summary>
    public static MapManager Instance { get; private set; }

    protected override void OnCreated() => Instance = this;

    /// <summary>What was revealed when fog opened, something was cleared or a bomb went off.
    /// It is sent to the server with the request.</summary>
    public sealed class TriggerParams
    {
        public int triggered_task_id, triggered_trader_id, triggered_story_id;
        public List<int> triggered_trader_id_list = [], triggered_rift_event_list = [], triggered_interactive_target_ids = [];
        public List<ReqCommon.UnlockItemData> triggered_task_item_data = [];
        public string triggered_step = "";

        /// <summary>Whether any fog has gone, even from one block only: the server must hear of it.</summary>
        public bool fog_changed;

        /// <summary>What has been cleared, and which blocks have opened, to undo it if the server refuses.</summary>
        internal readonly List<BaseGameObjectData> Cleared = [];
        internal readonly List<FogGridData> Opened = [];
    }
}
