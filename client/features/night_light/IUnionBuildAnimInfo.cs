namespace Town;

/// <summary>Where things happen in the window of a great building, for the pieces of which it is made.</summary>
public interface IUnionBuildAnimInfo
{
    /// <summary>Where somebody is at work.</summary>
    /// <param name="index">Three for each stage.</param>
    Node? GetAnimPos(int index);

    Node GetEffectObj();

    /// <param name="stage">Counted from 0.</param>
    Node? GetEffectPos(int stage);

    /// <summary>The fireworks for a stage that is done.</summary>
    Node GetLihuaObj();

    Node? GetLihuaPos(int stage);

    /// <summary>The part of the bar that is filling up, in the world.</summary>
    Vector3 GetFlyTarget();

    void PlayProgEffect(float time);

    /// <summary>Somebody builds in what has come.</summary>
    void PlayUnionBuildPutAnim(bool putAll);
}
