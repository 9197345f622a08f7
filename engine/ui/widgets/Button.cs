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

    Vector3 _rest;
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
        if (_isDown == down || down && Tweens.IsTweening(Node)) return; // what still grows would stay as small as it is now
        _isDown = down;
        if (PressedScale == 1) return;
        if (down && !Tweens.IsTweening(this)) _rest = Node.LocalScale;
        Tweens.Kill(this);
        Tweens.Value(this, down ? DownTime : UpTime, () => Node.LocalScale, scale => Node.LocalScale = scale,
            down ? _rest * PressedScale : _rest);
    }
}
