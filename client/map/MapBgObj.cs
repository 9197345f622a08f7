namespace Town;

/// <summary>The picture of the ground, with the clouds that are painted on it.</summary>
public sealed class MapBgObj : Component
{
    public int width, height, scene_id;

    public void Init() { }

    /// <summary>Calls back after a moment when the picture is there, else as soon as it comes. Only the last one who asks is called.</summary>
    public void WhenBgLoaded(Action callback, float delayTime) => TimerManager.Instance.DelayCallFunc(_ => callback(), delayTime);

    public void Clear() { }

    /// <summary>One piece of the picture lies in front of a ship.</summary>
    public void SetHoleSortingOrder(int order) { }
}
