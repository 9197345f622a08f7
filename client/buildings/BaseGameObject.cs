using System.Collections;

namespace Town;

/// <summary>The live face of one map object: its model, its cell, taps on it, and where labels hang.</summary>
public abstract partial class BaseGameObject : Component
{
    public BaseGameObjectData m_data;

    Vector2i m_server_logic_pos;
    int m_server_logic_style;

    /// <summary>Set by a label that is attached to this object.</summary>
    public Action? OnClear;

    protected string current_prefab_name = "";

    /// <summary>The model that came from the pool; null while it is on its way, and under full fog.</summary>
    public Node? current_child_obj;

    public int GetID() => m_data.id;

    public int GetConfigID() => m_data.resource_id;

    public OBJECT_TYPE GetObjectType() => m_data.type;

    public Vector2i GetSize() => m_data.GetSize();

    public Vector2i GetLogicPosition() => m_data.logic_pos;

    public int GetStyle() => m_data.style;

    public bool IsInRegion(Vector2i pos, Vector2i size) => m_data.IsInRegion(pos, size);

    public bool IsContains(Vector2i pos) =>
        m_data.logic_pos.x <= pos.x && pos.x < m_data.logic_pos.x + GetSize().x && m_data.logic_pos.y <= pos.y && pos.y < m_data.logic_pos.y + GetSize().y;

    /// <summary>Where the server has it. A move that is called off ends here.</summary>
    public Vector2i ServerLogicPos { get => m_server_logic_pos; set => m_server_logic_pos = value; }

    public int ServerLogicStyle { get => m_server_logic_style; set => m_server_logic_style = value; }

    // ---- what kinds of objects do in their own way; whoever overrides Init or Clear calls this one first

    public virtual void Init(BaseGameObjectData data)
    {
        m_data = data;
        (ServerLogicPos, ServerLogicStyle) = (data.logic_pos, data.style);
    }

    /// <summary>After each request for a model.</summary>
    public virtual void InitAfter(BaseGameObjectData data) { }

    public virtual void UpdatePerSecond() { }

    /// <summary>Gives everything back that the object holds.</summary>
    public virtual void Clear() => OnClear?.Invoke();

    /// <summary>The way in which it leaves.</summary>
    public virtual IEnumerator DestoryGameObjectCo()
    {
        MapManager.Instance.UnRegisterObject(m_data);
        Clear();
        Node.Destroy();
        yield break;
    }

    public virtual void OnPositionChanged() { }

    public virtual void SetRenderSortingOrder(int order) => render_order = order;

    public virtual void SetRenderStyle(OBJ_RENDER_STYLE style, bool forceUpdate = false, bool needFade = false) => render_style = style;

    public virtual void OnModelHideChange(bool setting) { }

    /// <summary>Whether it may stand where it is; while it is edited the ground under it shows that.</summary>
    public virtual bool UpdateBlockGridRender() => true;

    public virtual void OnModelChanged() { }

    /// <summary>Just before a model is swapped for another.</summary>
    public virtual void OnModelRecycle() { }

    public virtual void CheckClick() => OnClick();

    public virtual void OnClick() { }

    public virtual void OnHold() { }

    public virtual void OnEdit() { }

    public virtual void OnEditEnd(bool cancel) { }

    public virtual bool IsBomb() => false;

    /// <summary>Flashes after a tap.</summary>
    public virtual void setSpriteRenderColor() { }

    /// <summary>What a tap here selects.</summary>
    public virtual BaseGameObject? GetSelectableObj() => this;
}
