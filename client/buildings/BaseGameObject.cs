using System.Collections;

namespace Town;

/// <summary>One object of the map as the player sees it: its model, its cell, its labels, and what taps on it do.</summary>
public partial class BaseGameObject : ListeningComponent
{
    public BaseGameObjectData m_data;

    Repeat? _everySecond;
    List<PooledHud>? _bubbles;

    /// <summary>Called when the object is cleared. Set by a label that is attached to it.</summary>
    public Action? OnClear;

    /// <summary>Its cell and direction as the server knows them. A cancelled move ends here.</summary>
    public Vector2i ServerLogicPos { get; set; }
    public int ServerLogicStyle { get; set; }

    public int GetID() => m_data.id;

    /// <summary>Whether the player is placing it.</summary>
    public bool IsInHand => MapCameraController.instance.OrNull()?.CurEditingObj == this;

    public int GetConfigID() => m_data.resource_id;

    public OBJECT_TYPE GetObjectType() => m_data.type;

    public Vector2i GetSize() => m_data.GetSize();

    public Vector2i GetLogicPosition() => m_data.logic_pos;

    public int GetStyle() => m_data.style;

    /// <summary>Whether its first cell lies in the region. The rest of its footprint doesn't count.</summary>
    [ForScripts] public bool IsInRegion(Vector2i pos, Vector2i size) => m_data.IsInRegion(pos, size);

    /// <summary>Whether a cell belongs to its footprint.</summary>
    [ForScripts] public bool IsContains(Vector2i pos)
    {
        var from = GetLogicPosition();
        var size = GetSize();
        return from.x <= pos.x && pos.x < from.x + size.x && from.y <= pos.y && pos.y < from.y + size.y;
    }

    public void EnableUpdatePerSecond(bool enabled)
    {
        const float IN_A_LATER_STEP = 0.001f; // after the creator of the object has asked for its model
        _everySecond?.Stop();
        _everySecond = enabled ? Repeat(UpdatePerSecond, first: IN_A_LATER_STEP, every: 1) : null;
    }

    internal void AddBubble(PooledHud bubble)
    {
        if (_bubbles?.Contains(bubble) != true) (_bubbles ??= []).Add(bubble);
    }

    void HideBubbles()
    {
        foreach (var bubble in _bubbles ?? []) bubble.Hide();
        _bubbles = null;
    }

    /// <summary>Hides the bubbles of an object that is still fading out when the map goes.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        HideBubbles();
    }

    /// <summary>Lets a short text rise from its foot, or from elsewhere. Only one with the same key is shown at a time.</summary>
    public void Tell(string text, string key, Vector3? from = null) =>
        GUIManager.Instance.HUDController?.AddTips(from ?? GetBaseWorldPos(), text, key);

    // ---- what each kind of object does in its own way. The order of these methods stays; new ones come last.
    // Overrides of Init and Clear call the ones here.

    public virtual void Init(BaseGameObjectData data)
    {
        m_data = data;
        ServerLogicPos = data.logic_pos;
        ServerLogicStyle = data.style;
        EnableUpdatePerSecond(true);
        if (moduleTpl.GetMapItemActiveTpl((int)data.type, $"{data.resource_id}") is { defaultShow: 1 }) RefreshActiveTimeHud();
    }

    /// <summary>Called after each request for a model.</summary>
    public virtual void InitAfter(BaseGameObjectData data) { }

    public virtual void UpdatePerSecond() { }

    /// <summary>Gives back everything that the object holds. Overrides needn't hide its bubbles or stop listening.</summary>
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

    /// <summary>Removes it from the map. Some kinds play an animation first.</summary>
    public virtual IEnumerator DestoryGameObjectCo()
    {
        MapManager.Instance.UnRegisterObject(m_data);
        Clear();
        Node.Destroy();
        yield break;
    }

    /// <summary>Called when it has moved to another cell.</summary>
    public virtual void OnPositionChanged() { }

    public virtual void SetRenderSortingOrder(int order)
    {
        if (!this.Exists()) return;
        render_order = order;
        foreach (var piece in Pieces<Renderer>())
        {
            piece.SortingLayer = order >= DrawingOrder.IN_HAND ? DrawingOrder.CLOUDS : 0;
            if (piece is not SpriteRenderer || piece.Node.Active) piece.Order = order + (piece.Get<RenderOrderOffset>()?.Offset ?? 0);
        }
        if (order == 0) MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    public virtual void SetRenderStyle(OBJ_RENDER_STYLE style, bool forceUpdate = false, bool needFade = false)
    {
        if ((style == OBJ_RENDER_STYLE.TRANSPARENT && m_data.no_transparent) || !this.Exists() || (style == render_style && !forceUpdate))
            return;
        var before = render_style;
        render_style = style;
        Paint(style);
        Fade(before, style, needFade);
    }

    public virtual void OnModelHideChange(bool setting) { }

    /// <summary>Whether it may stand where it is. While it is edited, the coloured ground and its glow show the answer.</summary>
    public virtual bool UpdateBlockGridRender()
    {
        if (MapManager.Instance.GetSelectObjGridRenderer() is not { } grid) return false;
        bool fits = grid.UpdateGrid(GetLogicPosition(), GetSize(), InTheWay,
            result_only: !IsInHand);
        SetHighlightColor(fits ? Fits : Blocked);
        return fits;
    }

    /// <summary>Called when it has got a new model.</summary>
    public virtual void OnModelChanged() { }

    /// <summary>Called just before its model is swapped for another.</summary>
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

    /// <summary>Darkens it for a moment in answer to a tap, whatever the server says.</summary>
    public virtual void setSpriteRenderColor()
    {
        foreach (var sprite in Pieces<SpriteRenderer>(inactiveToo: false))
            Tweens.Sequence(sprite).Append(sprite.Tint(Flash, 0.5f)).Append(sprite.Tint(Color.White, 0.5f));
    }

    /// <summary>The object that a tap on this one selects.</summary>
    public virtual BaseGameObject? GetSelectableObj() => this;

    /// <summary>Whether it is drawn above everything that stands on the map.</summary>
    public virtual bool IsFlying => false;

    /// <summary>The name and the items that a label shows while a finger rests on it: what it can still yield.</summary>
    public virtual (string? NameId, IEnumerable<int> Items) GetYield() => (null, []);
}
