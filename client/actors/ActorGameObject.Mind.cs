namespace Town;

// What companions do by themselves.
public partial class ActorGameObject
{
    const string MINDS = "behaviortree";

    bool _isWakingUp;

    /// <summary>What he does by himself; null when he only takes orders.</summary>
    public BehaviorTree? MinionBehaviorTree { get => field.OrNull(); set; }

    /// <summary>Asked for after each order: only the first time counts.</summary>
    public void InitAI()
    {
        if (MinionBehaviorTree is not null || _isWakingUp) return;
        if (ZOZire.moduleTpl.GetNPCTpl(GetConfigID()) is { minionId: not "" } npc
                && ZOZire.moduleTpl.GetMinionTpl(npc.minionId) is { } minion)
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

    /// <summary>From now on he only takes orders. Wherever he was going, he stands still.</summary>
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
