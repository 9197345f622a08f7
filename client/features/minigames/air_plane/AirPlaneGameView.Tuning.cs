namespace Town;

// The numbers that the flight depends on. Testers can change them while they play.
public partial class AirPlaneGameView
{
    public Node tuning;
    public AirPlaneSlider sliderOil, sliderBow, sliderAir, sliderWing, sliderFloor, sliderPlane, sliderMass, sliderGravity;

    int _MAX_OIL = 75;
    float _MAX_FORCE = 5, _R_AIR = 0.002f, _R_WING = 0.01f, _R_FLOOR = 1, _R_ENGINE = 1, _Mass = 1, _G = 0.5f;

    void Tune()
    {
        tuning.SetActive(isDebugVersion);
        sliderOil.Listen("F0", value =>
        {
            _MAX_OIL = (int)((value - 0.5f) * 50 + 75);
            if (!_flying) _oil = _MAX_OIL;
            ShowGameInfo();
            return _MAX_OIL;
        });
        sliderBow.Listen("F2", value => _MAX_FORCE = (value - 0.5f) * 5 + 5);
        sliderPlane.Listen("F2", value => _R_ENGINE = value + 0.5f);
        sliderWing.Listen("F4", value => _R_WING = (value - 0.5f) * 0.02f + 0.01f);
        sliderAir.Listen("F5", value => _R_AIR = (value - 0.5f) * 0.002f + 0.001f);
        sliderFloor.Listen("F2", value => _R_FLOOR = value + 0.5f);
        sliderMass.Listen("F2", value => _Mass = value + 0.5f);
        sliderGravity.Listen("F3", value => _G = (value - 0.5f) * 0.5f + 0.5f);
    }
}

/// <summary>A slider for one of these numbers, with its current value.</summary>
public sealed class AirPlaneSlider : Component
{
    public Slider bar;
    public Text value;

    /// <param name="set">Turns the slider's position, 0 to 1, into the number, and takes it over.</param>
    public void Listen(string format, Func<float, float> set)
    {
        bar.Interactive = true;
        bar.Value = 0.5f;
        bar.Changed += share => value.Value = set(share).ToString(format, System.Globalization.CultureInfo.InvariantCulture);
    }
}
