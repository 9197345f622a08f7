using System.Collections;

namespace Town;

/// <summary>A curtain of fog in front of the whole screen.</summary>
public sealed class SmokeMask : Component
{
    const string EFFECT = "curtain";

    public static SmokeMask? instance { get => field.OrNull(); private set; }

    /// <summary>Seconds until it is closed, until it is open again, and after that until the last of it is gone.</summary>
    public float delayForShow = 3, delayForHide = 3, delayForEnd = 3;

    List<Particles> _particles = [];

    /// <summary>Whether it is closed, also while the puffs are still being loaded.</summary>
    bool _isClosed;

    /// <summary>Whether the labels of the map have to stay hidden until it has opened, as they would hang in front of it.</summary>
    public static bool HidesLabels => instance is { _isThick: true };

    bool _isThick;

    protected override void OnCreated() => instance = this;

    public IEnumerator Show()
    {
        Close();
        yield return Wait.Seconds(delayForShow);
    }

    public void Close()
    {
        StopAllRoutines();
        _isClosed = _isThick = true;
        GUIManager.Instance.HUDController?.Node.SetActive(false);
        if (_particles.Count == 0) AssetBundleManager.LoadAsset(EFFECT, EFFECT, Hang);
        else Emit();
    }

    void Hang(Template? curtain)
    {
        if (!this.Exists() || _particles.Count > 0) return;
        _particles = curtain?.Make(Node).All<Particles>(inactiveToo: true) ?? [];
        if (_isClosed) Emit();
        else foreach (var puffs in _particles) puffs.Node.SetActive(false);
    }

    void Emit()
    {
        foreach (var puffs in _particles)
        {
            puffs.Emits = true;
            puffs.Node.SetActive(true);
        }
    }

    /// <summary>Opens it if it is closed, without waiting until it is open.</summary>
    public void Open()
    {
        if (!_isClosed) return;
        StartRoutine(Hide());
        ShowLabels();
    }

    /// <summary>Shows the labels of the map again, also while the last puffs are still there.</summary>
    public void ShowLabels()
    {
        _isThick = false;
        StoryMask.ShowLabels();
    }

    /// <summary>Opens it and waits until it is open. No new puffs come, and those that are there drift apart.</summary>
    public IEnumerator Hide()
    {
        StopAllRoutines();
        _isClosed = false;
        foreach (var puffs in _particles) puffs.Emits = false;
        StartRoutine(_Deactive());
        yield return Wait.Seconds(delayForHide);
    }

    IEnumerator _Deactive()
    {
        yield return Wait.Seconds(delayForHide);
        ShowLabels();
        yield return Wait.Seconds(delayForEnd);
        foreach (var puffs in _particles) puffs.Node.SetActive(false);
    }
}
