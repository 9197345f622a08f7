using System.Collections;

namespace Town;

/// <summary>The window of the garden's market (Honesty Shelf):
/// the player's own places, then those of neighbours, one after the other.</summary>
public sealed partial class PlantingTradingView : LayoutBase, IGuildNews
{
    const float COUNTS = 2, REST = 5;

    public Node mask, btn_help, btn_visit, obj_self, obj_fresh_time, obj_gold_num, obj_left, obj_right;
    public Node left_guild, left_friend, right_guild, right_friend;
    public Text lbl_title, lbl_fresh_time, lbl_gold_num, left_name, left_level, right_name, right_level;
    public Image curplayer_icon, icon_gold, left_icon, right_icon;

    /// <summary>The places of the player who is shown.</summary>
    public PlantingTradingItem trader;

    List<PlantingPlayerData> playerList = [];

    /// <summary>The place in the list of the one who is shown: 0 is the player.</summary>
    int curIdx;

    /// <summary>When the list of neighbours may be loaded again. Not before the window has asked for it as it opens: that answer fills
    /// it.</summary>
    double _nextAsk = double.MaxValue;

    static PlantingTradingView? Current => moduleView.GetLayout(LayoutType.PlantingTradingView) as PlantingTradingView;

    PlantingPlayerData? Host => playerList.ElementAtOrDefault(curIdx);

    public static void Show() => Open<PlantingTradingView>(static view => view.SetData().Forget());

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.trading.help"));
        obj_self.OnTap(() => RefreshPlayerStall(0).Forget());
        obj_left.OnTap(() => RefreshPlayerStall(LeftOf(curIdx, playerList.Count)).Forget());
        obj_right.OnTap(() => RefreshPlayerStall(RightOf(curIdx, playerList.Count)).Forget());
        btn_visit.OnTap(() => moduleOtherUser.ViewHomeMap(Host?.playerId ?? "", null, isGarden: true));
        WireSales();
        WireChoice();
    }

    public override void OnShow()
    {
        curIdx = 0;
        _nextAsk = Clock.Time + REST;
        if (moduleGuild.IsJoined()) LoadGuild().Forget();
        panel_choose.SetActive(false);
        obj_sales_tips.SetActive(false);
        moduleView.BindCommonTips(obj_fresh_time, "", UtilsFunc.I18n("ui.plantingstall.refreshdesc"));
        moduleView.BindCommonTips(obj_gold_num, "", UtilsFunc.I18n("ui.plantingstall.golddesc"));
        Listen(modulePlantTrading, ModulePlantTrading.PLANTING_TRADING_INFO_UPDATE, Refresh);
        Listen(modulePlantTrading, ModulePlantTrading.PlANTING_TRADING_GOLD_UPDATE, (_, coins) =>
        {
            if (coins is [int before, int after]) CountCoins(before, after);
        });
    }

    public override void OnHide()
    {
        _nextAsk = double.MaxValue;
        moduleGuild.CancelPush();
    }

    /// <summary>Loads the player's guild, as its members have a mark here.</summary>
    async Task LoadGuild()
    {
        if (await Here(moduleGuild.CheckPush())) Refresh();
    }

    async Task SetData()
    {
        ReloadList();
        // Without Here: this goes on even if the window was opened anew before the answer, as nothing is asked twice.
        await modulePlantTrading._GetPlantingTradingDataBySelf();
        await modulePlantTrading.GetPlantingTradingDataByShowList(true);
        if (isShow && curIdx == 0) ReloadList(); // a player who is already at a neighbour's shelf stays there
    }

    void ReloadList()
    {
        playerList = modulePlantTrading.GetPlayerPlantingData();
        curIdx = 0;
        icon_gold.SetTexture(moduleTpl.GetItemTpl(ModulePlantTrading.RiftGoldItemId)?.icon);
        lbl_gold_num.Value = $"{ModulePlantTrading.Coins}";
        Refresh();
    }

    // ---- neighbours: the arrows go round among them and never lead home

    public static int LeftOf(int index, int count) => index <= 1 ? count - 1 : index - 1;

    public static int RightOf(int index, int count) => count > 1 && index == count - 1 ? 1 : Math.Min(index + 1, count - 1);

    public async Task RefreshPlayerStall(int index)
    {
        if (index < 0 || index >= playerList.Count) return;
        curIdx = index;
        Refresh();
        trader.obj_empty.SetActive(false); // only the answer says whether it is
        var host = playerList[index];
        if (index > 0) await Here(modulePlantTrading.GetPlantingTradingDataByPlayer(host.playerId, host.checkTime));
        if (Host == host) Refresh();
    }

    void Refresh()
    {
        foreach (var part in (Node[])[curplayer_icon.Node, image_sales.Node, obj_left, obj_right]) part.SetActive(Host is not null);
        if (Host is not { } host || moduleUser.account is null) return;
        bool isMine = curIdx == 0;
        lbl_title.Value = isMine ? UtilsFunc.I18n("ui.plantingstall.self") : UtilsFunc.I18n("ui.plantingstall.other", host.name);
        curplayer_icon.SetFace(host.icon);
        foreach (var (node, isShown) in ((Node, bool)[])[(obj_fresh_time, !isMine), (obj_self, !isMine), (btn_visit, !isMine)])
            node.SetActive(isShown);
        trader.SetData(host.playerId, isMine);
        ShowSales();
        ShowNeighbour(LeftOf(curIdx, playerList.Count), obj_left, left_icon, left_name, left_level, left_friend, left_guild);
        ShowNeighbour(RightOf(curIdx, playerList.Count), obj_right, right_icon, right_name, right_level, right_friend, right_guild);
    }

    void ShowNeighbour(int index, Node panel, Image face, Text name, Text level, Node friend, Node mate)
    {
        panel.SetActive(index != curIdx);
        if (index == curIdx) return;
        var neighbour = playerList[index];
        face.SetFace(neighbour.icon);
        name.Value = neighbour.name;
        level.Value = $"{neighbour.accountLevel}";
        bool isFriend = moduleFriend.GethasFriendById(neighbour.playerId);
        friend.SetActive(isFriend);
        mate.SetActive(!isFriend && moduleGuild.GetMemberInfo(neighbour.playerId) is not null);
    }

    // ---- time and money

    public override void UpdatePerSecond()
    {
        int left = modulePlantTrading.GetRemainTime();
        lbl_fresh_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, left));
        if (left >= 0 || Clock.Time < _nextAsk) return;
        _nextAsk = Clock.Time + REST; // after a refusal, the server is left alone for a while
        modulePlantTrading.GetPlantingTradingDataByShowList(false).Forget(); // the window shows the new list when it opens again
    }

    public static void CountCoins(int before, int after)
    {
        if (Current is not { } view || !view.isShow) return;
        view.StopRoutine(nameof(PlayMoneyAni));
        view.StartRoutine(view.PlayMoneyAni(before, after));
    }

    IEnumerator PlayMoneyAni(int before, int after)
    {
        for (float elapsed = 0; elapsed < COUNTS; elapsed += (float)Clock.Delta)
        {
            lbl_gold_num.Value = $"{(int)float.Lerp(before, after, elapsed / COUNTS * (2 - elapsed / COUNTS))}";
            yield return Wait.EndOfFrame;
        }
        lbl_gold_num.Value = $"{after}";
    }

    /// <summary>Where moonpennies fly to.</summary>
    public static Node? Purse => Current?.obj_gold_num;
}
