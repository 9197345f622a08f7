namespace Town;

/// <summary>Tells the parts of <see cref="UnionBuildView"/> where in the window to play their animations.</summary>
public interface IUnionBuildAnimInfo
{
    /// <summary>Where the worker stands.</summary>
    /// <param name="index">Counted through all stages, each of which has three places.</param>
    Node? GetAnimPos(int index);

    Node GetEffectObj();

    /// <param name="stage">Counted from 0.</param>
    Node? GetEffectPos(int stage);

    /// <summary>The fireworks for a stage that is done.</summary>
    Node GetLihuaObj();

    Node? GetLihuaPos(int stage);

    /// <summary>Where the part of the bar that is filling up lies, in world coordinates.</summary>
    Vector3 GetFlyTarget();

    void PlayProgEffect(float time);

    /// <summary>Lets the worker build in what was given.</summary>
    void PlayUnionBuildPutAnim(bool putAll);
}
