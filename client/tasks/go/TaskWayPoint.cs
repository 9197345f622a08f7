namespace Town;

/// <summary>One mark on the way: it fades in over its place on the map, stays for a moment and goes.
/// Its parent node follows that place.</summary>
public sealed class TaskWayPoint : Component
{
    internal const string NAME = "task_way_point";
    const float COME = 0.3f, STAY = 2.15f, LEAVE = 1.85f;

    AlphaGroup? canvasGroup;
    Vector3 follow_pos;

    public void Show(Vector3 pos)
    {
        follow_pos = pos;
        Follow();
        Fade(from: 0, to: 1, COME);
        // A routine would never end if the labels of the map were hidden meanwhile.
        TimerManager.Instance.DelayCallFunc(_ => { if (this.Exists()) OnPlayEnd(); }, STAY);
    }

    void OnPlayEnd() =>
        Fade(from: 1, to: 0, LEAVE).OnComplete(() => ObjectPoolManager.Instance.ReturnObject(NAME, NAME, Node.Parent!, is_ui: true));

    Tween Fade(float from, float to, float seconds)
    {
        canvasGroup ??= Node.GetOrAdd<AlphaGroup>();
        Tweens.Kill(canvasGroup);
        canvasGroup.Alpha = from;
        return canvasGroup.Fade(to, seconds);
    }

    protected override void LateUpdate() => Follow();

    void Follow()
    {
        if (follow_pos != default) Node.Parent!.LocalPosition = GUIManager.Instance.World2UIPostion(follow_pos);
    }
}
