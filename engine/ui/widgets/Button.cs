using System.Numerics;

namespace Town.Engine;

/// <summary>Answers a finger at once: it sinks a little and sounds. What a tap does is up to whoever listens.</summary>
public sealed class Button : Component, IPress, IRelease, IClick
{
    const float DownTime = 0.07f, UpTime = 0.12f;

    /// <summary>The game plays the sounds of all buttons, by name.</summary>
    public static Action<string> Sounds { get; set; } = static _ => { };

    public string Sound = "";

    /// <summary>Its scale while it is held.</summary>
    public float PressedScale = 1;

    /// <summary>Its scale without the finger, and as the finger has left it.</summary>
    Vector3 _rest, _sunk;
    float _depth = 1;
    bool _isDown;

    public event Action? Clicked;

    public bool IsHeard => Clicked is not null;

    void IPress.OnPress(PointerEvent it)
    {
        if (Sound != "") Sounds(Sound);
        Sink(true);
    }

    void IRelease.OnRelease(PointerEvent it) => Sink(false);

    void IClick.OnClick(PointerEvent it) => Clicked?.Invoke();

    protected override void OnDisabled()
    {
        Sink(false);
        Tweens.Kill(this, complete: true);
    }

    void Sink(bool down)
    {
        if (_isDown == down) return;
        _isDown = down;
        if (PressedScale == 1) return;
        Tweens.Kill(this);
        Tweens.Value(this, down ? DownTime : UpTime, () => _depth, Press, down ? PressedScale : 1);
    }

    /// <summary>It may still be growing, or breathe: then it sinks from wherever that has brought it.</summary>
    void Press(float depth)
    {
        if (Node.LocalScale != _sunk) _rest = Node.LocalScale;
        _depth = depth;
        Node.LocalScale = _sunk = _rest * depth;
    }
}
