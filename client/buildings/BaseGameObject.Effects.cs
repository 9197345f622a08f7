namespace Town;

// The effects of building something or turning it into something else.
public partial class BaseGameObject
{
    /// <summary>Rows of the table of effects.</summary>
    internal const string DUST = "10005", FANFARE = "20001", LEAVES = "20024";

    /// <summary>Plays dust over the whole building, and a fanfare as well when it is finished.</summary>
    public void PlayBuildEffects(bool isFinished)
    {
        var root = MapManager.Instance.m_map_root_obj;
        moduleView.PlayParticleEffect(DUST, root, GetCenterWorldPos().xy(), DrawingOrder.EFFECTS);
        if (isFinished) moduleView.PlayParticleEffect(FANFARE, root, GetBaseWorldPos().xy(), DrawingOrder.EFFECTS);
    }
}
