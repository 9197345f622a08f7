namespace Town;

/// <summary>The number on the score board of the moles.</summary>
public sealed class hud_mole_info : Component
{
    public Node? lbl_score, lbl_score_style1;

    public void SetData(int score)
    {
        foreach (var label in new[] { lbl_score, lbl_score_style1 })
            foreach (var text in label?.All<TextMesh>() ?? []) text.Text = $"{score}";
    }
}
