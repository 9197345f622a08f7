namespace Town;

/// <summary>The server's time on a clock of the map.</summary>
public sealed class hud_systime_time : Component
{
    public Node? lbl_systime, lbl_systime_flip;

    List<TextMesh> textMesh = [];

    /// <param name="flip">Whether the clock is mirrored. Its digits never are.</param>
    public void SetData(bool flip)
    {
        lbl_systime?.SetActive(!flip);
        lbl_systime_flip?.SetActive(flip);
        textMesh = (flip ? lbl_systime_flip : lbl_systime)?.All<TextMesh>() ?? [];
    }

    protected override void LateUpdate()
    {
        if (textMesh.Count == 0) return;
        string time = UtilsFunc.GetDataStringSecond(Now);
        foreach (var text in textMesh) text.Text = time;
    }
}
