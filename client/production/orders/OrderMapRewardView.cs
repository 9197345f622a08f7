namespace Town;

/// <summary>A moment of joy between the pay for an order of another map and its present.</summary>
public sealed class OrderMapRewardView : LayoutBase
{
    /// <summary>Seconds after which the present is shown, and after which this is over.</summary>
    public float rewardDelayTime = 1, animTime = 1.6f;

    float _playTime;

    public override void OnShow() => _playTime = 0;

    protected override void Update()
    {
        _playTime += Clock.Delta;
        if (_playTime <= animTime) return;
        _playTime = 0;
        Hide();
    }
}
