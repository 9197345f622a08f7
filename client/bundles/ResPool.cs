namespace Town;

/// <summary>For scripts: keeps loaded things under a number, and lets go of them only some seconds after their last user did.</summary>
public sealed class ResPool
{
    const float MAX_LIFE = 5, HEART_BEAT_INTERVAL = 3;

    sealed class ResData(EngineObject res)
    {
        public readonly EngineObject res = res;
        public int refCount;
        public float life;
    }

    readonly Dictionary<int, ResData> dataDic = [];

    public void Init() => TimerManager.Instance.RepeatCallFunc(HeartBeat, HEART_BEAT_INTERVAL);

    /// <summary>Counts its first user. A number that is taken keeps what it has and counts one more.</summary>
    public void AddRes(int code, EngineObject res)
    {
        dataDic.GetOrAdd(code, _ => new(res)).refCount++;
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
            else if (data.res is Texture or SoundClip) data.res.Destroy(); // all else may live on where it is used
            dataDic.Remove(code);
        }
    }
}
