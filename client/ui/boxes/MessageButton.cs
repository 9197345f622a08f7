namespace Town;

/// <summary>The main button of the message windows: green, or red where something would be lost.</summary>
[Serializable]
public sealed class MessageButton
{
    public Node spriteGreen, spriteRed;
    public Text txtButton;

    public void SetStyle(string text, bool red)
    {
        txtButton.Value = text;
        spriteGreen.SetActive(!red);
        spriteRed.SetActive(red);
    }
}
