using System.Collections;

namespace Town;

/// <summary>The clouds over one block of fog: one of its own and, now and then,
/// a large one that begins here and covers four blocks.</summary>
public sealed class FogGridComponent : Component
{
    /// <summary>Seconds in which thick fog turns thin before it goes.</summary>
    public const float THINS_IN = 0.25f;

    const float _changeTimeLength = 1.2f, THINNED = 0.6f;

    /// <summary>Seconds by which a cloud sets off later for each unit of the way from where the fog opens,
    /// and their maximum; then how far a cloud rolls, and how much it grows.</summary>
    const float LATER = 0.04f, LATEST = 0.8f, ROLLS = 6, GROWS = 0.3f;

    const int ABOVE_BLOCK = 2, LARGE_ABOVE_BLOCK = 3, ONE_IN = 3;

    public FogGridData fog_data;

    bool _isHiding, _isLoading;
    Node? fog_renderer;

    public bool IsHiding => _isHiding;

    static FogManager Fog => FogManager.Instance;

    static Vector2 Middle => MapManager.Logic2WorldPos(Town.Fog.BLOCK / 2f, Town.Fog.BLOCK / 2f);

    bool IsClosed => fog_data.GetFogType() == (int)FogGridType.Full;

    public void UpdateRender(string res_name, string res_name_8, int sorting_order, bool needFade)
    {
        if (!IsClosed)
        {
            if (!_isHiding && fog_renderer is not null) StartRoutine(SetFogRendererHide(res_name, needFade));
            return;
        }
        if (fog_renderer is null && !_isLoading)
        {
            _isLoading = true;
            ObjectPoolManager.Instance.GetObject(res_name, res_name, cloud =>
            {
                _isLoading = false;
                if (cloud is not null && Hang(cloud, res_name, sorting_order + ABOVE_BLOCK)) fog_renderer = cloud;
            });
        }
        if (Luck.Dice().Next(ONE_IN) == 0) AddLargeCloud(res_name_8, sorting_order + LARGE_ABOVE_BLOCK);
    }

    void AddLargeCloud(string res_name_8, int order)
    {
        var (x, y) = (fog_data.GetGridX(), fog_data.GetGridY());
        Vector2i[] covered = [new(x, y), new(x, y + 1), new(x + 1, y), new(x + 1, y + 1)];
        if (!Array.TrueForAll(covered, static block => Fog.IsClosed(block) && !Fog.GetRegistedFog8Flag(block.x, block.y))) return;
        foreach (var block in covered) Fog.SetRegistedFog8Flag(block.x, block.y, flag: true);
        ObjectPoolManager.Instance.GetObject(res_name_8, res_name_8, cloud =>
        {
            if (cloud is not null && Array.TrueForAll(covered, Fog.IsClosed) && Hang(cloud, res_name_8, order))
                foreach (var block in covered) Fog.SetRegistedFog8GameObject(block.x, block.y, cloud);
            else
                foreach (var block in covered) Fog.SetRegistedFog8Flag(block.x, block.y, flag: false);
        });
    }

    /// <summary>Puts a cloud in its place. Returns false if the fog has opened meanwhile: the cloud then goes back to its pool.</summary>
    bool Hang(Node cloud, string res_name, int order)
    {
        if (!this.Exists() || !IsClosed)
        {
            ObjectPoolManager.Instance.ReturnObject(res_name, res_name, cloud);
            return false;
        }
        cloud.SetParent(Node, keepPlace: false);
        cloud.LocalPosition = Vector3.Zero;
        cloud.LocalScale = Vector3.One;
        foreach (var sprite in cloud.All<SpriteRenderer>())
        {
            sprite.Order = order;
            sprite.Color = Color.White;
        }
        return true;
    }

    /// <summary>
    /// Lets the cloud roll away from where the fog opens. Of all clouds that open together the nearest set off first, and all are gone at
    /// the same time. They wait while a window lies over the map, so that nobody misses it.
    /// </summary>
    IEnumerator SetFogRendererHide(string res_name, bool needFade)
    {
        _isHiding = true;
        while (needFade && !IsClosed && GUIManager.Instance.IsMapCovered) yield return null;
        if (IsClosed) // the server has refused it meanwhile
        {
            _isHiding = false;
            yield break;
        }
        Fog.RemoveLargeCloud(fog_data.GetGridX(), fog_data.GetGridY());
        if (needFade) Fog.PlayOpening();
        var sprites = fog_renderer!.All<SpriteRenderer>();
        var middle = Node.LocalPosition.xy() + Middle;
        var way = middle - (Fog.OpensFrom ?? middle);
        float later = MathF.Min(LATEST, way.Length() * LATER);
        for (float time = 0; needFade && !IsClosed && time < _changeTimeLength;)
        {
            yield return null;
            time += Clock.Delta;
            SetRenderersAlpha(sprites,
                float.Lerp(1, MathF.Max(0, THINNED * (1 - time / _changeTimeLength)), Math.Clamp((time - later) / THINS_IN, 0, 1)));
            Roll(way, Math.Clamp((time - later) / (_changeTimeLength - later), 0, 1));
        }
        ReturnCloud(res_name);
        _isHiding = false;
        if (IsClosed) Fog.UpdateFogEdgeEffect(); // refused on the way: a new cloud comes
    }

    void Roll(Vector2 way, float done)
    {
        if (!fog_renderer.Exists()) return;
        float eased = MathF.Sin(done * MathF.PI / 2), grown = GROWS * eased;
        fog_renderer.LocalScale = new(1 + grown);
        fog_renderer.LocalPosition = new((way == default ? default : Vector2.Normalize(way) * ROLLS * eased) - Middle * grown, 0);
    }

    static void SetRenderersAlpha(List<SpriteRenderer> renderers, float alpha)
    {
        foreach (var sprite in renderers)
            if (sprite.Exists()) sprite.Color = sprite.Color with { A = alpha };
    }

    public void ReturnCloud(string res_name)
    {
        if (fog_renderer.Exists()) ObjectPoolManager.Instance.ReturnObject(res_name, res_name, fog_renderer);
        fog_renderer = null;
    }
}
