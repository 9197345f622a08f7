namespace Town;

/// <summary>The light puzzle.</summary>
public sealed partial class ModuleLaser : ModuleBase
{
    public void RpMapChange(RespCommon.MapItemInfo[] change) { }

    /// <summary>Things that vanish from the map may have been part of the puzzle.</summary>
    public void RpMapDelete(object data) { }

    public void OnMapInfoUpdate(List<Player.MapItem> newItems) { }

    public void GetSceneLaserObject() { }

    public void HandleUpdateLaserCor() { }

    public void SetUpdateLaserStatus() { }

    /// <summary>The order in which things are drawn has changed.</summary>
    public void UpdateEffectRenderOffset() { }
}
