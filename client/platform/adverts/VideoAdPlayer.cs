namespace Town;

/// <summary>Plays the game's own adverts over everything else. They can only be closed after their end.</summary>
[OnlyPatched]
public sealed class VideoAdPlayer : Component
{
    const float FRAME_WIDTH = 1920, FRAME_HEIGHT = 1080; // as large as the smallest screen

    /// <summary>The one in the first scene; null if there is none.</summary>
    public static VideoAdPlayer? instance;

    public Node buttonClose, background;
    public RawImage videoImage;

    string _url = "";
    int _screenWidth, _screenHeight;
    bool _eventRegisted;
    Action? _onPreloaded, _onRewarded;

    VideoPlayer videoPlayer => field ??= Node.GetOrAdd<VideoPlayer>();

    /// <summary>Whether the advert of the last address can begin at once.</summary>
    public bool preloaded { get; private set; }

    /// <summary>Whether the advert was watched to its end.</summary>
    public bool completed { get; private set; }

    protected override void OnCreated()
    {
        instance = this;
        Node.Get<Canvas>()!.Order = DrawingOrder.FILMS;
        videoPlayer.Screen = videoImage;
        videoImage.Color = Color.White;
        Cover(false);
        buttonClose.Get<Button>()!.Clicked += Hide;
        videoPlayer.FrameReady += () => { if (videoPlayer.IsPlaying && !background.ActiveSelf) Cover(true); };
        videoPlayer.Ended += () =>
        {
            completed = true;
            buttonClose.SetActive(true);
        };
    }

    protected override void OnDestroyed()
    {
        if (_eventRegisted) moduleView?.RemoveListener(ModuleView.EVENT_AUTO_RECONNECT, OnReconnect);
        if (instance == this) instance = null;
    }

    void OnReconnect(string name, object?[] param) => Hide();

    /// <summary>Loads an advert unless it is loaded already. If several callers wait for it, only the last one is called back.</summary>
    public void Preload(string url, Action? onPreloaded)
    {
        if (!_eventRegisted) moduleView.RegistListener(ModuleView.EVENT_AUTO_RECONNECT, OnReconnect);
        _eventRegisted = true;
        _onPreloaded = onPreloaded;
        if (url != _url)
        {
            _url = url;
            preloaded = false;
            completed = false;
            Fetch(url).Forget();
        }
        else if (preloaded) TellPreloaded();
    }

    async Task Fetch(string url)
    {
        string file = url;
        if (url.Contains("://", StringComparison.Ordinal))
        {
            file = Path.Combine(Folders.Home, "advert.webp");
            if (await moduleNet.GetAsync(url) is { } film) await Background.Run(() => File.WriteAllBytes(file, film));
            else file = "";
        }
        if (!this.Exists() || url != _url) return;
        if (file != "") await videoPlayer.Prepare(file);
        if (!this.Exists() || url != _url) return;
        if (file == "" || !videoPlayer.IsPrepared)
        {
            _url = ""; // so that the next call tries again
            return;
        }
        Fit();
        preloaded = true;
        TellPreloaded();
    }

    void TellPreloaded()
    {
        var ready = _onPreloaded;
        _onPreloaded = null;
        ready?.Invoke();
    }

    /// <param name="onRewarded">Called when it is closed after its end.</param>
    public void Show(Action onRewarded)
    {
        _onRewarded = onRewarded;
        completed = false;
        Cover(false);
        videoPlayer.Time = 0;
        videoPlayer.Play(); // everything else appears with its first picture
    }

    public void Hide()
    {
        videoPlayer.Pause();
        Cover(false);
        var reward = completed ? _onRewarded : null;
        _onRewarded = null;
        reward?.Invoke();
    }

    /// <summary>Does what its close button does, if that is there. Returns whether there is an advert on the screen.</summary>
    public static bool GoBack()
    {
        if (instance is not { background.ActiveSelf: true } film) return false;
        if (film.buttonClose.ActiveSelf) film.Hide();
        return true;
    }

    void Cover(bool covers)
    {
        background.SetActive(covers);
        videoImage.Node.SetActive(covers);
        buttonClose.SetActive(false);
    }

    protected override void Update()
    {
        if (preloaded && (_screenWidth, _screenHeight) != (Screen.Width, Screen.Height)) Fit();
    }

    void Fit()
    {
        _screenWidth = Screen.Width;
        _screenHeight = Screen.Height;
        float film = videoPlayer.Ratio, frame = FRAME_WIDTH / FRAME_HEIGHT;
        videoImage.Node.Rect.Size = film > frame ? new(FRAME_WIDTH, FRAME_WIDTH / film) : new(FRAME_HEIGHT * film, FRAME_HEIGHT);
        videoImage.Node.LocalScale = new(ScaleOf(frame, _screenWidth / (float)_screenHeight, film));
    }

    /// <summary>By how much an advert that leaves bars in its frame can be enlarged on a screen that has room there. All parameters are
    /// widths divided by heights.</summary>
    public static float ScaleOf(float frame, float screen, float film) =>
        frame > film ? screen < frame ? frame / MathF.Max(screen, film) : 1
        : screen > frame ? MathF.Min(screen, film) / frame : 1;
}
