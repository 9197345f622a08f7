namespace Town;

// What is seen when something is put down, raised or turned.
public partial class BaseGameObject
{
    const string DUST = "10005", FANFARE = "20001";
    /// <summary>Dust over the whole building, and something better when it is finished.</summary>
    public void PlayBuildEffects(bool isFinished)
    {
        var root = MapManager.Instance.m_map_root_obj;
        ZOZire.moduleView.PlayParticleEffect(DUST, root, GetCenterWorldPos().xy(), DrawingOrder.EFFECTS);
        if (isFinished) ZOZire.moduleView.PlayParticleEffect(FANFARE, root, GetBaseWorldPos().xy(), DrawingOrder.EFFECTS);
    }
}
