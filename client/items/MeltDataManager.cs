/*
 * Offers one shared instance whose update and clear calls change and keep nothing.
 */
namespace Town;

/// <summary>What melts where.</summary>
public sealed partial class MeltDataManager
{
    public static MeltDataManager Instance { get; } = new();

    public void UpdateMeltList(List<Player.MeltItem> list) { }

    public void ClearListOnSwitchScene() { }
}
