namespace Town;

/// <summary>Draws pictures in grey, or as dark shapes.</summary>
public static class MaskableGraphicExtension
{
    /// <summary>Turns a node and everything in it grey, such as a button that can't be pressed, or gives the colours back.</summary>
    public static void Grey(this Node node, bool isGrey)
    {
        if (isGrey) GreyColorCtrl.Get(node).SetGrey();
        else GreyColorCtrl.Get(node).Restore();
    }

    public static void Grey(this Component component, bool isGrey) => component.Node.Grey(isGrey);

    public static void SetGreyColor(this Graphic graphic, bool isGrey) =>
        graphic.Material = isGrey ? MaterialManager.Instance.ui_grey : null;

    /// <summary>Draws only a dark shape, so that the player can't see yet what it is.</summary>
    [ForScripts] public static void SetImageShadowGrey(this Graphic graphic, bool isShadow) =>
        graphic.Material = isShadow ? MaterialManager.Instance.image_shadow_grey : null;

    public static void SetImageShadowLightGrey(this Graphic graphic, bool isShadow) =>
        graphic.Material = isShadow ? MaterialManager.Instance.image_shadow_light_grey : null;
}

/// <summary>Takes the colours from everything below a node, and gives them back.</summary>
public sealed class GreyColorCtrl : Component
{
    public static GreyColorCtrl Get(Node node) => node.GetOrAdd<GreyColorCtrl>();

    [ForScripts] public static GreyColorCtrl Get(Component component) => Get(component.Node);

    public void SetGrey() => Paint(true);

    public void Restore() => Paint(false);

    void Paint(bool isGrey)
    {
        foreach (var graphic in Node.All<Graphic>(inactiveToo: true)) graphic.SetGreyColor(isGrey);
    }
}
