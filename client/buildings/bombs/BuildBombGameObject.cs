using System.Collections;

namespace Town;

/// <summary>The bomb that the player carries onto the map. Everything that it would hit pulses until it is placed.</summary>
[ForBuildings(BuildType.Bomb)]
public class BuildBombGameObject : BombBase
{
    bool _isLit;

    public override bool IsBomb() => true;

    public virtual int GetBombPower() =>
        moduleTpl.GetBombTpl(moduleMap.IsGuildMineMap() ? Settings.GuildMineBombTplId : Settings.NormalBombId)?.power ?? 0;

    /// <summary>Marks an object that the bomb would hit.</summary>
    public virtual void EnableBombRangeEffect(Node go) => EffectInBombRange.ShowOn(go);

    public override bool UpdateBlockGridRender()
    {
        if (_isLit) return false;
        bombResult.Aim(GetLogicPosition(), GetBombPower(), EnableBombRangeEffect);
        if (bombResult.IsEmpty)
        {
            // This destroys the bomb. Callers that have moved it must expect that.
            if (!IsInHand) return false;
            csConsoleLayout.Instance?.HideConsole();
            MapCameraController.instance.CancelBuilding();
            SayNothingToBomb();
            return false;
        }
        bombResult.Hold();
        return FitsHere();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        mAnimator?.SetBool("pre_work", false);
    }

    public override void OnEditEnd(bool cancel)
    {
        base.OnEditEnd(cancel);
        if (cancel) return;
        _isLit = true; // from now on nothing changes what it hits
        StopListening();
    }

    public override IEnumerator DestoryGameObjectCo() => _isLit ? Explode(counts: false) : base.DestoryGameObjectCo();
}

/// <summary>The small bomb that some maps have of their own.</summary>
[ForBuildings(BuildType.MiniBomb)]
public sealed class BuildMiniBombGameObject : BuildBombGameObject
{
    public override int GetBombPower() => moduleTpl.GetMiniBombTpl(moduleMap.curMapId)?.power ?? 0;

    public override void EnableBombRangeEffect(Node go) => EffectInBombRange.ShowOn(go, moduleMap.curMapId);
}
