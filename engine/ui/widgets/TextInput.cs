namespace Town.Engine;

/// <summary>A line to write in, or several: with a cursor, a selection,
/// and the letters that an input method is still putting together.</summary>
public sealed partial class TextInput : Component, IPress, IBeginDrag, IDrag
{
    /// <summary>Seconds from the start in which a touch elsewhere is ignored: a double click may have opened the window.</summary>
    const float DOUBLE_CLICK = 0.35f;

    static TextInput? _writing;

    [Authored] string _text = "";
    string _composing = "";
    int _cursor, _anchor;
    double _begun;

    /// <summary>Shows what was written. It moves inside its parent, so give it one that cuts.</summary>
    public Text? Shown;

    /// <summary>Seen while nothing is written.</summary>
    public Text? Placeholder;

    /// <summary>0 is no limit.</summary>
    public int MostLetters;

    /// <summary>Whether the text may take several lines; they break by themselves.</summary>
    public bool IsMultiline;

    /// <summary>Whether the player can write in it.</summary>
    public bool Interactive = true;

    /// <summary>Every change; the handler may replace the text.</summary>
    public event Action<string>? Changed;

    /// <summary>The player is done: by the enter key, or because something else was touched.</summary>
    public event Action<string>? Ended;

    /// <summary>The enter key: what was written is to be used.</summary>
    public event Action<string>? Submitted;

    public bool IsWriting => _writing == this;

    public string Text
    {
        get => _text;
        set
        {
            value = Clean(value ?? "");
            if (_text == value) return;
            if (_text == "") _cursor = _anchor = value.Length; // writing goes on behind it
            _text = value;
            _cursor = Math.Min(_cursor, value.Length);
            _anchor = Math.Min(_anchor, value.Length);
            Show();
            Changed?.Invoke(value);
        }
    }

    /// <param name="anew">Whether the first letter replaces all that stands there.</param>
    public void StartWriting(bool anew = false)
    {
        if (!Interactive || IsWriting || !IsRunning) return;
        _writing?.StopWriting();
        _writing = this;
        _begun = Clock.Time;
        Typing.Entered += Write;
        Typing.Composing += Compose;
        Typing.Edited += Edit;
        _anchor = anew ? 0 : _text.Length;
        _cursor = _text.Length;
        Show();
    }

    public void StopWriting()
    {
        if (!IsWriting) return;
        _writing = null;
        Typing.Entered -= Write;
        Typing.Composing -= Compose;
        Typing.Edited -= Edit;
        Typing.End();
        _composing = "";
        _anchor = _cursor;
        Show();
        Ended?.Invoke(_text);
    }

    void IPress.OnPress(PointerEvent it)
    {
        StartWriting();
        _cursor = _anchor = LetterAt(it.Position);
        Show();
    }

    void IBeginDrag.OnBeginDrag(PointerEvent it) { }

    void IDrag.OnDrag(PointerEvent it)
    {
        if (!IsWriting) return;
        _cursor = LetterAt(it.Position);
        Show();
    }

    protected override void OnEnabled() => Show();

    protected override void OnDisabled() => StopWriting();

    protected override void Update()
    {
        if (!IsWriting) return;
        if (Input.Touches.Count > 0 && Input.Touches[0].Phase == TouchPhase.Began && Clock.Time > _begun + DOUBLE_CLICK
                && PointerEvents.Handler<IPress>(PointerEvents.Hit(Input.Position)) != Node)
            StopWriting();
        else Blink();
    }

    void Write(string text)
    {
        _composing = "";
        Replace(text);
    }

    void Compose(string text)
    {
        _composing = text;
        Show();
    }

    void Edit(EditKey key)
    {
        if (_composing != "") return; // the input method uses these keys itself
        var (start, end) = Selection;
        switch (key)
        {
            case EditKey.Backspace: Erase(start, end, start == end ? Step(start, -1) : start); break;
            case EditKey.Delete: Erase(start, start == end ? Step(end, 1) : end, start); break;
            case EditKey.Left: Go(start < end ? start : Step(_cursor, -1)); break;
            case EditKey.Right: Go(start < end ? end : Step(_cursor, 1)); break;
            case EditKey.Home: Go(0); break;
            case EditKey.End: Go(_text.Length); break;
            case EditKey.SelectAll: (_anchor, _cursor) = (0, _text.Length); Show(); break;
            case EditKey.Copy or EditKey.Cut when start < end:
                Clipboard.Text = _text[start..end];
                if (key == EditKey.Cut) Replace("");
                break;
            case EditKey.Paste: Replace(Clipboard.Text); break;
            case EditKey.Enter:
                StopWriting();
                Submitted?.Invoke(_text);
                break;
        }
    }

    (int Start, int End) Selection => (Math.Min(_anchor, _cursor), Math.Max(_anchor, _cursor));

    void Go(int letter)
    {
        _cursor = _anchor = letter;
        Show();
    }

    void Erase(int start, int end, int from)
    {
        _anchor = Math.Min(start, from);
        _cursor = end;
        Replace("");
    }

    /// <summary>Puts text in the place of the selection, as much as there is room for.</summary>
    void Replace(string text)
    {
        var (start, end) = Selection;
        text = text.Replace("\n", " ").Replace("\r", "");
        int room = MostLetters > 0 ? Math.Max(0, MostLetters - (_text.Length - (end - start))) : text.Length;
        if (text.Length > room) text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        string now = _text[..start] + text + _text[end..];
        _cursor = _anchor = start + text.Length;
        if (now == _text) Show();
        else Text = now;
    }

    string Clean(string text)
    {
        text = text.Replace("\n", " ").Replace("\r", "");
        return MostLetters > 0 && text.Length > MostLetters ? text[..MostLetters] : text;
    }

    /// <summary>The next place for the cursor: never inside a letter that takes two places, like an emoji.</summary>
    int Step(int letter, int by)
    {
        int next = Math.Clamp(letter + by, 0, _text.Length);
        return next > 0 && next < _text.Length && char.IsLowSurrogate(_text[next]) ? Math.Clamp(next + by, 0, _text.Length) : next;
    }
}
