using System.Numerics;

namespace Town.Engine;

/// <summary>Reacts to a touch at once: it sinks a little and makes a sound. What a click does is up to its listeners.</summary>
public sealed class Button : Component, IPress, IRelease, IClick
{
    const float DownTime = 0.07f, UpTime = 0.12f;

    /// <summary>Plays the sound of a button by its name. The game sets it.</summary>
    public static Action<string> Sounds { get; set; } = static _ => { };

    public string Sound = "";

    /// <summary>Its scale while it is held.</summary>
    public float PressedScale = 1;

    /// <summary>Its scale when it is not pressed, and the scale that a press has given it last.</summary>
    Vector3 _rest, _sunk;
    float _depth = 1;
    bool _isDown;

    public event Action? Clicked;

    public bool HasListeners => Clicked is not null;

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

    /// <summary>Sinks to a share of its scale. Another animation may have changed that meanwhile: it then sinks from there.</summary>
    void Press(float depth)
    {
        if (Node.LocalScale != _sunk) _rest = Node.LocalScale;
        _depth = depth;
        Node.LocalScale = _sunk = _rest * depth;
    }
}
