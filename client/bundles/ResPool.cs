namespace Town;

/// <summary>For scripts: keeps loaded things under a number, and lets go of them only some seconds after their last user did.</summary>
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

    /// <summary>Counts its first user. A number that is taken keeps what it has and counts one more.</summary>
    /// <param name="type">A <see cref="Texture"/> or a <see cref="SoundClip"/> ends with its last user,
    /// anything else may live on where it is used.</param>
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
