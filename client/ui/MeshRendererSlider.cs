namespace Town;

/// <summary>A progress bar that is filled with a wave.</summary>
public sealed class MeshRendererSlider : Component
{
    public void InitProgress() { }

    public void ChangeProgress(float schedule, bool isTween) { }
}
