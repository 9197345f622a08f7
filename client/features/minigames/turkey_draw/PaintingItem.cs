namespace Town;

public enum PaintType { Fill, Draw }

/// <summary>A kite to be painted: a canvas for the finger with an outline on top, or a drawing whose parts take one colour each.</summary>
public sealed partial class PaintingItem : Component, IPress, IRelease, IBeginDrag, IDrag, IEndDrag
{
    const int SPLIT = 20;

    /// <summary>What the finger paints on. Its own picture is the outline that stays on top of the paint.</summary>
    public RawImage? canvas;

    /// <summary>The parts of a drawing.</summary>
    public Image[]? sprites;
    public PaintType type;
    public Color initColor = Color.White;

    /// <summary>The scale at which the kite is shown, and the pixels of paint for each unit of the canvas.</summary>
    public float modelScale = 1, imageDownScale = 1;
    public int maxSaveSteps = 20, paintRadius = 15;

    /// <summary>Red, green, blue and alpha of each pixel, the lowest row first, or of each part.</summary>
    byte[] _colors = [];
    readonly List<string> _records = [];
    Texture? _paint;
    Vector2? _last;
    bool _isStale;

    [NonSerialized] public Color curPaintColor;

    int Wide => canvas is null ? 0 : (int)(canvas.Node.Rect.Width * imageDownScale);

    int High => canvas is null ? 0 : (int)(canvas.Node.Rect.Height * imageDownScale);

    int Length => 4 * (type == PaintType.Draw ? Wide * High : sprites?.Length ?? 0);

    /// <summary>Whether nothing has been painted yet.</summary>
    public bool IsBlank
    {
        get
        {
            byte[] blank = BytesOf(initColor);
            for (int i = 0; i < _colors.Length; i++)
                if (_colors[i] != blank[i & 3]) return false;
            return true;
        }
    }

    protected override void OnCreated()
    {
        _colors = Blank();
        foreach (var part in sprites ?? []) part.Node.GetOrAdd<Shape>().Polygons = [Rounded(part)];
        if (canvas is null) return;
        canvas.Material = new("Common/CommonMaskPainting");
        canvas.Material.SetTexture("_MaskTex", canvas.Texture);
    }

    /// <summary>The outline of a part with its round corners, so that taps only hit what can be seen.</summary>
    static Vector2[] Rounded(Image part)
    {
        var (min, max) = part.Node.Rect.Area;
        var corner = Vector2.Min((max - min) / 2, new(part.Round));
        return
        [
            .. from i in Enumerable.Range(0, 24)
               let way = new Vector2(MathF.Cos((i + 0.5f) * MathF.Tau / 24), MathF.Sin((i + 0.5f) * MathF.Tau / 24))
               select new Vector2(way.X < 0 ? min.X + corner.X : max.X - corner.X, way.Y < 0 ? min.Y + corner.Y : max.Y - corner.Y)
                   + way * corner
        ];
    }

    static byte[] BytesOf(Color color) => [Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A)];

    static byte Byte(float share) => (byte)MathF.Round(Math.Clamp(share, 0, 1) * 255);

    byte[] Blank()
    {
        byte[] one = BytesOf(initColor), all = new byte[Length];
        for (int i = 0; i < all.Length; i += 4) one.CopyTo(all, i);
        return all;
    }

    /// <param name="isFinal">Whether the kite was handed in; otherwise it is still being painted.</param>
    public void Init(string save, bool isFinal)
    {
        _records.Clear();
        _colors = Blank();
        if (type == PaintType.Draw && isFinal) ReadPicture(save);
        else ReadColors(save);
        Record();
    }

    public void Clear()
    {
        _records.Clear();
        ResetColor();
        Record();
    }

    public void SetEditable(bool isEnabled)
    {
        canvas?.Hits = isEnabled;
        foreach (var part in sprites ?? []) part.Get<Shape>()!.Enabled = isEnabled;
    }

    public void ResetColor()
    {
        _colors = Blank();
        Refresh();
    }

    public void UpdateSpriteColor(Image part, Color color)
    {
        if (Array.IndexOf(sprites ?? [], part) is not (>= 0 and var index)) return;
        BytesOf(color).CopyTo(_colors, index * 4);
        Refresh();
        Record();
        SoundManager.Instance.PlayEffect("brush");
    }

    // ---- undo

    public void Record()
    {
        string now = GetData(false);
        if (_records is [.., var last] && last == now) return;
        if (_records.Count == maxSaveSteps) _records.RemoveAt(0);
        _records.Add(now);
    }

    /// <returns>Whether there was anything to undo.</returns>
    public bool Undo()
    {
        if (_records.Count < 2) return false;
        _records.RemoveAt(_records.Count - 1);
        ReadColors(_records[^1]);
        return true;
    }

    // ---- the finger. One stroke is one step to undo.

    bool IsHeldBack => EventListener.IsHeldBack(Node);

    void IPress.OnPress(PointerEvent it)
    {
        _last = null; // the window may have closed in the middle of a stroke
        PaintPosition(it);
    }

    void IBeginDrag.OnBeginDrag(PointerEvent it) => PaintPosition(it);

    void IDrag.OnDrag(PointerEvent it) => PaintPosition(it);

    void IEndDrag.OnEndDrag(PointerEvent it)
    {
        PaintPosition(it);
        _last = null;
    }

    void IRelease.OnRelease(PointerEvent it)
    {
        if (canvas is null) return;
        PaintPosition(it);
        if (EventListener.CheckIsStory())
        {
            if (IsHeldBack) return;
            var story = StoryDataManager.Instance;
            story.is_button_dragging_trigger = false;
            story.current_button_name = "";
            story.CheckEndTrigger(false);
        }
        Record();
        _last = null;
    }

    void PaintPosition(PointerEvent it)
    {
        if (canvas is null || IsHeldBack || GUIManager.Instance.m_ui_camera is not { } camera) return;
        var corners = canvas.Node.Rect.WorldCorners;
        Vector2 low = corners[0].xy(), size = corners[2].xy() - low, to = it.Position;
        if (_last is not { } from) Stamp(to);
        else
            for (int i = 1; i <= SPLIT; i++) Stamp(Vector2.Lerp(from, to, i / (float)SPLIT));
        Sweep(to);
        _last = to;
        Refresh();

        void Stamp(Vector2 at)
        {
            var part = Vector2.Clamp((camera.ToGround(at).xy() - low) / size, default, Vector2.One);
            Dab(Math.Min((int)(part.X * Wide), Wide - 1), Math.Min((int)(part.Y * High), High - 1));
        }
    }

    Vector2 _heardAt;

    /// <summary>Plays the sound of the brush, again and again during a long stroke.</summary>
    void Sweep(Vector2 to)
    {
        const float FAR = 0.08f; // of the screen's width
        if (_last is not null && Vector2.Distance(_heardAt, to) < FAR * Screen.Width) return;
        _heardAt = to;
        SoundManager.Instance.PlayEffect("brush");
    }

    /// <summary>Paints a round dab. Rows beyond the upper or lower edge are painted onto it.</summary>
    void Dab(int x, int y)
    {
        int radius = (int)(paintRadius * imageDownScale), wide = Wide, high = High;
        byte[] color = BytesOf(curPaintColor);
        for (int dy = -radius; dy <= radius; dy++)
        {
            int reach = (int)MathF.Sqrt(radius * radius - dy * dy), row = Math.Clamp(y + dy, 0, high - 1) * wide;
            for (int at = Math.Max(x - reach, 0); at <= Math.Min(x + reach, wide - 1); at++) color.CopyTo(_colors, (row + at) * 4);
        }
    }
}
