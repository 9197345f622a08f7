namespace Town;

/// <summary>The light puzzle.</summary>
public sealed partial class ModuleLaser : ModuleBase
{
    [Unbuilt] public void RpMapChange(RespCommon.MapItemInfo[] change) { }

    /// <summary>Things that vanish from the map may have been part of the puzzle.</summary>
    [Unbuilt] public void RpMapDelete(object data) { }

    [Unbuilt] public void OnMapInfoUpdate(List<Player.MapItem> newItems) { }

    [Unbuilt] public void GetSceneLaserObject() { }

    [Unbuilt] public void HandleUpdateLaserCor() { }

    [Unbuilt] public void SetUpdateLaserStatus() { }

    /// <summary>The order in which things are drawn has changed.</summary>
    [Unbuilt] public void UpdateEffectRenderOffset() { }
}
