namespace Town;

/// <summary>What an object of a map is.</summary>
public enum OBJECT_TYPE { NONE = 0, RESOURCE = 1, BUILD = 2, CHEST = 4, ACTOR = 5 }

/// <summary>A map as it was laid out: its size, how far the camera goes, its light,
/// and everything that stands on it from the start.</summary>
public class MapLayout<T> where T : MapObject
{
    public int width, height;

    /// <summary>The map whose ground and fog belong to this layout.</summary>
    public int scene_id;

    // How far the camera stays away from the edges, in cells and in world units.
    public int camera_bounds_offset_x_min, camera_bounds_offset_x_max;
    public int camera_bounds_offset_world_x_min, camera_bounds_offset_world_x_max, camera_bounds_offset_world_y_min,
        camera_bounds_offset_world_y_max;

    public T[] obj_json_data = [];
    public RespGarden.CultivationFieldData[] field_json_data = [];
    public RespGarden.PlantData[] plant_json_data = [];

    public float bg_brightness, max_brightness;
    public string bg_camera_color = ""; // RRGGBB; anything else keeps the scene's own colour

    /// <summary>The highest id that an object has.</summary>
    public int maxId;

    public TriggerInfo[] trigger_data = [];
    public PillarGroupInfo[] stone_pillar_data = [];
}

/// <summary>An object as the layout of a map describes it.</summary>
public class MapObject
{
    public int id;
    public Vector2i logic_pos;
    public OBJECT_TYPE type;
    public int resource_id, style, status;
    public bool can_edit;
    public int queue_num;
    public int task_id, trader_id, story_id; // they begin when the fog over the object opens
    public bool is_for_interactive;
    public string lock_task_id = "", need_close_task_id = "", mine_sub_task_id = "", target_item_ids = "", build_lock_item_ids = "";
    public int map_guide_index, cd_time, left_count;
    public int rests; // seconds from the first visit until it can be used
    public bool no_transparent, hide_transparent;
    public int power_return_ratio_id;
    public List<int> out_put = [];
    public string light_name = "", question_id = "";
    public int current_question, group_id;
    public string lock_desc = "", change_from_by_ids = "", check_ids = "", check_status_ids = "";
    public Vector2i to_pos;
    public string rift_trigger_id = "";

    /// <summary>Whether its status is that of a finished building. Says nothing about things that aren't buildings.</summary>
    public bool IsFinished => status == Construction.FINISHED;
}

public class TriggerInfo
{
    public string id = "";
    public LibIdWight[] libs = [];
}

public class LibIdWight
{
    public string libId = "";
    public int weight;
}

/// <summary>Pillars that are solved together.</summary>
public class PillarGroupInfo
{
    public int groupId;
    public PillarInfo[] pillars = [];
}

public class PillarInfo { public int id, correctStyle, groupId; }
