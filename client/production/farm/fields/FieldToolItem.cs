namespace Town;

/// <summary>
/// A seed or the sickle. The player pulls it over the field that it was opened for, and then over others. It leaves out none, however fast
/// the finger is.
/// </summary>
public abstract class FieldToolItem : DragDropItem
{
    /// <summary>The distance between two checks of what lies under the finger, in pixels.</summary>
    const float STRIDE = 24;

    /// <summary>A hand that shows how it is done.</summary>
    public Node spr_helper_arrow;

    protected BuildGameObject? current_build_obj;

    /// <summary>Its parent while nobody drags it.</summary>
    Node? _mParnet;
    Vector2 _last;

    /// <summary>Whether the player is dragging it.</summary>
    protected bool is_self_begin { get; private set; }

    protected virtual bool IsLocked => false;

    protected static MapCameraController MapCamera => MapCameraController.instance;

    string _explanation = "";

    /// <summary>Lets a plain tap, which does nothing else, explain above the tools how to use them.</summary>
    protected void ExplainTaps(string text, params object[] values)
    {
        _explanation = UtilsFunc.I18n(text, values);
        Node.OnTap(() =>
        {
            var hud = GUIManager.Instance.HUDController;
            hud?.HideUITipsStay(); // it was about another tool
            hud?.AddStaticTipsStay(_explanation, "field_tool", "FFFFFF", Node.GetAbove<FieldToolView>()?.spr_bg);
            SoundManager.Instance.PlayEffect("cant_use");
        });
    }

    /// <summary>The explanation of the locked seed under the finger; null for none. Also shown in lessons that want another seed.</summary>
    public static string? WhyLocked(Vector2 touch) =>
        PointerEvents.Hit(touch)?.GetAbove<FieldToolItem>() is { IsLocked: true } tool ? tool._explanation : null;

    /// <summary>Its place in the window, which is shown and hidden with it.</summary>
    public Node Home => _mParnet ??= Node.Parent!;

    public override void OnBeginDrag(PointerEvent it)
    {
        if (IsLocked || IsHeldBack || current_build_obj is null) return;
        is_self_begin = true;
        GUIManager.Instance.HUDController?.HideUITipsStay(); // the player is doing what they ask for
        base.OnBeginDrag(it);
        var home = Home;
        if (DragDropRoot.root is { } root && home != root) Node.SetParent(root); // its row is hidden once the first field is worked
        spr_helper_arrow.SetActive(false);
        MapCamera.current_plant_map_obj_id = current_build_obj.GetID();
        _last = it.Position;
        Begin();
        StoryDataManager.Instance.OnTriggerDragStart();
    }

    public override void OnDrag(PointerEvent it)
    {
        if (!is_self_begin || IsHeldBack) return;
        base.OnDrag(it);
        if (is_end) return;
        var way = it.Position - _last;
        int looks = Math.Max(1, (int)MathF.Ceiling(way.Length() / STRIDE));
        for (int i = 1; i <= looks; i++) Work(new(_last + way * i / looks, 0));
        _last = it.Position;
    }

    public override void OnEndDrag(PointerEvent? it)
    {
        if (!is_self_begin) return;
        is_self_begin = false;
        Node.SetParent(Home, keepPlace: false);
        base.OnEndDrag(it);
        MapCamera.current_plant_map_obj_id = 0;
        if (End() || StoryDataManager.Instance.IsCurrentStoryPlaying()) Node.GetAbove<LayoutBase>()?.Hide();
        StoryDataManager.Instance.OnTriggerDragEnd();
    }

    protected virtual void Begin() { }

    /// <summary>Works the field at this point of the screen, if there is one.</summary>
    protected abstract void Work(Vector3 screen);

    /// <returns>Whether it has reached its field.</returns>
    protected abstract bool End();
}
