namespace Town;

/// <summary>An advert of the network: a short film with a few lines below it. Players who close it early get nothing for it.</summary>
public sealed class FilmSheet : Component
{
    const int LINES = 5;
    const double LENGTH = 15;

    static FilmSheet? _open;

    public RawImage img_film;
    public Text lbl_line, lbl_left;
    public Node btn_close, obj_done;

    double _time;
    TaskCompletionSource<bool>? _end;

    VideoPlayer Player => field ??= Node.GetOrAdd<VideoPlayer>();

    /// <summary>Shows an advert. Returns whether it was watched to its end.</summary>
    public static async Task<bool> Show(string film)
    {
        if (_open.Exists() || await Above.Make<FilmSheet>(DrawingOrder.PLATFORM) is not { } sheet) return false;
        _open = sheet;
        return await sheet.Run(film);
    }

    /// <summary>Closes the advert. Returns whether there was one.</summary>
    public static bool GoBack()
    {
        if (!_open.Exists()) return false;
        _open.Close();
        return true;
    }

    async Task<bool> Run(string film)
    {
        var end = _end = new(); // it may be closed before the film is there
        obj_done.SetActive(false);
        btn_close.Get<Button>()!.Clicked += Close;
        img_film.Color = Color.White with { A = 0 };
        Player.Screen = img_film;
        Player.FrameReady += () => img_film.Color = Color.White;
        Player.Ended += () =>
        {
            if (_time >= LENGTH) return; // it stays on its last picture
            Player.Time = 0;
            Player.Play();
        };
        await Player.Prepare(FileManager.Instance.Find("films/" + film));
        if (this.Exists()) Player.Play();
        return await end.Task;
    }

    protected override void Update()
    {
        _time = Math.Min(LENGTH, _time + Clock.Delta);
        lbl_line.Value = UtilsFunc.I18n($"ui.film.{Math.Min(LINES, 1 + (int)(_time / LENGTH * LINES))}");
        lbl_left.Value = _time < LENGTH ? $"{Math.Ceiling(LENGTH - _time)}" : "";
        obj_done.SetActive(_time >= LENGTH);
    }

    void Close()
    {
        var watched = _end;
        _end = null;
        Node.Destroy();
        QuickTaps.IgnoreTapsBelow(Input.Position);
        watched?.TrySetResult(_time >= LENGTH);
    }

    /// <summary>Hides all windows for somebody who records a video: a second later, so that one more tap is possible.</summary>
    [Sample("film")]
    static void HideWindows() => Tweens.Call(null, 1, static () => GUIManager.Instance.m_ui_camera!.Mask = 0);

    protected override void OnDestroyed() => _end?.TrySetResult(false);
}
