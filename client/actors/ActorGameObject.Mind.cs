namespace Town;

// What companions do of their own accord.
public partial class ActorGameObject
{
    const string MINDS = "behaviortree";

    bool _isWakingUp;

    /// <summary>Decides what a companion does of their own accord; null for characters that only take orders.</summary>
    public BehaviorTree? MinionBehaviorTree { get => field.OrNull(); set; }

    /// <summary>Lets a companion act of their own accord. This is called after each order, but only the first call counts.</summary>
    public void InitAI()
    {
        if (MinionBehaviorTree is not null || _isWakingUp) return;
        if (moduleTpl.GetNPCTpl(GetConfigID()) is { minionId: not "" } npc && moduleTpl.GetMinionTpl(npc.minionId) is { } minion)
            WakeUp(minion.behaviorTree == "" ? "Minion" : minion.behaviorTree).Forget();
    }

    async Task WakeUp(string mind)
    {
        _isWakingUp = true;
        var text = await AssetBundleManager.Load<TextAsset>(MINDS, mind);
        bool isWanted = _isWakingUp;
        _isWakingUp = false;
        if (text is null || !isWanted || !this.Exists()) return;
        var tree = Node.GetOrAdd<BehaviorTree>();
        tree.NPC = this;
        tree.Load(text.Text);
        tree.Enabled = true;
        MinionBehaviorTree = tree;
    }

    /// <summary>Stops the character wherever they were going. From now on they only take orders.</summary>
    public void EndAI()
    {
        _isWakingUp = false;
        if (MinionBehaviorTree is not { } tree) return;
        Log.Info($"Clear!! Disable behavior for npc {GetConfigID()}");
        tree.Enabled = false;
        MinionBehaviorTree = null;
        is_moving = false;
        SetActorAnim(ActorAnimEnum.None);
    }
}
