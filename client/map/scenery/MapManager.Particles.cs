/*
 * Lays one building's effect over the whole map at a time. EnableMapParticle gives up the former
 * owner's through DisableMapParticle and asks the pool for the new one, which ShowMapParticle
 * fades in. As it may arrive late, active_manager tells who is still meant to have it. While
 * switching_eff is set, requests to switch on are dropped.
 */
namespace Town;

// The one effect that lies over the whole map. It belongs to the building that switched it on.
public partial class MapManager
{
    const float EFFECT_FADE = 2;
    InteractiveManager? active_manager;
    Node? active_eff;
    bool switching_eff;

    /// <summary>Whether an effect is just coming.</summary>
    public bool IsSwitchingEff => switching_eff;

    public void EnableMapParticle(InteractiveManager? manager)
    {
        // Without the last test, a building that asks again would be told by LoseMapEffect to give
        // up the effect it already has.
        if (switching_eff || !manager.Exists() || manager == active_manager) return;
        DisableMapParticle(() =>
        {
            switching_eff = true;
            active_manager = manager;
            string name = manager.sceneEffName;
            ObjectPoolManager.Instance.GetObject(name, name, effect => ShowMapParticle(effect, name, manager));
        });
    }

    void ShowMapParticle(Node? effect, string name, InteractiveManager manager)
    {
        if (effect is null || !m_map_root_obj.Exists() || !manager.Exists() || active_manager != manager || manager.sceneEffName != name)
        {
            if (effect is not null) ObjectPoolManager.Instance.ReturnObject(name, name, effect);
            switching_eff = false;
            return;
        }
        ReturnMapParticle(active_eff);
        active_eff = effect;
        effect.SetParent(m_map_root_obj, keepPlace: false);
        effect.ResetPlace();
        effect.SetActive(true);
        foreach (var renderer in effect.All<Renderer>(inactiveToo: true)) renderer.Order = DrawingOrder.EFFECTS;
        var particles = effect.GetOrAdd<ParticleParentHelper>();
        particles.Restart();
        particles.DOFade(0, 1, EFFECT_FADE, () => switching_eff = false);
    }

    /// <param name="onStart">Called at once, while the effect still fades.</param>
    public void DisableMapParticle(Action? onStart)
    {
        if (active_eff is { } effect && effect.Exists())
            effect.GetOrAdd<ParticleParentHelper>().DOFade(1, 0, EFFECT_FADE, () => ReturnMapParticle(effect));
        // Both fields are emptied before the calls below, since onStart may enter the next owner.
        // The fade holds the old effect by itself.
        active_eff = null;
        var before = active_manager.OrNull();
        active_manager = null;
        before?.LoseMapEffect();
        onStart?.Invoke();
    }

    static void ReturnMapParticle(Node? effect)
    {
        // The node's name serves as both keys of the pool, so an effect must keep the name it was
        // fetched under.
        if (effect.Exists()) ObjectPoolManager.Instance.ReturnObject(effect.Name, effect.Name, effect);
    }
}
