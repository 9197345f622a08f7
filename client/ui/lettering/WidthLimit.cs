namespace Town;

/// <summary>Limits what can be typed by how wide it is.</summary>
public static class WidthLimit
{
    /// <summary>What would be too wide is taken back, and said. Wide signs count twice.</summary>
    public static void Limit(this TextInput input, int most)
    {
        string accepted = input.Text;
        input.MostLetters = most + 1;
        input.Changed += text =>
        {
            if (text.DisplayWidth() <= most) accepted = text;
            else
            {
                ZOZire.moduleView.ShowStaticTipsWithId("ui.guild.input.toolong");
                input.Text = accepted;
            }
        };
    }
}
