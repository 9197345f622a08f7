namespace Town;

/// <summary>Says how many frames a second there are, measured anew each second.</summary>
public sealed class GraphicStates : Component
{
    const float SIZE = 50;

    static readonly Vector2 Place = new(10);

    int nFrameCounter;
    float timeElapsed;

    public float currentFPS { get; private set; }

    protected override void Update()
    {
        nFrameCounter++;
        timeElapsed += Clock.Delta;
        if (timeElapsed > 0) currentFPS = nFrameCounter / timeElapsed;
        if (timeElapsed > 1) (nFrameCounter, timeElapsed) = (0, 0);
    }

    protected override void LateUpdate() => ScreenLabel.Show(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"FPS: {currentFPS:F1}"), Place, SIZE, Color.White);
}
