using System.Collections;

namespace Town;

/// <summary>The live face of one map object: its model, its cell, taps on it, and where labels hang.</summary>
public partial class BaseGameObject : ListeningComponent
{
    public BaseGameObjectData m_data;

    Repeat? _everySecond;
    List<PooledHud>? _bubbles;

    /// <summary>Set by a label that is attached to this object.</summary>
    public Action? OnClear;

    /// <summary>Where the server has it, and how turned. A move that is called off ends here.</summary>
    public Vector2i ServerLogicPos { get; set; }
    public int ServerLogicStyle { get; set; }

    public int GetID() => m_data.id;

    public int GetConfigID() => m_data.resource_id;

    public OBJECT_TYPE GetObjectType() => m_data.type;

    public Vector2i GetSize() => m_data.GetSize();

    public Vector2i GetLogicPosition() => m_data.logic_pos;

    public int GetStyle() => m_data.style;

    /// <summary>Only asks for its first cell.</summary>
    public bool IsInRegion(Vector2i pos, Vector2i size) => m_data.IsInRegion(pos, size);

    /// <summary>Whether a cell belongs to its footprint.</summary>
    public bool IsContains(Vector2i pos) => GetLogicPosition() is var from && GetSize() is var size &&
        from.x <= pos.x && pos.x < from.x + size.x && from.y <= pos.y && pos.y < from.y + size.y;

    public void EnableUpdatePerSecond(bool enabled)
    {
        const float IN_A_LATER_STEP = 0.001f; // whoever made the object asks for its model first
        _everySecond?.Stop();
        _everySecond = enabled ? Repeat(UpdatePerSecond, first: IN_A_LATER_STEP, every: 1) : null;
    }

    internal void Owns(PooledHud bubble)
    {
        if (_bubbles?.Contains(bubble) != true) (_bubbles ??= []).Add(bubble);
    }

    void HideBubbles()
    {
        foreach (var bubble in _bubbles ?? []) bubble.Hide();
        _bubbles = null;
    }

    /// <summary>The map may go while somebody is still fading.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        HideBubbles();
    }

    /// <summary>A text that rises from its foot, or from elsewhere. While one with the same key is there, no other comes.</summary>
    public void Tell(string text, string key, Vector3? from = null) =>
        GUIManager.Instance.HUDController?.AddTips(from ?? GetBaseWorldPos(), text, key);

    // ---- what each kind of object does in its own way: all of it, in an order that stays.
    // Whoever overrides Init or Clear calls this one first.

    public virtual void Init(BaseGameObjectData data)
    {
        m_data = data;
        (ServerLogicPos, ServerLogicStyle) = (data.logic_pos, data.style);
        EnableUpdatePerSecond(true);
        if (ZOZire.moduleTpl.GetMapItemActiveTpl((int)data.type, $"{data.resource_id}") is { defaultShow: 1 }) RefreshActiveTimeHud();
    }

    /// <summary>After each request for a model.</summary>
    public virtual void InitAfter(BaseGameObjectData data) { }

    public virtual void UpdatePerSecond() { }

    /// <summary>Gives everything back that the object holds. Its bubbles go and what it listens to ends by themselves.</summary>
    public virtual void Clear()
    {
        StopListening();
        HideBubbles();
        OnClear?.Invoke();
        SetBlockGridVisible(show: false, isShowAni: false);
        StopAllRoutines();
        _isFading = _needBreakFade = false;
        ReturnModel();
        CheckSettled();
        EnableUpdatePerSecond(false);
        ReturnTargets();
        _HideActiveTimeHud(force: true);
    }

    /// <summary>The way in which it leaves.</summary>
    public virtual IEnumerator DestoryGameObjectCo()
    {
        MapManager.Instance.UnRegisterObject(m_data);
        Clear();
        Node.Destroy();
        yield break;
    }

    /// <summary>It stands on another cell.</summary>
    public virtual void OnPositionChanged() { }

    public virtual void SetRenderSortingOrder(int order)
    {
        if (!this.Exists()) return;
        render_order = order;
        foreach (var piece in Pieces<Renderer>())
            if (piece is not SpriteRenderer || piece.Node.Active) piece.Order = order + (piece.Get<RenderOrderOffset>()?.Offset ?? 0);
        if (order == 0) MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    public virtual void SetRenderStyle(OBJ_RENDER_STYLE style, bool forceUpdate = false, bool needFade = false)
    {
        if (style == OBJ_RENDER_STYLE.TRANSPARENT && m_data.no_transparent || !this.Exists() || style == render_style && !forceUpdate)
            return;
        var before = render_style;
        render_style = style;
        Paint(style);
        Fade(before, style, needFade);
    }

    public virtual void OnModelHideChange(bool setting) { }

    /// <summary>Whether it may stand where it is. While it is edited, the ground and its glow say so.</summary>
    public virtual bool UpdateBlockGridRender()
    {
        if (MapManager.Instance.GetSelectObjGridRenderer() is not { } grid) return false;
        bool fits = grid.UpdateGrid(GetLogicPosition(), GetSize(), InTheWay,
            result_only: MapCameraController.instance.CurEditingObj != this);
        SetHighlightColor(fits ? Fits : Blocked);
        return fits;
    }

    /// <summary>A new model hangs under it.</summary>
    public virtual void OnModelChanged() { }

    /// <summary>Just before a model is swapped for another.</summary>
    public virtual void OnModelRecycle() { }

    public virtual void CheckClick()
    {
        switch (MapCameraController.instance.InputStatus)
        {
            case MapInputStatus.Normal:
                OnClick();
                InteractiveManager.OnSceneObjectClick(this);
                break;
            case MapInputStatus.Editing:
                OnEdit();
                break;
        }
    }

    public virtual void OnClick() { }

    public virtual void OnHold() { }

    public virtual void OnEdit() { }

    public virtual void OnEditEnd(bool cancel) { }

    public virtual bool IsBomb() => false;

    /// <summary>The answer to a tap: it darkens and comes back, whatever the server does.</summary>
    public virtual void setSpriteRenderColor()
    {
        foreach (var sprite in Pieces<SpriteRenderer>(inactiveToo: false))
            Tweens.Sequence(sprite).Append(sprite.Tint(Flash, 0.5f)).Append(sprite.Tint(Color.White, 0.5f));
    }

    /// <summary>What a tap here selects.</summary>
    public virtual BaseGameObject? GetSelectableObj() => this;
}
