/*
 * Offers one seed, which the planting window fills through Init. During a drag the base class
 * calls Begin, then Work for points along the finger's way, then End; meanwhile the map camera
 * holds the chosen crop and the flag that tells whether planting has begun. A locked seed still
 * answers taps and presses, but the base class refuses to drag it.
 */
namespace Town;

/// <summary>A seed.</summary>
public sealed class CropsPlantDragDropItem : FieldToolItem
{
    const float POPPED = 1.2f, POP = 0.1f;

    public Image tex_icon;
    public Node spr_lock_icon;

    [NonSerialized] public int crops_id;

    bool _isLocked;

    protected override bool IsLocked => _isLocked;

    public void Init(ItemConfig config, bool is_lock, BuildGameObject field)
    {
        crops_id = config.id;
        _isLocked = is_lock;
        current_build_obj = field;
        tex_icon.SetTexture(config.icon, () => tex_icon.Color = new(1, 1, 1, is_lock ? 0.5f : 1));
        spr_lock_icon.SetActive(is_lock);
        spr_helper_arrow.SetActive(false);
        if (is_lock) ExplainTaps("ui.field.locked", UtilsFunc.I18n(config.name), config.unlock);
        else
            ExplainTaps("ui.field.sow", UtilsFunc.I18n(config.name), config.seed_price,
                UtilsFunc.FormatH2M2S2Trim(new CropsData { item_id = field.GetID(), crop_id = config.id }.GetTotalTime(), -1));
        var touch = EventListener.Get(Node);
        touch.onPress = (_, isPressed) => OnPressed(isPressed);
        // A hold opens the details only while no drag has begun; letting go, or a hold reported
        // during a drag, closes them.
        touch.onLongPress = (_, isHeld) =>
        {
            if (isHeld && !is_self_begin) CropsTipsInfoView.Show(config, this, field.GetID());
            else GUIManager.Instance.HideLayout(LayoutType.CropsTipsInfoView);
        };
    }

    void OnPressed(bool isPressed)
    {
        spr_helper_arrow.SetActive(isPressed && !_isLocked);
        // A press during the last pop ends that one and starts again from full size, so that two
        // pops never pull at the same scale.
        Tweens.Kill(tex_icon.Node);
        tex_icon.Node.LocalScale = Vector3.One;
        Tweens.Sequence(tex_icon.Node).Append(tex_icon.Node.Scale(POPPED, POP)).Append(tex_icon.Node.Scale(1, POP));
    }

    protected override void Begin()
    {
        MapCamera.current_plant_id = crops_id;
        GUIManager.Instance.HideLayout(LayoutType.CropsTipsInfoView);
    }

    protected override void Work(Vector3 screen) => MapCamera.OnPlantingMove(screen);

    protected override bool End()
    {
        bool hasReached = MapCamera.is_planting;
        MapCamera.current_plant_id = 0;
        MapCamera.is_planting = false;
        return hasReached;
    }
}
