/*
 * Opens a window over one field with a sickle in it; the points that a drag passes go to the map
 * camera, whose flag tells at the end whether the sickle has reached a field.
 */
namespace Town;

/// <summary>A sickle to drag over ripe fields.</summary>
public sealed class CropsHarvestView : FieldToolView
{
    public CropsHarvestDragDropItem drag_drop_item;

    public static void Show(BuildGameObject field) => Open<CropsHarvestView>(view =>
    {
        if (field.Exists()) view.SetCurrentObject(field);
    });

    public void SetCurrentObject(BuildGameObject field)
    {
        SetField(field);
        drag_drop_item.Node.Name = "item1"; // stories point at it
        drag_drop_item.Init(field);
    }
}

/// <summary>The sickle.</summary>
public sealed class CropsHarvestDragDropItem : FieldToolItem
{
    public void Init(BuildGameObject field)
    {
        current_build_obj = field;
        spr_helper_arrow.SetActive(StoryDataManager.Instance.IsCurrentStoryPlaying());
        ExplainTaps("ui.field.reap");
        EventListener.Get(Node).onPress = (_, isPressed) => spr_helper_arrow.SetActive(isPressed);
    }

    protected override void Work(Vector3 screen) => MapCamera.OnHarvestingMove(screen).Forget();

    protected override bool End()
    {
        // Read before it is cleared: on true the base class hides the window, and a flag left set
        // would count for the next drag as well.
        bool hasReached = MapCamera.is_harvesting;
        MapCamera.is_harvesting = false;
        return hasReached;
    }
}
