namespace Town;

/// <summary>Conditions for a building to show its bubble; each kind picks its own.</summary>
[Flags]
public enum BubbleRule { Nothing = 0, Built = 1, OutOfFog = 2, AtHome = 4, NotMoved = 8, All = 15 }

/// <summary>A building with a bubble over it while there is something to do. A tap on the bubble is one on the building.</summary>
/// <param name="events">Events after which it checks again whether to show the bubble; those of a module are given with it.</param>
public abstract class BuildWithBubble(string bubble, BubbleRule rules, params (ModuleBase? Module, string Name)[] events) : BuildGameObject
{
    readonly PooledHud _bubble = new(bubble);

    /// <summary>The bubble; null while there is none.</summary>
    protected Node? Bubble => _bubble.Piece;

    protected abstract bool HasSomethingToDo { get; }

    /// <summary>Whether it can have a bubble here at all.</summary>
    protected virtual bool HasBubble => !rules.HasFlag(BubbleRule.AtHome) || !moduleOtherUser.Viewing;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!HasBubble) return;
        foreach (var (module, name) in events)
            if (module is null) Listen(name, () => RefreshTips(false));
            else Listen(module, name, () => RefreshTips(false));
        if (rules.HasFlag(BubbleRule.OutOfFog))
            Listen(EventConfig.EVENT_FOG_UNLOCK, param => { if (param is [int id] && id == m_data.id) RefreshTips(false); });
        RefreshTips(false);
    }

    /// <summary>Checks the bubble again, as the building may just have been finished.</summary>
    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        if (HasBubble && HasSomethingToDo && Allows(editEnd)) _bubble.Show(this, FillBubble);
        else _bubble.Hide();
    }

    protected virtual void FillBubble(Node bubble) => bubble.OnTap(CheckClick);

    bool Allows(bool editEnd) =>
        (!rules.HasFlag(BubbleRule.Built) || m_data.IsFinished)
        && (!rules.HasFlag(BubbleRule.OutOfFog) || !m_data.IsInFog())
        && (!rules.HasFlag(BubbleRule.AtHome) || !moduleOtherUser.Viewing)
        && (!rules.HasFlag(BubbleRule.NotMoved) || !IsEditing(editEnd));
}
