using System.Collections;

namespace Town;

// The bar beside the building: a part for each stage, all of them different in height.
public partial class UnionBuildView
{
    const int FILLS = 120, DRAINS = 12; // frames

    /// <summary>Cuts the full bar to what is reached.</summary>
    public Node maskProg, imageProg;

    /// <summary>A frame around each part of the bar.</summary>
    public Node[] imageBorders;
    public UnionBuildProgEffect progEffect;

    /// <summary>The height of each part of the bar.</summary>
    public float[] progHeights = [110, 100, 94, 80, 82];

    Vector3 _flyTarget;

    /// <param name="Low">Where the part that is filling up begins, as a share of the whole bar.</param>
    /// <param name="High">How far that part is filled, as a share of the whole bar.</param>
    public readonly record struct Reach(float Low, float High, int Stage);

    Reach _GetProgShowData(string buildId, int total)
    {
        if (moduleUnionBuild.GetUnionBuildStageTpl(buildId, 1) is null) return default;
        var stages = moduleTpl.GetUnionBuildStageTpls(buildId)!;
        return ReachOf(stages, total, progHeights, imageProg.Rect.Height);
    }

    public static Reach ReachOf(TplUnionBuildStage[] stages, int total, float[] heights, float whole)
    {
        if (UnionBuilding.StageAt(stages, total) is not { stage: > 0 } current) return default;
        float part = stages.ElementAtOrDefault(current.stage) is { } next
            ? Math.Clamp((total - current.score) / (float)Math.Max(1, next.score - current.score), 0, 1)
            : 0;
        float low = heights.Take(current.stage - 1).Sum(), high = low + part * heights.ElementAtOrDefault(current.stage - 1);
        return new(low / whole, high / whole, current.stage);
    }

    void _UpdateProgShow(Reach reach)
    {
        for (int i = 0; i < imageBorders.Length; i++)
        {
            bool isCurrent = i + 1 == reach.Stage && i + 1 < moduleUnionBuild.GetMaxStage(_buildId);
            imageBorders[i].SetActive(isCurrent);
            if (isCurrent) _flyTarget = imageBorders[i].Position;
        }
        maskProg.Rect.AnchorMax = maskProg.Rect.AnchorMax with { Y = reach.High };
    }

    public Vector3 GetFlyTarget() => _flyTarget;

    void _RefreshProgress(bool first)
    {
        int total = moduleUnionBuild.GetUnionBuildTotalScore(_buildId);
        if (first && moduleUnionBuild.lastShowTotalScore < total)
        {
            _progRoutine ??= StartRoutine(Fill());
            return;
        }
        _UpdateProgShow(_GetProgShowData(_buildId, total));
        if (progEffect.IsPlaying()) PlayProgEffect(1);
        moduleUnionBuild.lastShowTotalScore = total;
    }

    /// <summary>Fills the bar from where the player saw it last.</summary>
    IEnumerator Fill()
    {
        int Total() => moduleUnionBuild.GetUnionBuildTotalScore(_buildId);

        var old = _GetProgShowData(_buildId, moduleUnionBuild.lastShowTotalScore);
        float step = (Total() - moduleUnionBuild.lastShowTotalScore) / (float)FILLS;
        for (float shown = moduleUnionBuild.lastShowTotalScore; shown < Total() && step > 0; shown += step)
        {
            var now = _GetProgShowData(_buildId, (int)MathF.Round(shown));
            _UpdateProgShow(now);
            progEffect.SetRange(old.Low, now.High, 2);
            yield return null;
        }
        var end = _GetProgShowData(_buildId, Total());
        if (end.Low > old.Low)
            for (int i = 0; i < DRAINS; i++)
            {
                progEffect.SetRange(old.Low + (end.Low - old.Low) * i / DRAINS, end.High, 2);
                yield return null;
            }
        moduleUnionBuild.lastShowTotalScore = Total();
        end = _GetProgShowData(_buildId, Total());
        _UpdateProgShow(end);
        progEffect.SetRange(end.Low, end.High, 2);
        _progRoutine = null;
    }

    public void PlayProgEffect(float time)
    {
        if (_progRoutine is not null || !isShow) return;
        var reach = _GetProgShowData(_buildId, moduleUnionBuild.GetUnionBuildTotalScore(_buildId));
        progEffect.SetRange(reach.Low, reach.High, time);
    }
}
