namespace Town;

public enum OBJECT_TYPE { NONE = 0, RESOURCE = 1, BUILD = 2, CHEST = 4, ACTOR = 5 }

/// <summary>One object of the map: where it stands, what it is and in which state.</summary>
public class BaseGameObjectData
{
    public int id, resource_id, style, status, queue_num, trader_id;
    public Vector2i logic_pos;
    public OBJECT_TYPE type;
    public bool can_edit;
    public string mine_sub_task_id = "", target_item_ids = "", build_lock_item_ids = "";
}
