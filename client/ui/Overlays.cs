namespace Town;

/// <summary>Holds back every tap while data are on their way.</summary>
public sealed class LoadingView : LayoutBase
{
    bool _isClosing;

    public override void OnShow() => _isClosing = false;

    protected override void LateUpdate()
    {
        if (_isClosing || !isShow || !moduleView.isHideLoading) return;
        _isClosing = true;
        Hide();
    }
}

/// <summary>Holds back every tap for a time, while something plays that must not be disturbed.</summary>
public sealed class InputBlockView : LayoutBase
{
    /// <summary>When it closes, in milliseconds of the server's clock; 0 if something else closes it.</summary>
    ulong _endTime;

    public static void Show(ulong timeMS) => Open<InputBlockView>(view => view.SetData(timeMS));

    public void SetData(ulong timeMS) => _endTime = timeMS + TimeManager.Instance.GetServerTimeMS();

    public override void OnHide() => _endTime = 0;

    protected override void Update()
    {
        if (_endTime == 0 || TimeManager.Instance.GetServerTimeMS() < _endTime) return;
        _endTime = 0;
        Hide();
    }
}

/// <summary>Covers the town with a picture of it while the game reconnects and builds the real one again, house by house.</summary>
public sealed class ReconnectView : LayoutBase
{
    const float REVEAL_SECONDS = 0.3f;

    public RawImage town;

    public override bool IsStaticDepth => true;

    protected override void OnCreated() => town.Node.SetAsFirst(); // the veil covers it, too

    public override void OnShow()
    {
        SoundManager.Instance.StopBGM();
        town.Texture = moduleView.CaptureCurrentPositionInMap(null, includeUI: false);
        town.Color = Color.White;
        var whole = Node.GetOrAdd<AlphaGroup>();
        whole.Alpha = 1;
        before_hide_func = hide => whole.Fade(0, REVEAL_SECONDS).OnEnd(hide);
    }

    public override void OnHide()
    {
        town.Texture.OrNull()?.Dispose();
        town.Texture = null;
        SoundManager.Instance.PlayMapBGM();
    }
}
