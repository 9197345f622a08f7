namespace Town;

/// <summary>The number on the score board of the moles.</summary>
public sealed class hud_mole_info : Component
{
    const float LETTERS = 0.6f;

    public Node? lbl_score, lbl_score_style1;

    /// <summary>A board that brings no letters of its own gets some.</summary>
    protected override void OnCreated()
    {
        if (lbl_score is not null || lbl_score_style1 is not null) return;
        lbl_score = new Node("lbl_score", Node);
        lbl_score.Add<TextMesh>().LetterSize = LETTERS;
    }

    public void SetData(int score)
    {
        foreach (var label in new[] { lbl_score, lbl_score_style1 })
            foreach (var text in label?.All<TextMesh>() ?? []) text.Text = $"{score}";
    }
}
