using System.Collections;

namespace Town;

/// <summary>Turns its node about the upright axis, 100 degrees a second.</summary>
[ForScripts]
public sealed class Rotate : Component
{
    const float SPEED = 100;

    Vector3 _angles;

    protected override void OnStarted() => _angles = Node.LocalAngles;

    protected override void Update()
    {
        _angles.Y += Clock.Delta * SPEED;
        Node.LocalAngles = _angles;
    }
}

/// <summary>Cuts a picture out of what its camera sees.</summary>
[ForScripts]
public sealed class CaptureScreen : Component
{
    /// <summary>The component that was started last.</summary>
    public static CaptureScreen? current;

    bool grab;
    (int X, int Y, int Width, int Height) capture_area_;
    int texture_width_, texture_height_;
    Action<Texture>? call_back_;

    /// <summary>Calls back once, after the next frame has been drawn. The area is given in pixels from the lower left.</summary>
    public void Capture((int X, int Y, int Width, int Height) capture_area, int width, int height, Action<Texture>? call_back)
    {
        capture_area_ = capture_area;
        texture_width_ = width;
        texture_height_ = height;
        call_back_ = call_back;
        if (grab) return;
        grab = true;
        StartRoutine(Grab());
    }

    protected override void OnStarted() => current = this;

    protected override void OnDisabled() => grab = false;

    IEnumerator Grab()
    {
        yield return Wait.EndOfFrame;
        grab = false;
        using var frame = new Capture();
        if (Get<Camera>() is { } camera) frame.Draw(camera);
        call_back_?.Invoke(frame.Read(capture_area_.X, capture_area_.Y, Math.Min(capture_area_.Width, texture_width_),
            Math.Min(capture_area_.Height, texture_height_)));
    }
}

/// <summary>Reports when another shape enters the one of its node.</summary>
[ForScripts]
public sealed class Collider2DListener : Component
{
    public Action<Shape>? onTriggerEnter2D;

    List<Shape> _inside = [];

    protected override void FixedUpdate()
    {
        if (Get<Shape>() is not { } own) return;
        var before = _inside;
        _inside = Shapes.Near(own);
        foreach (var other in _inside.Except(before)) onTriggerEnter2D?.Invoke(other);
    }
}
