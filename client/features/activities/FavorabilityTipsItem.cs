namespace Town;

/// <summary>How much somebody likes the player.</summary>
public sealed class FavorabilityTipsItem : Component
{
    [Unbuilt] public void SetData(string npcId) => Node.SetActive(false);
}
