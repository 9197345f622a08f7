using System.Collections;

namespace Town;

// The last part of a load: live objects, camera, characters, and the one thing that may greet the player.
public partial class MapManager
{
    public IEnumerator OnMapDataInitFinish() { yield break; }

    public void DoAfterInitFinish(bool is_have_air_bomb) { }

    /// <summary>Asks the features one by one whether they have something to show; the first that does ends it.</summary>
    public void CheckTriggerExclusionEvents(bool checkDeepLink) { }

    public void RemoveAllExpiredSharedChest() { }
}
