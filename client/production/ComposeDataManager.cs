namespace Town;

/// <summary>What is being made where.</summary>
public sealed partial class ComposeDataManager
{
    public static ComposeDataManager Instance { get; } = new();

    public void UpdateComposeList(List<Player.ComposeItem> list) { }
}
