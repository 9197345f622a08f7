namespace Town;

// What the player does with the ships. Where a ship goes next, the server decides and reports.
public partial class ModuleFreighter
{
    /// <summary>Sends off every ship that is full. Runs whenever the town has loaded.</summary>
    public void CheckFreigherDone()
    {
        if (!moduleMap.IsHomeMap()) return;
        foreach (var row in moduleTpl.freighterList) SendOffWhenFull(row.id);
    }

    public override bool IsOwnStory(string id) => id == ModuleStory.FirstFreighterStory;

    public override void OnMapReady() => CheckFreigherDone();

    void SendOffWhenFull(string tplId)
    {
        if (GetIsSubmitAllOrder(tplId)) FreighterOrderDone(tplId).Forget();
    }

    /// <summary>Buys a ship. They have to be bought in the order of their table.</summary>
    public async Task UnlockFreighter(string tplId)
    {
        if (moduleTpl.GetFreighterIndex(tplId) != GetFreighterCount()) moduleView.ShowStaticTipsWithId("ui.freighter.unlock.last");
        else await moduleNet.SendOnceAsync(new ReqUnlockFreighter(tplId));
    }

    /// <param name="useTicket">Whether a ticket replaces the goods.</param>
    /// <param name="autoBuy">Whether gems pay for what is missing.</param>
    public async Task FreighterOrderSubmit(string tplId, int index, bool useTicket, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqSubmitFreighter(tplId, index, useTicket, autoBuy)) is not { } reply
                || Own(tplId) is not { } ship)
            return;
        isSubmit = true;
        SoundManager.Instance.PlayEffect("crane");
        if (ship.status == FreighterData.LOADING) ship.progress = reply.progress ?? [];
        SendOffWhenFull(tplId);
        SetCraneStatus(tplId);
        DispatchEvent(EVENT_ORDER_REFRESH, moduleTpl.GetFreighterIndex(tplId), index);
    }

    public async Task FreighterOrderDone(string tplId) => await moduleNet.SendOnceAsync(new ReqDoneFreighter(tplId));

    /// <param name="useItem">Whether items pay for it instead of gems.</param>
    public Task SpeedFreighter(string tplId, bool useItem) =>
        moduleNet.IsWaiting<ReqSpeedFreighter>(ask => ask.tplId == tplId)
            ? Task.CompletedTask
            : moduleNet.SendAsync(new ReqSpeedFreighter(tplId, useItem));

    /// <summary>Takes what is in a crate. By the time the server answers, the ship may already be loading again.</summary>
    public async Task<bool> GetFreighterReward(string tplId, int index)
    {
        if (await moduleNet.SendOnceAsync(new ReqGetFreighterReward(tplId, index)) is not { } reply
                || Own(tplId) is not { } ship)
            return false;
        if (ship.status == FreighterData.RETURNED) ship.progress = reply.progress ?? [];
        DispatchEvent(EVENT_ORDER_REFRESH, moduleTpl.GetFreighterIndex(tplId));
        return true;
    }

    /// <summary>Asks friends to fill a crate.</summary>
    public async Task SetFreighterHelp(string tplId, int index)
    {
        if (!await moduleNet.SendOnceAsync(new ReqSetFreighterHelp(tplId, index)) || Own(tplId) is not { } ship) return;
        (ship.helpInfo ??= new()).idx = index;
        DispatchEvent(EVENT_ORDER_REFRESH, moduleTpl.GetFreighterIndex(tplId));
    }

    /// <summary>Thanks the friend who has helped.</summary>
    public async Task SendFreighterLetter(string tplId, string name)
    {
        if (!await moduleNet.SendOnceAsync(new ReqSendFreighterLetter(tplId)) || Own(tplId) is not { } ship) return;
        if (ship.status == FreighterData.LOADING) ship.helpInfo?.isSend = 1;
        moduleView.ShowStaticTips(UtilsFunc.I18n("ui.friend.send.thanks", name), HUDController.NEWS);
        SendOffWhenFull(tplId);
        EventManager.Instance.PostEvent(EventConfig.EVEMT_SHIPHELP_TIP_UPDATE, moduleTpl.GetFreighterIndex(tplId));
    }

    /// <summary>Fills the crate for which a host has asked for help.</summary>
    public async Task HelpPlayerFreighter(string accountId, string tplId, int index, bool autoBuy)
    {
        if (await moduleNet.SendOnceAsync(new ReqHelpPlayerFreighter(accountId, tplId, autoBuy)) is not { } reply) return;
        bool isGone = reply.result == FriendApplyResult.GONE, isFilled = reply.result == FriendApplyResult.FILLED;
        moduleOtherUser.SetHelpOrderFreighterInfo(tplId, index, !isGone && !isFilled, isGone);
        if (isGone || isFilled)
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"),
                UtilsFunc.I18n(isGone ? "ui.freighter.help.gone" : "ui.friend.help.installed"), oneBtn: true);
        int ship = moduleTpl.GetFreighterIndex(tplId);
        if (accountId == QMConfig.ACCOUNT_NPC) DispatchEvent(EVENT_ORDER_DONE, ship);
        if (isGone || isFilled) DispatchEvent(EVENT_ORDER_REFRESH, ship); // nothing was loaded, so nothing flies
        else DispatchEvent(EVENT_ORDER_REFRESH, ship, index);
    }
}
