namespace Town;

// Effects that play once and go back to their pools.
public partial class ModuleView
{
    const float IN_FRONT = -3;

    /// <param name="tplId">Its row in the table of effects.</param>
    /// <param name="layer">The drawing order of everything in it.</param>
    /// <param name="scale">Null for its original size.</param>
    public void PlayParticleEffect(string tplId, Node? parent, Vector2 pos, int layer, float? scale = null)
    {
        if (moduleTpl.GetEffectTpl(tplId) is not { resName: var name })
        {
            Log.Error($"EffectTemplate 找不到特效 {tplId}");
            return;
        }
        ObjectPoolManager.Instance.GetObject(name, name, effect =>
        {
            if (effect is null) return;
            if (!parent.Exists())
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, effect);
                return;
            }
            effect.SetParent(parent, keepPlace: false);
            effect.Position = new(pos, IN_FRONT);
            if (scale is { } size) effect.LocalScale = new(size, size, 1);
            effect.SetActive(false);
            var recycle = effect.GetOrAdd<ParticleAutoRecycle>();
            recycle.bundle_name = name;
            recycle.asset_name = name;
            foreach (var renderer in effect.All<Renderer>(inactiveToo: true))
            {
                renderer.SortingLayer = DrawingOrder.CLOUDS;
                renderer.Order = layer;
            }
            effect.SetActive(true); // its particles start over
        });
    }
}
