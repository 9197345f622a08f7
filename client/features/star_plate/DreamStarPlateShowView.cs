/*
 * Shows a plate handed to Show, which fills the window through Refresh. OnShow sends the other
 * windows away and lets plate and mask appear; Escape calls Hide, whose fade-out runs first, and
 * OnHide brings the windows back.
 */
namespace Town;

/// <summary>Another player's star plate, large and alone, to be turned with a finger. All other windows are away meanwhile.</summary>
public sealed class DreamStarPlateShowView : LayoutBase
{
    public Image mask;
    public DragRotateItem item;
    public DreamStarPlateItem plate;
    public Image mat_metallic;
    public float fade_in_time = 0.35f, fade_out_time = 0.2f;

    public static void Show(RespDreamStarPlate.Plate plate) => Open<DreamStarPlateShowView>(view => view.Refresh(plate), showAs3D: true);

    [Sample("plate")] static void ShowSample() => Show(new() { level = 12, background = "2903", gemIds = ["2905", "2901", "2906"], gems = [new() { tplId = "2905", level = 3 }, new() { tplId = "2901", level = 4 }, new() { tplId = "2906", level = 1 }] });

    public override void OnShow()
    {
        // This window's own type is among the exceptions, or it would vanish with the others.
        GUIManager.Instance.SetLayoutsTempShowStatus(false, [GUIManager.Instance.MainMenuType, type, LayoutType.DreamStarPlateUpgradeView, LayoutType.OtherMainMenuView]);
        item.Node.LocalAngles = Vector3.Zero;
        item.Reset();
        item.Node.LocalScale = new(0.1f);
        item.Node.Scale(1, fade_in_time);
        mask.Color = mask.Color with { A = 0 };
        mask.Fade(1, fade_in_time);
        // The closing waits for the mask: hide runs only when its fade ends, after 0.2 s by
        // default, and the plate shrinks in the same time.
        before_hide_func = hide =>
        {
            item.Node.Scale(0, fade_out_time);
            mask.Fade(0, fade_out_time).OnEnd(hide);
        };
        Listen(EventConfig.EVENT_ESCAPE, EventEscape);
    }

    public override void OnHide() => GUIManager.Instance.SetLayoutsTempShowStatus(true, []);

    void EventEscape(object?[] param) => Hide();

    void Refresh(RespDreamStarPlate.Plate shown)
    {
        // Speed mode switches off both the turning by finger and the metallic material.
        item.Enabled = mat_metallic.GetOrAddComponent<SetMetallicMaterial>().Enabled = !SettingManager.Instance.IsSpeedModeOn;
        plate.Show(shown, isSelf: false);
    }
}
