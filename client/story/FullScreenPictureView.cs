/*
 * Fades in a full-screen picture and sets its text in the callback of SetTexture, so both appear
 * together. SetData can run again on the open window, as it first clears what the previous call
 * left.
 */
namespace Town;

/// <summary>A picture that fills the screen, with a line of text on it if there is one.</summary>
public sealed class FullScreenPictureView : LayoutBase
{
    const float DAWN = 1;

    public Image picture;
    public Text lbl_desc;

    /// <param name="value">"bundle|picture".</param>
    public static void Show(string value, string langId, Color color, Vector2 text_pos, Color outline_color, int font_size) =>
        Open<FullScreenPictureView>(view => view.SetData(value, langId, color, text_pos, outline_color, font_size));

    [Sample("story-picture")]
    static void ShowSample() =>
        Show("storyreview|scene-picture-ear", "story.10280.02", FullScreenPictureTrigger.Cream, default, FullScreenPictureTrigger.Dusk, 44);

    public static void HideView() => GUIManager.Instance.HideLayout(LayoutType.FullScreenPictureView);

    public void SetData(string value, string langId, Color color, Vector2 text_pos, Color outline_color, int font_size)
    {
        lbl_desc.Value = "";
        // Stops an earlier fade, which would otherwise go on changing the colour that is reset
        // next.
        Tweens.Kill(picture);
        picture.Color = RawImageHelper.Alpha_color;
        // Anything but exactly two parts, such as a name without a bar, ends here with no text and
        // no new picture.
        if (value.Split('|') is not [var bundle, var asset]) return;
        picture.SetTexture(bundle, asset, () =>
        {
            picture.Color = RawImageHelper.Alpha_color;
            picture.Fade(1, DAWN);
            lbl_desc.Node.Rect.AnchoredPosition = text_pos;
            lbl_desc.FontSize = font_size;
            lbl_desc.Get<Outline>()?.Color = outline_color;
            // An empty langId leaves the text cleared above.
            if (langId == "") return;
            lbl_desc.Value = UtilsFunc.I18n(langId);
            lbl_desc.Color = color;
        });
    }
}
