/*
 * Lets the player choose a treat for one hunt and then start it. Show hands over the area and the
 * id under which the hunt is started, and SetData clears the treat before the first Refresh.
 * Refresh redraws the window from _areaId and _selectSpecialItem, so a new treat and a bag update
 * both go through it. Go checks for a running hunt and for gold before it calls StartHunting.
 */
namespace Town;

/// <summary>The window before a hunt: time, cost, and a treat that makes all finds likelier.</summary>
public sealed class TimeHuntingStartView : LayoutBase
{
    const float COUNT_LATER = 0.3f;

    /// <summary>The place for the treat.</summary>
    public Node iconBG, add;
    public Picture selectIcon;
    public ItemCostDragDropSurface surface;
    public HuntingSpecialItem[] specials;
    public HuntingRewardItem[] rewards;
    public Text lbTime, lbCostMoney, lblTitle;
    public Node btnGo, rewardTips;

    /// <summary>
    /// An empty _selectSpecialItem means that no treat is chosen.
    /// </summary>
    string _areaId = "", _id = "", _selectSpecialItem = "";

    TplHuntingArea? Area => moduleTpl.GetHuntingAreaTpl(_areaId);

    public static void Show(string areaId, string id) => Open<TimeHuntingStartView>(view => view.SetData(areaId, id), about: id);

    [Sample("cat-start")] static void ShowSample() => Show("1", TimeHuntingView.SAMPLE);

    public static void TellAlreadyOut() => moduleView.ShowStaticTipsWithId("ui.hunting.alreadyhunting", "ui.hunting.alreadyhunting");

    protected override void OnCreated()
    {
        iconBG.OnTap(() =>
        {
            if (_selectSpecialItem == "") moduleView.ShowStaticTipsWithId("ui.cat.treat");
            else SetSelectSpecialItem("");
        });
        btnGo.OnTap(Go);
        foreach (var find in rewards) find.tips = rewardTips.Get<HuntingRewardTipsItem>();
    }

    public override void OnShow()
    {
        rewardTips.SetActive(false);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    void SetData(string areaId, string id)
    {
        _areaId = areaId;
        _id = id;
        _selectSpecialItem = "";
        Refresh();
    }

    void Refresh()
    {
        if (Area is not { } area) return;
        lblTitle.Value = UtilsFunc.I18n(area.nameId);
        lbTime.Value = UtilsFunc.formatH2M2S2Timer(ModuleTimeHunting.GetDuration(area));
        lbCostMoney.Value = $"{area.cost}";
        // A bag update may have taken the last of the chosen treat. Dropping it here, before the
        // icon and the chances are set, keeps them from counting a treat that the player no longer
        // has.
        if (moduleItem.GetItemCount(_selectSpecialItem) < 1) _selectSpecialItem = "";
        selectIcon.Node.SetActive(_selectSpecialItem != "");
        add.SetActive(_selectSpecialItem == "");
        if (_selectSpecialItem != "") selectIcon.SetTexture(moduleTpl.GetItemTpl(_selectSpecialItem)?.icon);
        specials.Show(area.specialItems.Length, (cell, i) => cell.SetData(area.specialItems[i], this));
        // Stops at the shorter list: with 4 cells and 3 rewards, i runs from 0 to 2, so neither
        // index goes past its end.
        for (int i = 0; i < Math.Min(rewards.Length, area.rewardItemIds.Length); i++)
            rewards[i].SetData(area.rewardItemIds[i], ModuleTimeHunting.GetChance(area, i, _selectSpecialItem), withAnim: true);
    }

    public string GetSelectedSpecialItem() => _selectSpecialItem;

    /// <param name="itemId">"" empties the place.</param>
    public void SetSelectSpecialItem(string itemId)
    {
        _selectSpecialItem = itemId;
        Refresh();
    }

    async Task Go()
    {
        if (Area is not { } area || PlayerDataManager.Instance.Player is not { } player) return;
        // The order matters: a hunt under way is reported even to a player who lacks the gold.
        // Gold equal to the cost is enough.
        if (moduleTimeHunting.IsHunting(_id)) TellAlreadyOut();
        else if (player.GoldNum < area.cost) PaymentView.Show(PaymentView.GOLD);
        else if (await HideIf(moduleTimeHunting.StartHunting(_id, _areaId, _selectSpecialItem)))
        {
            SoundManager.Instance.PlayEffect("cat_flap");
            TimerManager.Instance.DelayCallFunc(static _ => EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE), COUNT_LATER);
        }
    }
}
