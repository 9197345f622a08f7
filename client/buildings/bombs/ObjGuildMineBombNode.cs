namespace Town;

/// <summary>The fuse in the model of the guild mine's bomb.</summary>
public sealed class ObjGuildMineBombNode : Component
{
    const float FLICKER = 0.12f;

    public Node obj_fire;

    protected override void OnEnabled() => SetFire(false);

    public void SetFire(bool show)
    {
        Tweens.Kill(obj_fire);
        obj_fire.LocalScale = Vector3.One;
        obj_fire.SetActive(show);
        if (show) obj_fire.Scale(0.6f, FLICKER).SetLoops(-1, LoopKind.BackAndForth);
    }
}
