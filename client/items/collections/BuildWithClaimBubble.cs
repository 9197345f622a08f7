namespace Town;

/// <summary>A building with a bubble that shows while something can be claimed there.</summary>
public abstract class BuildWithClaimBubble(string bubble, string claimEvent) : BuildGameObject
{
    readonly PooledHud _bubble = new(bubble);

    protected abstract bool CanClaim { get; }

    /// <summary>In other towns, and elsewhere, it is only a house.</summary>
    protected virtual bool HasBubble => !ZOZire.moduleOtherUser.Viewing;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!HasBubble) return;
        Listen(claimEvent, () => RefreshTips(false));
        _bubble.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            RefreshTips(false);
        });
    }

    public override void RefreshTips(bool editEnd, params object?[] objs) =>
        _bubble.Piece?.SetActive(CanClaim && !IsEditing(editEnd) && !ZOZire.moduleOtherUser.Viewing);
}
