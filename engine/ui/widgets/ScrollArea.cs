using System.Numerics;

namespace Town.Engine;

/// <summary>A scroll view: its content is larger than its viewport, follows the finger, glides on and gives a little at its ends.
/// Its own rectangle is the viewport.</summary>
public class ScrollArea : Component, IMayDrag, IBeginDrag, IDrag, IEndDrag, IWheel
{
    [field: Authored] public Node? Content { get; set; }

    public bool Horizontal, Vertical = true;

    /// <summary>Seconds it takes to come back from beyond its ends.</summary>
    public float Elasticity = 0.1f;

    /// <summary>What is left of the speed after a second of gliding.</summary>
    public float Deceleration = 0.135f;

    /// <summary>How easily it follows the finger beyond its ends.</summary>
    public float RubberScale = 0.55f;

    /// <summary>Units that it glides for a notch of the wheel.</summary>
    public float WheelStep = 160;

    /// <summary>Where there is more to scroll to, the edge of its mask fades over this many units.</summary>
    public float Fade;

    Vector2 _velocity, _grabbed, _grabbedAt, _heldAt, _before;
    (Vector2, Vector2, Vector2) _shown;

    /// <summary>Content units per second.</summary>
    public Vector2 Velocity { get => _velocity; set => _velocity = value; }

    public bool IsDragging { get; private set; }

    /// <summary>Whether its window or page has been left: a list that is filled again then starts at its first row.
    /// Set this to false if it was only hidden for a moment.</summary>
    public bool WasLeft { get; set; }

    /// <summary>The content has moved, perhaps by code or because a size changed. With the new position, 0 to 1 from the start.</summary>
    public event Action<Vector2>? Moved;

    public void ForgetListeners() => Moved = null;

    public virtual void StopMovement() => _velocity = Vector2.Zero;

    /// <summary>How far it is scrolled: 0 is the start (left, top), 1 the end.</summary>
    public virtual Vector2 Position
    {
        get
        {
            var (before, hidden) = Hidden();
            return new(hidden.X > 0 ? before.X / hidden.X : 0, hidden.Y > 0 ? before.Y / hidden.Y : 0);
        }
        set
        {
            var (before, hidden) = Hidden();
            var by = value * Vector2.Max(hidden, Vector2.Zero) - before;
            if (Content is { } content) content.Rect.AnchoredPosition += new Vector2(-by.X, by.Y);
        }
    }

    /// <summary>Whether there is more than fits into the window, by some pixels at least.</summary>
    bool IDrag.IsMovable => Hidden().All is var hidden && ((Horizontal && hidden.X > 5) || (Vertical && hidden.Y > 5));

    void IMayDrag.OnMayDrag(PointerEvent it) => StopMovement();

    void IBeginDrag.OnBeginDrag(PointerEvent it)
    {
        if (Content is null) return;
        IsDragging = true;
        _heldAt = Canvas.ToLocal(Node, it.Position);
        HoldAgain();
        OnGrabbed();
    }

    void IDrag.OnDrag(PointerEvent it)
    {
        if (!IsDragging || Content is null) return;
        _heldAt = Canvas.ToLocal(Node, it.Position);
        var at = _grabbed + (_heldAt - _grabbedAt) * Directions;
        var over = Overshoot(at - Content.Rect.AnchoredPosition);
        Content.Rect.AnchoredPosition = at + over - new Vector2(Rubber(over.X, Node.Rect.Width), Rubber(over.Y, Node.Rect.Height));
    }

    void IEndDrag.OnEndDrag(PointerEvent it)
    {
        if (!IsDragging) return;
        IsDragging = false;
        OnLetGo();
    }

    void IWheel.OnWheel(PointerEvent it, float notches)
    {
        // A notch adds the speed that makes it glide one step further.
        float speed = -notches * WheelStep * -MathF.Log(Deceleration);
        _velocity += Vertical ? new Vector2(0, speed) : new(-speed, 0);
    }

    protected virtual void OnGrabbed() { }

    protected virtual void OnLetGo() { }

    /// <summary>Lets a drag go on from the new place after code has moved the content under the finger.</summary>
    protected void ShiftGrip(Vector2 by) => (_grabbed, _before) = (_grabbed + by, _before + by);

    /// <summary>Lets a drag go on from where the content is now, after it was filled anew.</summary>
    protected void HoldAgain()
    {
        _grabbed = _before = Content!.Rect.AnchoredPosition;
        _grabbedAt = _heldAt;
    }

    protected override void OnDisabled()
    {
        IsDragging = false;
        _velocity = Vector2.Zero;
        WasLeft |= !Node.Active;
    }

    protected override void LateUpdate()
    {
        if (!Content.Exists()) return;
        var rect = Content.Rect;
        if (IsDragging)
            _velocity = Vector2.Lerp(_velocity, (rect.AnchoredPosition - _before) / MathF.Max(Clock.Delta, 1e-4f),
                MathF.Min(1, Clock.Delta * 10));
        else
        {
            var over = Overshoot(Vector2.Zero);
            var at = rect.AnchoredPosition;
            at.X = Glide(at.X, over.X, ref _velocity.X);
            at.Y = Glide(at.Y, over.Y, ref _velocity.Y);
            rect.AnchoredPosition = at;
        }
        _before = rect.AnchoredPosition;
        Report();
    }

    /// <summary>Tells its listeners, and fades the edges behind which something is hidden.</summary>
    protected void Report()
    {
        var now = (Content!.Rect.AnchoredPosition, Content.Rect.Size, Node.Rect.Size);
        if (now == _shown) return;
        _shown = now;
        if (Fade > 0 && Node.Get<Mask>() is { } mask)
        {
            var (before, hidden) = Hidden();
            var after = hidden - before;
            mask.Soft = new(Horizontal ? Soft(before.X) : 0, Vertical ? Soft(after.Y) : 0, Horizontal ? Soft(after.X) : 0,
                Vertical ? Soft(before.Y) : 0);
        }
        Moved?.Invoke(Position);

        float Soft(float hidden) => Math.Clamp(hidden, 0, Fade);
    }

    /// <summary>How much content lies before the window's start, and how much before and behind it together.</summary>
    protected virtual (Vector2 Before, Vector2 All) Hidden()
    {
        if (!Content.Exists()) return default;
        var ((min, max), (low, high)) = (Node.Rect.Area, ContentArea(Vector2.Zero));
        return (new(min.X - low.X, high.Y - max.Y), high - low - (max - min));
    }

    /// <summary>How far the content would be beyond an end if it moved, as the way back. A small one keeps to the start.</summary>
    protected virtual Vector2 Overshoot(Vector2 moved)
    {
        var ((min, max), (low, high)) = (Node.Rect.Area, ContentArea(moved));
        var content = high - low;
        var window = max - min;
        float x = low.X > min.X || content.X <= window.X ? min.X - low.X : MathF.Max(0, max.X - high.X),
            y = high.Y < max.Y || content.Y <= window.Y ? max.Y - high.Y : MathF.Min(0, min.Y - low.Y);
        return new(Horizontal ? x : 0, Vertical ? y : 0);
    }

    protected (Vector2 Low, Vector2 High) ContentArea(Vector2 moved)
    {
        var (min, max) = Content!.Rect.Area;
        var at = new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y) + moved;
        return (at + min, at + max);
    }

    protected Vector2 Directions => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    float Glide(float at, float over, ref float velocity)
    {
        const float ROUNDING = 0.01f;
        if (MathF.Abs(over) < ROUNDING) over = 0; // or it would tremble at its end for ever
        float end = at + over;
        if (over != 0) at = Spring.Damp(at, end, ref velocity, Elasticity, Clock.Delta);
        else
        {
            velocity *= MathF.Pow(Deceleration, Clock.Delta);
            at += velocity * Clock.Delta;
        }
        if (MathF.Abs(velocity) < 1) velocity = 0;
        return velocity == 0 && over != 0 && MathF.Abs(over) < 0.5f ? end : at;
    }

    float Rubber(float over, float length) =>
        length <= 0 ? 0 : MathF.Sign(over) * (1 - 1 / (MathF.Abs(over) * RubberScale / length + 1)) * length;
}
