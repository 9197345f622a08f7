namespace Town;

/// <summary>Who asks what. The last of the answers is the one that stands out when there is only one.</summary>
/// <param name="Face">Empty when there is a picture instead.</param>
/// <param name="Note">Small print, a text key.</param>
/// <param name="Answers">One to three, text keys.</param>
public sealed record OutsideQuestion(string Face, string Title, string Text, string Note, string[] Answers, Texture? Picture = null);

/// <summary>A question of the world outside. It is no window: it lies over all of them,
/// takes every tap and answers also during a story.</summary>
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

    /// <summary>The second click of a double click hasn't read it.</summary>
    double _answersFrom;

    public static bool IsOpen => _open.Exists();

    /// <summary>The number of the answer; -1 for none. Only one can be asked at a time.</summary>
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

    /// <summary>True: it was open.</summary>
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
        obj_face.SetActive(question.Face != "");
        if (question.Face != "") img_face.SetTexture("npcicon", question.Face);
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

    /// <summary>With an even white rim, whatever the shape of the screen was.</summary>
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
        QuickTaps.SpareBelow(Input.Position);
        asked?.TrySetResult(answer);
    }

    /// <summary>Also when the game starts anew below it.</summary>
    protected override void OnDestroyed() => _answer?.TrySetResult(-1);
}

/// <summary>Makes pieces that lie over all windows.</summary>
static class Above
{
    /// <summary>Null where the content has no such piece, or there are no windows.</summary>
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
