namespace Town;

/// <summary>A question of the world outside the game. A single answer gets a button that stands out.</summary>
/// <param name="Face">The picture of who asks; empty if <paramref name="Picture"/> is shown instead.</param>
/// <param name="Note">The text key of the small print.</param>
/// <param name="Answers">The text keys of one to three answers.</param>
public sealed record OutsideQuestion(string[] Face, string Title, string Text, string Note, string[] Answers, Texture? Picture = null);

/// <summary>Asks a question of the world outside the game. It is no window, but lies over all of them, takes every tap, and also works
/// during a story.</summary>
public sealed class OutsideSheet : Component
{
    static OutsideSheet? _open;

    public Text lbl_title, lbl_text, lbl_note;
    public Picture img_face;
    public RawImage img_picture;
    public Node obj_face, obj_picture, obj_one, obj_three, btn_close, btn_answer;
    public Text lbl_answer;
    public Node[] btn_answers;
    public Text[] lbl_answers;

    TaskCompletionSource<int>? _answer;

    /// <summary>From when on answers count, so that a double tap doesn't answer a question that nobody has read.</summary>
    double _answersFrom;

    public static bool IsOpen => _open.Exists();

    /// <summary>Asks a question and returns the number of the answer; -1 for none. Only one question can be asked at a time.</summary>
    public static async Task<int> Ask(OutsideQuestion question)
    {
        if (IsOpen || await Above.Make<OutsideSheet>(DrawingOrder.PLATFORM) is not { } sheet) return -1;
        if (IsOpen)
        {
            sheet.Node.Destroy();
            return -1;
        }
        _open = sheet;
        return await sheet.Wait(question);
    }

    /// <summary>Closes the question. Returns whether there was one.</summary>
    public static bool GoBack()
    {
        if (!_open.Exists()) return false;
        _open.Close(-1);
        return true;
    }

    Task<int> Wait(OutsideQuestion question)
    {
        (_answer, _answersFrom) = (new(), Clock.Time + QuickTaps.DOUBLE_TAP);
        (lbl_title.Value, lbl_text.Value, lbl_note.Value) = (UtilsFunc.I18n(question.Title), question.Text, UtilsFunc.I18n(question.Note));
        obj_face.SetActive(question.Face is not []);
        if (question.Face is not []) img_face.SetTexture(question.Face);
        obj_picture.SetActive(question.Picture is not null);
        if (question.Picture is { } picture) ShowPrint(picture);

        bool isPlain = question.Answers.Length == 1;
        obj_one.SetActive(isPlain);
        obj_three.SetActive(!isPlain);
        if (isPlain) Offer(btn_answer, lbl_answer, 0);
        for (int i = 0; i < btn_answers.Length; i++)
        {
            btn_answers[i].SetActive(i < question.Answers.Length);
            if (!isPlain && i < question.Answers.Length) Offer(btn_answers[i], lbl_answers[i], i);
        }
        btn_close.Get<Button>()!.Clicked += () => Choose(-1);
        return _answer.Task;

        void Offer(Node button, Text label, int place)
        {
            label.Value = UtilsFunc.I18n(question.Answers[place]);
            button.Get<Button>()!.Clicked += () => Choose(place);
        }
    }

    /// <summary>Shows a picture with an even white rim, whatever its shape.</summary>
    void ShowPrint(Texture picture)
    {
        (img_picture.Texture, img_picture.Color) = (picture, Color.White);
        var (print, rim) = (obj_picture.Rect, -img_picture.Node.Rect.SizeDelta.X);
        print.SizeDelta = print.SizeDelta with { Y = (print.SizeDelta.X - rim) * picture.Height / picture.Width + rim };
    }

    void Choose(int answer)
    {
        if (Clock.Time >= _answersFrom) Close(answer);
    }

    void Close(int answer)
    {
        var asked = _answer;
        _answer = null;
        Node.Destroy();
        QuickTaps.IgnoreTapsBelow(Input.Position);
        asked?.TrySetResult(answer);
    }

    /// <summary>Ends the question without an answer, for example when the game restarts.</summary>
    protected override void OnDestroyed() => _answer?.TrySetResult(-1);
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
