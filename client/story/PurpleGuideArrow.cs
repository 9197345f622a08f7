namespace Town;

/// <summary>An arrow that hops over something on the map for a moment, to show where it is. Its parent node follows the target.</summary>
public sealed class PurpleGuideArrow : Component
{
    const float HOP = 0.4f, HIGH = 36;
    const int HOPS = 8;

    BaseGameObject? follow_obj;
    Vector3 follow_world_pos;

    public void Show(BaseGameObject obj) => Begin(obj, default);

    public void Show(Vector3 worldPos) => Begin(null, worldPos);

    void Begin(BaseGameObject? obj, Vector3 worldPos)
    {
        follow_obj = obj;
        follow_world_pos = worldPos;
        Follow();
        Tweens.Kill(Node);
        Node.LocalPosition = default;
        Node.LocalMoveY(HIGH, HOP).SetEase(Ease.OutQuad).SetLoops(HOPS, LoopKind.BackAndForth).OnComplete(OnPlayEnd);
    }

    void OnPlayEnd() => ObjectPoolManager.Instance.ReturnObject("purple_guide", "purple_guide", Node.Parent!, is_ui: true);

    protected override void LateUpdate() => Follow();

    /// <summary>Follows the target, or stays where it is once that has gone.</summary>
    void Follow()
    {
        if (follow_obj is null) Node.Parent!.LocalPosition = GUIManager.Instance.World2UIPostion(follow_world_pos);
        else if (follow_obj.Exists())
            Node.Parent!.LocalPosition = follow_obj.GetUIPosition(adjust: false, is_base: true, adjust_pixel: 300, is_arrow: false);
    }
}
