namespace Town;

/// <summary>Limits what can be typed by how wide it is.</summary>
public static class WidthLimit
{
    /// <summary>Takes back what makes the text too wide, and tells the player so. Wide characters count twice.</summary>
    public static void Limit(this TextInput input, int most)
    {
        string accepted = input.Text;
        input.MostLetters = most + 1;
        input.Changed += text =>
        {
            if (text.DisplayWidth() <= most) accepted = text;
            else
            {
                moduleView.ShowStaticTipsWithId("ui.guild.input.toolong");
                input.Text = accepted;
            }
        };
    }
}
