namespace Town;

// What companions do by themselves.
public partial class ActorGameObject
{
    /// <summary>What he does by himself; null when he only takes orders.</summary>
    public BehaviorTree? MinionBehaviorTree { get; set; }

    public void InitAI() { }

    void EndAI()
    {
        if (MinionBehaviorTree is { } tree) tree.Enabled = false;
        MinionBehaviorTree = null;
    }
}
