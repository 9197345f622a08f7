namespace Town;

/// <summary>Shows the frames per second. The count starts over each second.</summary>
public sealed class GraphicStates : Component
{
    const float SIZE = 50;

    /// <summary>Below the testers' panel, where no button is.</summary>
    static Vector2 Place => new(Screen.Width * 0.2f, Screen.Height * 0.15f);

    int nFrameCounter;
    float timeElapsed;

    public float currentFPS { get; private set; }

    protected override void Update()
    {
        nFrameCounter++;
        timeElapsed += Clock.Delta;
        if (timeElapsed > 0) currentFPS = nFrameCounter / timeElapsed;
        if (timeElapsed > 1)
        {
            nFrameCounter = 0;
            timeElapsed = 0;
        }
    }

    protected override void LateUpdate() =>
        ScreenLabel.Show(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"FPS: {currentFPS:F1}"),
            Place, SIZE, Color.White);
}
