/*
 * Reports an area as locked, whatever areaId is passed in.
 */
namespace Town;

/// <summary>The timed hunt.</summary>
public sealed partial class ModuleTimeHunting : ModuleBase
{
    [Unbuilt] public bool IsAreaUnlock(string areaId) => false;
}
