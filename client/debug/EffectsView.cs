/*
 * Keeps several effect components busy so that they can be watched: OnStarted prepares them and
 * starts the repeated Beat, which sets off the fades, the icons, the pop and the circle anew,
 * while Update drives the brightness.
 */
namespace Town;

/// <summary>Shows effects that move, bend and shine in windows, but are rarely seen. Tours open it.</summary>
public sealed class EffectsView : Component
{
    public ButtonPositionEffect btn_jolt;
    public ButtonRotationEffect btn_tilt;
    public AnimationHelper pop;
    public BrightnessCtrl img_bright;
    public Node grp_fades;
    public SkewedImage img_skewed;
    public ItemCostDragDropSurface surface;
    public CircleRenderer circle;
    public Text txt_said;

    int _beat;

    protected override void OnStarted()
    {
        // The count goes up before the test, so the first call hides btn_jolt and the second shows
        // it again.
        btn_tilt.customFunc = () => btn_jolt.SetActive(++_beat % 2 == 0);
        img_skewed.SetTexture("itemicon", "item-wheat");
        circle.Init();
        circle.Get<LineRenderer>()!.Order = DrawingOrder.EFFECTS;
        circle.SetColor(Color.Parse("#CF3B2B"));
        Repeat(Beat, 0.5f, 2);
    }

    /// <summary>
    /// The sine runs from -1 to 1, so the brightness swings between 0.5 and 1.5, once in about 2.1
    /// seconds.
    /// </summary>
    protected override void Update() => img_bright.brightness = 1 + 0.5f * MathF.Sin((float)Clock.Time * 3);

    void Beat()
    {
        AlphaControl.Get(grp_fades).FadeOut(0.8f, () => AlphaControl.Get(grp_fades).FadeIn(0.8f));
        surface.SetIcons([1402, 1308], surface.Node.Position + new Vector3(2, 1.5f, 0) * surface.Node.WorldScale * 100);
        txt_said.Value = "…";
        pop.Play(() => txt_said.Value = "pop!");
        Tweens.Call(Node, 1, pop.EndCallback);
        circle.SetCircle(circle.Node.Position, 0.6f);
    }
}
