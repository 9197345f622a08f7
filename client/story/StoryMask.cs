using System.Collections;

namespace Town;

/// <summary>Darkness over the whole screen, with or without a lit circle in it. There is only one;
/// it only draws and never takes a tap.</summary>
public sealed class StoryMask : Component
{
    const float _blackTimeLength = 1.5f, DUSK = 0.5f;
    const int OVER_WINDOWS = 9998, OVER_MENUS = 10;
    static readonly Vector2 Middle = new(0.5f);

    enum StoryMaskData { MaskOut, MaskIn }

    Material _material;
    StoryMaskData _curState;
    float _radius, _fadeTime, _alpha_end;
    Vector2 _center;

    /// <summary>The only mask; null before the windows have their canvas.</summary>
    public static StoryMask? instance { get => field.OrNull(); private set; }

    public static void Take(StoryMask? mask) => instance = mask;

    protected override void OnCreated()
    {
        var image = Node.Add<Image>();
        image.Hits = false;
        image.Material = _material = new(nameof(StoryMask)) { Name = nameof(StoryMask) };
    }

    /// <summary>Forgets the lit circle, so that a new one can be shown.</summary>
    protected override void OnDisabled() => _curState = StoryMaskData.MaskOut;

    // ---- for everybody

    /// <summary>Darkens all but a lit circle. Its middle and radius are shares of the screen, counted from below.</summary>
    public static void FadeIn(float radius, float center_x, float center_y, float duration, bool over_ui)
    {
        if (instance is not { } mask) return;
        mask.Show(over_ui ? OVER_MENUS : 0);
        mask.PlayFadeIn(radius, new(center_x, center_y), duration);
        GUIManager.Instance.HUDController?.Node.SetActive(false);
    }

    public static void FadeOut(float duration)
    {
        if (instance is not { } mask) return;
        mask.Show(0);
        mask.PlayFadeOut(duration);
        ShowLabels();
    }

    /// <summary>Turns the screen black for a moment, during which midAction can change something unseen.</summary>
    /// <param name="canOverride">If false while the mask is in use, the mask just goes, and midAction is never called.</param>
    /// <param name="forceMidTime">Seconds of full darkness; 0 for as long as each fade takes.</param>
    public static void Black(float speed, Action? midAction, bool canOverride = false, float forceMidTime = 0)
    {
        if (instance is not { } mask) midAction?.Invoke();
        else if (!canOverride && mask.Node.ActiveSelf)
        {
            Input.UnblockAll();
            mask.Node.SetActive(false);
        }
        else
        {
            mask.Show(OVER_WINDOWS);
            mask._curState = StoryMaskData.MaskOut;
            mask.Play(mask._PlayBlackAnimation(_blackTimeLength / speed, midAction, forceMidTime));
        }
    }

    public static void BlackIn(float duration) =>
        Run(OVER_WINDOWS, mask => mask._PlayMaskAnimation(0, 1, 1, 0, Middle, duration, setFalse: false));

    public static void BlackOut(float duration) =>
        Run(OVER_WINDOWS, mask => mask._PlayMaskAnimation(1, 0, 0, 1, Middle, duration, setFalse: true));

    /// <summary>Dims the screen behind a caption.</summary>
    public static void BlackWithText(float fadeTime, float alpha_end) => Run(OVER_MENUS, mask =>
    {
        mask._fadeTime = fadeTime;
        mask._alpha_end = alpha_end;
        mask._curState = StoryMaskData.MaskOut;
        return mask._PlayMaskAnimation(0, alpha_end, 1, 0, Middle, fadeTime, setFalse: false);
    });

    public static void EndBlackWithText()
    {
        if (instance is { Node.Active: true })
            Run(OVER_MENUS, static mask => mask._PlayMaskAnimation(mask._alpha_end, 0, 0, 1, Middle, mask._fadeTime, setFalse: true));
    }

    /// <summary>Takes the darkness away at once.</summary>
    public static void Close()
    {
        if (instance is not { Node.Active: true } mask) return;
        ShowLabels();
        mask.Node.SetActive(false);
    }

    public static void SetSortingOrder(int sortingOrder) => instance?.Get<Canvas>()?.Order = sortingOrder;

    static void Run(int order, Func<StoryMask, IEnumerator> play)
    {
        if (instance is not { } mask) return;
        mask.Show(order);
        mask.Play(play(mask));
    }

    /// <summary>Shows the labels of the map again, unless it is drawn plainly or lies behind the curtain of fog.</summary>
    public static void ShowLabels()
    {
        if (!SmokeMask.HidesLabels && (!MapManager.Instance.Exists() || !MapManager.Instance.IsSimpleShowModel()))
            GUIManager.Instance.HUDController?.Node.SetActive(true);
    }

    // ---- what it plays, one thing at a time

    void Show(int order)
    {
        SetSortingOrder(order);
        Node.SetActive(true);
    }

    void Play(IEnumerator animation)
    {
        StopAllRoutines();
        StartRoutine(animation);
    }

    /// <summary>Shows a lit circle, unless there is one already.</summary>
    void PlayFadeIn(float radius, Vector2 middle, float duration)
    {
        if (_curState == StoryMaskData.MaskIn) return;
        _curState = StoryMaskData.MaskIn;
        Play(_PlayMaskAnimation(0, DUSK, 1, radius, middle, duration, setFalse: false));
    }

    void PlayFadeOut(float duration)
    {
        _curState = StoryMaskData.MaskOut;
        Play(_PlayMaskAnimation(DUSK, 0, _radius, 1, _center, duration, setFalse: true));
    }

    IEnumerator _PlayBlackAnimation(float timeLength, Action? midAction, float forceMidTime)
    {
        float third = timeLength / 3;
        yield return _PlayMaskAnimation(0, 1, 1, 0, Middle, third, setFalse: false);
        midAction?.Invoke();
        yield return Wait.Seconds(forceMidTime != 0 ? forceMidTime : third);
        yield return _PlayMaskAnimation(1, 0, 0, 1, Middle, third, setFalse: true);
    }

    IEnumerator _PlayMaskAnimation(float alpha_start, float alpha_end, float radius_start, float radius_end, Vector2 center,
        float duration, bool setFalse)
    {
        _center = center;
        _material.SetVector("_Center", new(center, 0, 0));
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            Draw(float.Lerp(alpha_start, alpha_end, elapsed / duration), float.Lerp(radius_start, radius_end, elapsed / duration));
            yield return null;
        }
        Draw(alpha_end, radius_end);
        yield return null;
        if (!setFalse) yield break;
        ShowLabels();
        Node.SetActive(false);
    }

    void Draw(float alpha, float radius)
    {
        _radius = radius;
        _material.SetFloat("_Alpha", alpha);
        _material.SetFloat("_Radius", radius);
    }
}
