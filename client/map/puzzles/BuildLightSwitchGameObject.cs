/*
 * A tap fades the map's light mask to the building's own darkness or back to 1, and hides or shows
 * the main menu along with it if the row asks for that.
 */
using System.Collections;

namespace Town;

/// <summary>Darkens the map and lights it again.</summary>
[ForBuildings(BuildType.LightSwitch)]
public class BuildLightSwitchGameObject : BuildGameObject
{
    public float duration = 0.5f;
    bool _offLight;

    public override bool AnswersVisitors => true;

    public override void OnClick()
    {
        if (LightMask.instance is not { } mask || moduleTpl.GetMapBuildingParamTpl(GetConfigID()) is not { } row) return;
        // Only a fully lit map can be darkened: a tap at 0.6, even while it is brightening, leads
        // back to 1.
        _offLight = mask.bgBrightness >= 1 && !_offLight;
        StopRoutine(nameof(ChangeBrightness));
        StartRoutine(ChangeBrightness(_offLight ? row.dark : 1));
        if (row.hideMenu != 1) return;
        if (_offLight) GUIManager.Instance.HideLayout(GUIManager.Instance.MainMenuType);
        else GUIManager.Instance.ShowLayout(GUIManager.Instance.MainMenuType);
    }

    /// <summary>Changes the brightness in even steps, however fast the machine is, and exactly to the end.</summary>
    public IEnumerator ChangeBrightness(float targetBrightness)
    {
        if (LightMask.instance is not { } mask) yield break;
        // Frames of 0.02 s give 25 steps for 0.5 s; the lower bound prevents a division by zero.
        int steps = (int)MathF.Ceiling(duration / MathF.Max(Clock.Delta, 0.001f));
        float step = (targetBrightness - mask.bgBrightness) / steps;
        for (int i = 1; i < steps; i++)
        {
            mask.SetBgBrightness(mask.bgBrightness + step);
            yield return null;
        }
        // Rounding in the sum could end just below 1, and the next tap would then light instead of
        // darken.
        mask.SetBgBrightness(targetBrightness);
    }
}
