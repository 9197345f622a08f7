namespace Town;

/// <summary>Paints single pictures and texts without their colours.</summary>
public static class MaskableGraphicExtension
{
    public static void SetGreyColor(this Graphic graphic, bool isGrey) => graphic.Material = isGrey ? MaterialManager.Instance.ui_grey : null;

    /// <summary>A dark shape: nobody may see yet what it is.</summary>
    public static void SetImageShadowGrey(this Graphic graphic, bool isShadow) => graphic.Material = isShadow ? MaterialManager.Instance.image_shadow_grey : null;

    public static void SetImageShadowLightGrey(this Graphic graphic, bool isShadow) => graphic.Material = isShadow ? MaterialManager.Instance.image_shadow_light_grey : null;
}

/// <summary>Takes the colours from everything below a node, and gives them back.</summary>
public sealed class GreyColorCtrl : Component
{
    public static GreyColorCtrl Get(Node node) => node.GetOrAdd<GreyColorCtrl>();

    public static GreyColorCtrl Get(Component component) => Get(component.Node);

    public void SetGrey() => Paint(true);

    public void Restore() => Paint(false);

    /// <summary>A button with its words, for as long as it can't be pressed.</summary>
    public static void Set(Component button, bool isGrey) => Get(button).Paint(isGrey);

    public static void Set(Node button, bool isGrey) => Get(button).Paint(isGrey);

    void Paint(bool isGrey)
    {
        foreach (var graphic in Node.All<Graphic>(inactiveToo: true)) graphic.SetGreyColor(isGrey);
    }
}
