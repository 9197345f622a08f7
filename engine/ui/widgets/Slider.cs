using System.Numerics;

namespace Town.Engine;

/// <summary>A bar filled up to its value. Reports only real changes, but also those made by code.</summary>
public sealed class Slider : Component, IPress, IBeginDrag, IDrag
{
    [Authored] float _value;
    Vector2 _shownIn;

    public float Min, Max = 1;

    /// <summary>Whether it takes whole numbers only.</summary>
    public bool IsWhole;

    /// <summary>Whether the player may set it.</summary>
    public bool Interactive;

    /// <summary>Stretches from the start of its parent; round pieces never get narrower than they are high.</summary>
    [field: Authored] public Node? Fill { get; set { field = value; Show(); } }

    /// <summary>Pictures that its fill may change to.</summary>
    public Sprite?[] Fills = [];

    /// <summary>Stands where the value is.</summary>
    [field: Authored] public Node? Knob { get; set { field = value; Show(); } }

    public event Action<float>? Changed;

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(IsWhole ? MathF.Round(value) : value, Min, MathF.Max(Min, Max));
            if (_value == value) return;
            _value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    Vector2 Room => Fill is { Parent: { HasRect: true } parent } ? parent.Rect.Size : default;

    float Share => Max > Min ? (_value - Min) / (Max - Min) : 0;

    protected override void OnEnabled() => Show();

    protected override void LateUpdate()
    {
        if (_shownIn != Room) Show();
    }

    /// <summary>Brings its parts in line with the value.</summary>
    public void Show()
    {
        if (Fill.Exists())
        {
            var room = _shownIn = Room;
            float least = room.X > 0 ? (room.Y + Fill.Rect.SizeDelta.Y) / room.X : 0;
            Fill.Rect.AnchorMax = Fill.Rect.AnchorMax with { X = Share > 0 ? Math.Clamp(Share, MathF.Min(1, least), 1) : 0 };
            if (Fill.Get<Image>() is { } image) image.Enabled = Share > 0;
        }
        if (Knob.Exists()) Knob.Rect.AnchorMin = Knob.Rect.AnchorMax = new(Share, 0.5f);
    }

    void IPress.OnPress(PointerEvent it) => Follow(it);

    void IBeginDrag.OnBeginDrag(PointerEvent it) => Follow(it);

    void IDrag.OnDrag(PointerEvent it) => Follow(it);

    void Follow(PointerEvent it)
    {
        if (!Interactive) return;
        var (min, max) = Node.Rect.Area;
        Value = Min + (Max - Min) * (Canvas.ToLocal(Node, it.Position).X - min.X) / MathF.Max(1, max.X - min.X);
    }
}
