namespace Town;

/// <summary>A reference-counted cache: keeps loaded assets by number, until some seconds after the last user has returned them.</summary>
[ForScripts]
public sealed class ResPool
{
    const float MAX_LIFE = 5, HEART_BEAT_INTERVAL = 3;

    sealed class ResData(EngineObject res, Type res_type)
    {
        public readonly EngineObject res = res;
        public readonly Type res_type = res_type;
        public int refCount;
        public float life;
    }

    readonly Dictionary<int, ResData> dataDic = [];

    public void Init() => TimerManager.Instance.RepeatCallFunc(HeartBeat, HEART_BEAT_INTERVAL);

    /// <summary>Adds an asset with its first user. If the number is taken, it keeps its asset and counts one more user.</summary>
    /// <param name="type">A <see cref="Texture"/> or a <see cref="SoundClip"/> is destroyed after its last user has returned it.
    /// Anything else may still be in use elsewhere.</param>
    public void AddRes(int code, EngineObject res, Type type)
    {
        dataDic.GetOrAdd(code, _ => new(res, type)).refCount++;
    }

    public EngineObject? GetRes(int code)
    {
        if (!dataDic.TryGetValue(code, out var data)) return null;
        data.refCount++;
        return data.res;
    }

    public void ReturnRes(int code)
    {
        if (dataDic.TryGetValue(code, out var data) && --data.refCount < 1) data.life = MAX_LIFE;
    }

    void HeartBeat(float deltaTime)
    {
        foreach (var (code, data) in dataDic)
        {
            if (data.refCount > 0) continue;
            if (data.life > 0)
            {
                data.life -= deltaTime;
                continue;
            }
            if (data.res is Bundle bundle) bundle.Close(withAssets: true);
            else if (data.res_type == typeof(Texture) || data.res_type == typeof(SoundClip)) data.res.Destroy();
            dataDic.Remove(code);
        }
    }
}
