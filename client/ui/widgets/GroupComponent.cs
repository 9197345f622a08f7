namespace Town;

/// <summary>Changes the style of everything below it together, for example of a row to "self" or "other".
/// The template says what each style looks like, see <see cref="Styles"/>.</summary>
public sealed class GroupComponent : Component
{
    public void SetStyle(string key)
    {
        foreach (var styles in Node.All<Styles>(inactiveToo: true)) styles.Apply(key);
    }
}

/// <summary>The same for single elements. Those without styles stay as they are.</summary>
public static class GroupExtension
{
    public static void SetColorTo(this Graphic graphic, string key) => graphic.Get<Styles>()?.Apply(key);

    /// <param name="setNativeSize">Whether it becomes as large as its new picture.</param>
    public static void SetSpriteTo(this Picture image, string key, bool setNativeSize = false)
    {
        image.Get<Styles>()?.Apply(key);
        if (!setNativeSize) return;
        (image as Image)?.SetNativeSize();
        (image as RawImage)?.SetNativeSize();
    }

    public static void SetPositionTo(this Node node, string key) => node.Get<Styles>()?.Apply(key);

    /// <summary>Shows those of its children that belong to the style.</summary>
    [ForScripts] public static void SetChildTo(this Node gameObj, string key)
    {
        foreach (var child in gameObj.Children) child.Get<Styles>()?.Apply(key);
    }
}
