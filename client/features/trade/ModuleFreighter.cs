/*
 * A module that keeps no state here; callers name a freighter by id.
 */
namespace Town;

/// <summary>Freighters and their orders.</summary>
public sealed partial class ModuleFreighter : ModuleBase
{
    [Unbuilt] public void CheckFreigherDone() { }

    [Unbuilt] public bool IsFreighterUnlock(string freighterId) => false;
}
