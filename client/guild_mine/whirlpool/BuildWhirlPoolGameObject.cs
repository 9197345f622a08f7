namespace Town;

/// <summary>A whirlpool that exchanges items (a bath without a plug): what is thrown in comes back as something else.</summary>
[ForBuildings(BuildType.Whirlpool)]
public sealed class BuildWhirlPoolGameObject() : BuildWithBubble("hud_whirlpool_tips", BubbleRule.All)
{
    string Id => $"{GetID()}";

    /// <summary>Whether the player has an egg that could go in.</summary>
    protected override bool HasSomethingToDo =>
        moduleWhirlPool.RulesOf(m_data.resource_id) is { } rules
        && Array.Exists(rules.eggItemList, static egg => moduleItem.GetItemCount(egg) > 0)
        && moduleWhirlPool.GetEggList(Id, out bool self).Length < rules.maxEggNum && self;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (!moduleOtherUser.Viewing) Listen(moduleWhirlPool, ModuleWhirlPool.EVENT_WHIRLPOOL_UPDATE, RefreshHud);
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        RefreshTips(false);
        RefreshHud();
    }

    /// <summary>Shows the eggs that can be fetched here.</summary>
    public void RefreshHud()
    {
        if (moduleOtherUser.Viewing) return;
        string[] eggs = moduleWhirlPool.GetEggList(Id, out bool self);
        UpdateCurrentOutputHuds(self ? [] : [.. eggs.Select(static egg => egg.ToInt())]);
    }

    public override void OnClick()
    {
        if (moduleWhirlPool.GetEggList(Id, out bool self) is [_, ..] eggs && !self)
        {
            if (eggs.Length == 1) QuickTaps.IgnoreTapsBelow(Input.Position); // the second one of a double click doesn't open the window
            moduleWhirlPool.GetWhirlpoolReward(moduleMap.curMapId, Id).Forget();
        }
        else WhirlPoolView.Show(m_data);
    }
}
