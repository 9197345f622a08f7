namespace Town;

/// <summary>A question of the world outside the game. There is one answer, or none.</summary>
/// <param name="Face">The picture of who asks; empty if <paramref name="Picture"/> is shown instead.</param>
/// <param name="Note">The text key of the small print; empty if there is none.</param>
/// <param name="Answer">The text key of the answer.</param>
public sealed record OutsideQuestion(string[] Face, string Title, string Text, string Note, string Answer, Texture? Picture = null);

/// <summary>Asks a question of the world outside the game. It is no window, but lies over all of them, takes every tap, and also works
/// during a story.</summary>
public sealed class OutsideSheet : Component
{
    static OutsideSheet? _open;

    public Text lbl_title, lbl_text, lbl_note;
    public Picture img_face;
    public RawImage img_picture;
    public Node obj_face, obj_picture, btn_close, btn_answer;
    public Text lbl_answer;

    TaskCompletionSource<bool>? _answer;

    /// <summary>From when on answers count, so that a double tap doesn't answer a question that nobody has read.</summary>
    double _answersFrom;

    public static bool IsOpen => _open.Exists();

    /// <summary>Asks a question and returns whether the player has answered it. Only one question can be asked at a time.</summary>
    public static async Task<bool> Ask(OutsideQuestion question)
    {
        if (IsOpen || await Above.Make<OutsideSheet>(DrawingOrder.PLATFORM) is not { } sheet) return false;
        if (IsOpen)
        {
            sheet.Node.Destroy();
            return false;
        }
        _open = sheet;
        return await sheet.Wait(question);
    }

    /// <summary>Closes the question. Returns whether there was one.</summary>
    public static bool GoBack()
    {
        if (!_open.Exists()) return false;
        _open.Close(false);
        return true;
    }

    Task<bool> Wait(OutsideQuestion question)
    {
        _answer = new();
        _answersFrom = Clock.Time + QuickTaps.DOUBLE_TAP;
        lbl_title.Value = UtilsFunc.I18n(question.Title);
        lbl_text.Value = question.Text;
        lbl_note.Value = question.Note == "" ? "" : UtilsFunc.I18n(question.Note);
        obj_face.SetActive(question.Face is not []);
        if (question.Face is not []) img_face.SetTexture(question.Face);
        obj_picture.SetActive(question.Picture is not null);
        if (question.Picture is { } picture) ShowPrint(picture);
        lbl_answer.Value = UtilsFunc.I18n(question.Answer);
        btn_answer.Get<Button>()!.Clicked += () => Choose(true);
        btn_close.Get<Button>()!.Clicked += () => Choose(false);
        return _answer.Task;
    }

    /// <summary>Shows a picture with an even white rim, whatever its shape.</summary>
    void ShowPrint(Texture picture)
    {
        img_picture.Texture = picture;
        img_picture.Color = Color.White;
        var print = obj_picture.Rect;
        float rim = -img_picture.Node.Rect.SizeDelta.X;
        print.SizeDelta = print.SizeDelta with { Y = (print.SizeDelta.X - rim) * picture.Height / picture.Width + rim };
    }

    void Choose(bool isAnswered)
    {
        if (Clock.Time >= _answersFrom) Close(isAnswered);
    }

    void Close(bool isAnswered)
    {
        var asked = _answer;
        _answer = null;
        Node.Destroy();
        QuickTaps.IgnoreTapsBelow(Input.Position);
        asked?.TrySetResult(isAnswered);
    }

    /// <summary>Ends the question without an answer, for example when the game restarts.</summary>
    protected override void OnDestroyed() => _answer?.TrySetResult(false);
}

/// <summary>Makes pieces that lie over all windows.</summary>
static class Above
{
    /// <summary>Makes a piece from its template; null if the content has none, or if there are no windows.</summary>
    public static async Task<T?> Make<T>(int order) where T : Component
    {
        if (await Bundle.Open(AssetBundleManager.GetActualAssetBundlePath("layout")) is not { } bundle
                || await bundle.LoadAsync<Template>(typeof(T).Name) is not { } template)
            return null;
        if (!GUIManager.Instance.ugui_cache_root.Exists()) return null;
        var piece = template.Make(GUIManager.Instance.ugui_cache_root);
        piece.Get<Canvas>()!.Order = order;
        return piece.Get<T>();
    }
}
