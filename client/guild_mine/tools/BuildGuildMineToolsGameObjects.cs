namespace Town;

/// <summary>The shop inside the guild mine. Its bubble shows when there is something that the player can pay for.</summary>
[ForBuildings(BuildType.GMineShop)]
public sealed class BuildGuildMineShopGameObject() : BuildWithBubble("hud_gmshop_tips", BubbleRule.All, (null, EventConfig.BAG_INFO_UPDATE),
    (moduleGuildMine, ModuleGuildMine.EVENT_SHOP_UPDATE))
{
    static string Map => moduleMap.curMapId;

    protected override bool HasSomethingToDo => moduleGuildMine.GetShowShopTips(Map, $"{m_data.id}");

    public override void OnClick() => Open().Forget();

    async Task Open()
    {
        string map = Map, shop = $"{m_data.id}";
        if (await moduleGuildMine.GuildMineGetShopData(map, shop) && map == Map) GuildMineShopView.Show(map, shop);
    }
}

/// <summary>The rack at the entrance, where the mine's tools are upgraded.</summary>
[ForBuildings(BuildType.GMineToolsAttr)]
public sealed class BuildGuildMineToolsAttrGameObject : BuildGameObject
{
    public override void OnClick() => GuildMineToolsAttrView.Show();
}

/// <summary>The pot in which energy drinks are brewed: hush tea, in the game.</summary>
[ForBuildings(BuildType.GMineSpiritual)]
public sealed class BuildComposeSpiritualGameObject : BuildGameObject
{
    public override void OnClick() => GuildMineSpirtualCompossView.Show();
}

/// <summary>An incubator (an egg cosy): items that are put in turn into others, one after the other.
/// Its bubble says that there is something to put in.</summary>
[ForBuildings(BuildType.ComposeIncubator)]
public sealed class BuildGuildMineIncubatorGameObject() : BuildWithBubble("hud_incubator_tips", BubbleRule.All,
    (null, EventConfig.BAG_INFO_UPDATE), (moduleProduct, ModuleProduct.EVENT_PRODUCT_MAKE))
{
    const int MOST = 4;

    bool has_product;

    protected override bool HasSomethingToDo =>
        !has_product && moduleProduct.GetProductByItem(m_data.id, QMConfig.PRODUCT_STATUS_WORK).Count < MOST
        && moduleMap.GetComposeListByBuildingId(m_data.resource_id)
            .Exists(static recipe => recipe.costIds.Any(static id => moduleItem.GetItemCount(id) > 0));

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        if (moduleOtherUser.Viewing) return;
        var done = ComposeDataManager.Instance.GetFinished(m_data.id);
        has_product = done.Count > 0;
        RefreshTips(false);
        UpdateCurrentOutputHuds(done);
    }

    /// <summary>Takes out what is done first; otherwise opens the window.</summary>
    public override void OnClick()
    {
        if (ComposeDataManager.Instance.GetFinished(m_data.id) is { Count: > 0 } done)
        {
            if (done.Count == 1) QuickTaps.IgnoreTapsBelow(Input.Position); // the second one of a double click doesn't open the window
            ComposeDataManager.Instance.RequestGetProduction(m_data.id).Forget();
        }
        else ItemComposeIncubatorView.Show(m_data);
    }
}
