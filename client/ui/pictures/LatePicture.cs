namespace Town;

/// <summary>Fills an image of a template with a picture from a bundle that is only loaded when somebody sees the image:
/// <c>LatePicture.icon="storyreview|scene-picture-sigh"</c>.</summary>
public sealed class LatePicture : Component
{
    [Authored] string icon = "";

    protected override void OnCreated() => Get<Image>()?.SetTexture(icon.AsPicture());
}
