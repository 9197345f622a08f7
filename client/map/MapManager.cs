namespace Town;

/// <summary>The map that stands on the screen: its layout, everything on it by number and by cell, and what is going on there.</summary>
public sealed partial class MapManager : Component
{
    public const int RES_BEGIN = 30000; // resources have higher numbers in the tables
    public const int ClientSetUniqueIDStart = 900000, ClientSetUniqueIDEnd = 999999; // objects that only this client knows

    Color _DefaultBgColor = Color.Clear;
    Camera? _bgCamera;

    readonly Dictionary<int, BaseGameObjectData> m_dict_scene_obj_datas = [];
    readonly Dictionary<string, Dictionary<string, Dictionary<string, int>>> dict_mine_progress = [];

    /// <summary>For each cell the object that came there first.</summary>
    BaseGameObjectData?[] obj_register = [];

    public MapGrid AStar_Grid = new();
    public MapSaveData map_data = new();

    /// <summary>Everything of the map stands below it; null while there is none.</summary>
    public Node? m_map_root_obj;
    Node? map_grid_object;
    SelectObjGridRenderer? select_obj_grid;
    MapBgObj? map_bg_com;

    bool is_simple_show_model;
    FreeCells m_block_data = new(0, 0);

    BaseGameObjectData? cur_player_data;
    List<BaseGameObjectData> cur_follow_players_data = [];

    bool _sortingOrderDirty, _needUpdateVisibleObject;
    float _lastUpdateOrderTime;

    /// <summary>What the server took off this map. Their numbers are never used again.</summary>
    List<int> cached_delete_ids = [];

    byte[]? _temp_fog_data;

    public BaseGameObject? selected_res, last_click_obj;
    public BuildResearchGameObject? search_gameObject;
    public BuildBombStaticGameObject? bomb_static_gameObject;

    public bool isBombing;
    readonly List<int> _bombingResultList = [];

    /// <summary>The server has been asked for this map: what it says until then only changes records.</summary>
    public bool is_enter_map;

    /// <summary>The load is making objects; features that greet new objects wait.</summary>
    public bool isCreateObjs;

    readonly Queue<BaseGameObjectData> _mine_wait_queue = [];
    readonly List<BaseGameObjectData> _cur_mine_ing_gameobject = [];
    readonly List<int> wait_server_gameobject_list = [];
    int current_main_actor_index;

    List<FairyBuildGameObject> fairies = [];
    List<BuildPlantCultivationGameObject>? gardenFields;

    InteractiveManager? active_manager;
    Node? active_eff;
    bool switching_eff;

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
    }
}
