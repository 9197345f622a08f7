namespace Town;

/// <summary>The progress bar of the start, and the version below it. It is removed, together with the whole first picture,
/// when a window covers it.</summary>
public sealed class StartUpProgressInfo : ListeningComponent
{
    static StartUpProgressInfo? instance;

    public Text lbl_version, lbl_progress_info;
    public MeshRendererSlider prg_loading;

    bool _isCovered;

    public static StartUpProgressInfo? Instance => instance.OrNull();

    protected override void OnCreated()
    {
        instance = this;
        lbl_version.Value = lbl_progress_info.Value = "";
        prg_loading.InitProgress();
        prg_loading.Node.SetActive(false);
        Listen(EventConfig.EVENT_UI_SHOW, () => _isCovered = true);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (instance == this) instance = null; // so that its large pictures can be freed
    }

    protected override void Update()
    {
        if (_isCovered) Scene.Find("StartUpScreen").Destroy();
    }

    public void SetVersion(string version) => lbl_version.Value = "Version: " + version;

    public void SetProgressInfo(string progress) => lbl_progress_info.Value = progress;

    /// <summary>The first call only shows the bar: it does not move while it is hidden.</summary>
    public void SetProgress(float progress)
    {
        prg_loading.ChangeProgress(progress, isTween: false);
        prg_loading.Node.SetActive(true);
    }
}
