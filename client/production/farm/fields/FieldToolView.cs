using System.Collections;

namespace Town;

/// <summary>A small window over a highlighted field, with what can be dragged from there over all fields.
/// A press on anything else closes it.</summary>
public abstract class FieldToolView : LayoutBase
{
    const float MARGIN = 24, ABOVE = 90;

    static readonly Color Sunlight = new(1, 0.95f, 0.65f, 0.6f);

    /// <summary>Everything that is visible. It is hidden as soon as the first field is worked.</summary>
    public Node spr_bg;

    protected BuildGameObject? current_build_obj;

    /// <summary>The field for which a seed or the sickle is offered: every drag begins there. Null while neither is.</summary>
    public static BuildGameObject? Source => ((moduleView.GetLayout(LayoutType.CropsPlantView)
        ?? moduleView.GetLayout(LayoutType.CropsHarvestView)) as FieldToolView)?.current_build_obj.OrNull();

    public override bool IsStaticDepth => true;

    public override void OnShow()
    {
        spr_bg.SetActive(true);
        Listen(EventConfig.EVENT_UI_DOWN, param =>
        {
            // A note about one tool may cover the others. A press on it there is still meant for them.
            if (param is [PointerEvent press, ..]
                    && !PointerEvents.HitAll(press.Position).Exists(static hit => hit.GetAbove<FieldToolItem>() is not null))
                Hide();
        });
    }

    public override void OnHide()
    {
        if (current_build_obj.Exists()) current_build_obj.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        current_build_obj = null;
    }

    protected void SetField(BuildGameObject field)
    {
        if (current_build_obj.Exists() && current_build_obj != field) current_build_obj.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        current_build_obj = field;
        spr_bg.SetActive(true);
        field.SetHighlightColor(Sunlight);
        field.SetRenderStyle(OBJ_RENDER_STYLE.HIGHLIGHTED);
        LateUpdate();
        StartRoutine(MakeRoom(field));
    }

    IEnumerator MakeRoom(BuildGameObject field)
    {
        yield return null; // now it has its size
        if (field.Exists() && field == current_build_obj)
            MapCameraController.instance.MakeRoomFor(field, ABOVE + spr_bg.Rect.Height + HUDController.TOP_ROW);
    }

    /// <summary>Keeps the window just above the middle of the field, where every drag then begins, but never beyond the edge of the
    /// screen, nor over the counters at its top.</summary>
    protected override void LateUpdate()
    {
        if (!current_build_obj.Exists()) return;
        var place = current_build_obj.GetPlantHarvestNodePosition();
        var (min, max) = spr_bg.Rect.Area;
        float top = GUIManager.CanvasHeight / 2 - HUDController.TOP_ROW;
        float side = GUIManager.CanvasHeight * Screen.Width / Screen.Height / 2 - MARGIN;
        spr_bg.LocalPosition = new(Math.Clamp(place.X, -side - min.X, side - max.X), Math.Min(place.Y + ABOVE - min.Y, top - max.Y), 0);
    }
}
