namespace Town;

/// <summary>A button that gives a little when it is touched.</summary>
public sealed class ButtonEffect : Component, IPress
{
    bool _active = true;

    public void SetActive(bool active) => _active = active;

    protected override void OnCreated()
    {
        if (Get<Button>() is { } button) button.PressedScale = 1; // one motion is enough
    }

    void IPress.OnPress(PointerEvent it)
    {
        if (!_active) return;
        Tweens.Kill(Node, complete: true);
        Node.LocalScale = Vector3.One;
        Node.PunchScale(new(0.1f), 0.2f, vibrato: 1, elasticity: 0);
    }
}

/// <summary>A button that looks solid. When pressed it jolts, and others with it;
/// while it is switched off it rests in another pose.</summary>
public abstract class Button3DEffect : Component, IPress
{
    public float animTime = 0.3f;

    /// <summary>Its sound; none when empty.</summary>
    public string sfx = "";

    /// <summary>They jolt with it, without a sound of their own.</summary>
    public Button3DEffect[]? syncObjs;

    /// <summary>Called at every press, even while it is switched off.</summary>
    public Action? customFunc;

    bool _active = true;

    void IPress.OnPress(PointerEvent it)
    {
        if (_active) OnUse(true);
        customFunc?.Invoke();
    }

    /// <summary>Switches it on or off. It answers again only when it is back in its pose.</summary>
    public void SetActive(bool active)
    {
        Tweens.Kill(Node, complete: true);
        var move = Move(active, animTime * 1.5f);
        if (active) move.OnComplete(() => _active = true);
        else _active = false;
    }

    void OnUse(bool isSync)
    {
        if (isSync)
        {
            if (sfx != "") SoundManager.Instance.PlayEffect(sfx);
            foreach (var other in syncObjs ?? []) other.OnUse(false);
        }
        Tweens.Kill(Node, complete: true);
        Punch();
    }

    protected abstract void Punch();

    protected abstract Tween Move(bool active, float time);
}

public sealed class ButtonPositionEffect : Button3DEffect
{
    public Vector3 punchPosition;

    /// <summary>Where it stands while it is switched on, and off. Null: as in its template, and pushed in.</summary>
    public Vector3? orginalPosition, disabledPosition;

    protected override void Punch() => Node.PunchPosition(punchPosition, animTime, vibrato: 0);

    protected override Tween Move(bool active, float time)
    {
        var home = orginalPosition ??= Node.Rect.AnchoredPosition3D;
        return Node.AnchorMove((active ? home : disabledPosition ?? home + punchPosition).xy(), time);
    }
}

public sealed class ButtonRotationEffect : Button3DEffect
{
    public Vector3 punchRotation;

    /// <summary>How it is turned while it is switched on, and off. Null: as in its template, and turned further.</summary>
    public Vector3? orginalRotation, disabledRotation;

    protected override void Punch() => Node.PunchRotation(punchRotation, animTime, vibrato: 0);

    protected override Tween Move(bool active, float time)
    {
        var home = orginalRotation ??= Node.LocalAngles;
        return Node.LocalRotate(active ? home : disabledRotation ?? home + punchRotation, time);
    }
}

/// <summary>Plays a clip that begins whenever its node appears. An event at the end of the clip calls <see cref="EndCallback"/>.</summary>
public sealed class AnimationHelper : Component
{
    Action? m_end_callback;

    public void Play(Action? callback = null)
    {
        m_end_callback = callback;
        Node.SetActive(false);
        Node.SetActive(true);
        GUIManager.Instance.SetReceiveEvent(false);
    }

    public void EndCallback()
    {
        GUIManager.Instance.SetReceiveEvent(true);
        m_end_callback?.Invoke();
    }

    public void Stop()
    {
        if (this.Exists()) Node.SetActive(false);
    }
}
