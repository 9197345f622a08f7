namespace Town;

/// <summary>The light that is shown when the way out of a rift was built in time, before the prizes for that.</summary>
public sealed class RiftRewardView : LayoutBase
{
    const float GROWS = 0.35f, RISES = 40;

    /// <summary>Seconds from the light to the prizes, and how long the light stays.</summary>
    public float rewardDelayTime = 1.3f, playTime = 1.2f;

    public Node rewardAnim;

    float _playTime;

    /// <summary>Opens the window. Null if it can't open.</summary>
    public static async Task<RiftRewardView?> Show() => await moduleView.ShowLayout(LayoutType.RiftRewardView) as RiftRewardView;

    public override void OnShow()
    {
        _playTime = 0;
        Tweens.Kill(rewardAnim);
        rewardAnim.LocalScale = new(0.2f);
        rewardAnim.LocalPosition = new(0, -RISES, 0);
        rewardAnim.Scale(1, GROWS).SetEase(Ease.OutBack);
        rewardAnim.LocalMove(Vector3.Zero, GROWS).SetEase(Ease.OutCubic);
        SoundManager.Instance.PlayEffect("claim_item");
    }

    protected override void Update()
    {
        if ((_playTime += Clock.Delta) > playTime) Hide();
    }
}
