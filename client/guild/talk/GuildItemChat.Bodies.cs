/*
 * Draws the body of a chat message by the kind of its data and answers the buttons in it. SetData
 * switches the panels off and empties the texts, then calls ShowBody, which turns on only what its
 * kind needs. For wishes, swaps and shared chests ShowBody runs again on bag, request or chest
 * events without that reset, so whatever can change has to be set anew on each run. The button
 * handlers read _item when tapped and test the conditions again, because the state may have moved
 * on since the message was drawn.
 */
using static Town.RespCommon;

namespace Town;

public partial class GuildItemChat
{
    /// <summary>
    /// Passed as the delay between drawing a wish that is no longer open and raising the chat
    /// update event.
    /// </summary>
    const float FILLED_STAYS = 0.3f;

    public RawImage rawImage, imageIcon, itemIconExBoard, exItemIconExBoard;
    public Text txtNum, txtCount, txtDesc, txtSystem, txtTipsExBoard, txtNumExBoard, txtExNumExBoard, txtItemExBoard, txtExItemExBoard,
        txtSharedChest, txtNumSharedChest;
    public Slider slider, sliderSharedChest;
    public Node btnAccept, btnView, btnReject, btnHelp, btnGoto, btnSystem, btnSubmitExBoard, btnSharedChestGoto;

    /// <summary>
    /// OnCreated calls this before SetData has given the component a message. The handlers
    /// therefore look up _item at the tap instead of capturing it here, and one binding serves all
    /// messages shown later.
    /// </summary>
    void Equip()
    {
        // Accept and reject sit in one panel that applications and invitations share, so the kind
        // of the current message decides who gets the answer: AnswerApplicant or _answers.
        btnAccept.OnTap(() => _item!.IsApplyReceive ? AnswerApplicant(moduleGuild.GuildApplyAgree) : _answers.Accept());
        btnReject.OnTap(() => _item!.IsApplyReceive ? AnswerApplicant(moduleGuild.GuildApplyRefuse) : _answers.Reject());
        btnView.OnTap(() => _answers.View(static guild => GuildMainView.Show(GuildMainView.Tab.Inbox, guild)));
        btnHelp.OnTap(Give);
        btnGoto.OnTap(() => Visit(_item!.orderReq!.playerId));
        btnSubmitExBoard.OnTap(Swap);
        btnSharedChestGoto.OnTap(GoToChest);
        btnSystem.OnTap(Follow);
    }

    /// <summary>
    /// Only turns panels on, never the ones of another kind off; that is left to SetData. Data that
    /// matches no case leaves the body empty.
    /// </summary>
    void ShowBody(GuildChatItem item)
    {
        switch (item.data)
        {
            case GuildChatDataText line: Say(line.content); break;
            case GuildChatDataEmoj face:
                panelImage.SetActive(true);
                rawImage.SetTexture(moduleTpl.GetGuildChatEmojTpl(face.content)?.icon);
                break;
            case GuildChatDataJoin: Say(UtilsFunc.I18n("ui.guild.msg.join"), "good"); break;
            case GuildChatDataLeave: Say(UtilsFunc.I18n("ui.guild.msg.exit"), "bad"); break;
            case GuildChatDataRole change:
                // A lower number is a lower rank: going from 2 to 1 is a demotion and gives
                // "ui.guild.msg.down", with ".you" added if the player is the one concerned. An
                // unchanged role would count as a rise.
                bool isDown = change.role < change.oldRole;
                string text = (isDown ? "ui.guild.msg.down" : "ui.guild.msg.up") + (change.memberId == Self ? ".you" : "");
                Say(UtilsFunc.I18n(text, change.memberName, ModuleGuild.GetRoleDesc(change.role)), isDown ? "bad" : "good");
                break;
            case GuildChatDataKickoutOther kick:
                // The removed player reads the guild's name and that of the sender, others only
                // who was removed. SetData has to set _userShowInfo before ShowBody for the
                // sender's name to be there.
                Say(kick.memberId == Self ? UtilsFunc.I18n("ui.guild.kickout.desc", moduleGuild.GetGuildName(), _userShowInfo?.name ?? "")
                    : UtilsFunc.I18n("ui.guild.kickout.title", kick.memberName), "bad");
                break;
            case GuildChatDataResReq wish: ShowWish(wish); break;
            case GuildChatDataOrderReq order:
                panelOrder.SetActive(true);
                // With both times still running, the player's own call gets
                // "ui.guild.msg.help.both.me" and that of others the key without ".me". Once both
                // have passed, the key is empty and the text stays blank instead of being looked
                // up.
                txtDesc.Value = TextOf(order) is { Length: > 0 } key ? UtilsFunc.I18n(order.playerId == Self ? key + ".me" : key) : "";
                btnGoto.SetActive(order.playerId != Self);
                break;
            case GuildChatDataApplyRecive:
                Say(UtilsFunc.I18n("ui.guild.msg.apply", moduleGuild.GetGuildName()));
                panelButton.SetActive(true);
                // Invitations turn this button on in the same panel; its handler goes to _answers,
                // which holds nothing for an application.
                btnView.SetActive(false);
                RefreshApplication();
                break;
            case GuildChatDataInviteReceive invitation: ShowInvitation(invitation); break;
            case GuildChatDataExBoard swap: ShowSwap(swap); break;
            case GuildChatDataSharedChest chest: ShowChest(chest); break;
            case GuildChatDataSystem news: ShowSystem(news); break;
        }
    }

    void Say(string text, string style = "plain")
    {
        panelText.SetActive(true);
        txtDetail.Value = text;
        if (style != "plain") txtDetail.SetColorTo(style);
    }

    /// <summary>The text of a call for help with orders. Here "ship" stands for the freighter, and "train" for the merchant ship.</summary>
    static string TextOf(GuildChatDataOrderReq order) => (Now < order.shipExpireTime, Now < order.trainExpireTime) switch
    {
        (true, true) => "ui.guild.msg.help.both",
        (true, _) => "ui.guild.msg.help.ship",
        (_, true) => "ui.guild.msg.help.train",
        _ => ""
    };

    // ---- who wants to come in, and who asks the player

    void RefreshApplication()
    {
        // Also runs from _alarm, not just from ShowBody, hence the test of the kind.
        if (_item is not { IsApplyReceive: true }) return;
        // If GuildApplyCD were 600, an application made at 1000 would have 10 left at 1590 and be
        // shut from 1600 on. That is the same limit that AnswerApplicant tests.
        int left = _item.applyReceive!.applyTime + ModuleGuild.GuildApplyCD - Now;
        bool isShut = left < 1 || !moduleGuild.CanEditApply();
        btnAccept.Grey(isShut);
        btnReject.Grey(isShut);
        _alarm.Set(left, RefreshApplication);
    }

    /// <summary>
    /// Takes the agree or refuse call as a parameter, so both buttons pass the same tests:
    /// permission first, then expiry, then withdrawal. Only a withdrawn application is removed from
    /// the chat here; the other refusals leave it in place.
    /// </summary>
    async Task AnswerApplicant(Func<string, Task<bool>> answer)
    {
        var applicant = _item!.applyReceive!;
        if (!moduleGuild.CanEditApply()) Tip("ui.guild.permission.denied");
        else if (Now >= applicant.applyTime + ModuleGuild.GuildApplyCD) Tip("ui.guild.apply.expired");
        else if (applicant.undo)
        {
            Tip("ui.guild.apply.undo.already");
            moduleGuild.RemoveChatMsg(_item);
        }
        else await answer(applicant.accountId);
    }

    void ShowInvitation(GuildChatDataInviteReceive invitation)
    {
        // Uses what the invitation itself carries, so there is something to see until the guild is
        // fetched. SenderOf gives null for invitations, so ShowSender does not write over the
        // name.
        Show(invitation.badge, invitation.guildLevel, invitation.name);
        txtInfo.Value = UtilsFunc.I18n("ui.guild.invite");
        Say(invitation.inviteDesc);
        panelButton.SetActive(true);
        btnView.SetActive(true);
        // Greys both buttons until the guild arrives, then draws badge and name again from current
        // data. SetData calls _answers.Stop, so a reply that comes after the component has moved
        // on to another message is dropped.
        _answers.Show(invitation, guild => Show(guild.badge, guild.level, guild.name)).Forget();

        void Show(string sign, int level, string name)
        {
            badge.SetData(sign, level);
            txtName.Value = name;
        }
    }

    // ---- goods

    void ShowWish(GuildChatDataResReq wish)
    {
        panelHelp.SetActive(true);
        // At least 1, also when the template is missing, since the slider divides by it.
        int count = Math.Max(1, wish.GetTpl()?.count ?? 1);
        imageIcon.SetTexture(moduleTpl.GetItemTpl(wish.resRequestId)?.icon);
        // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0.
        slider.Value = wish.resRequestNum / (float)count;
        txtNum.Value = $"{wish.resRequestNum}/{count}";
        txtCount.Value = UtilsFunc.I18n("ui.guild.help.own", moduleItem.CountInMainBag(wish.resRequestId));
        btnHelp.SetActive(wish.playerId != Self);
        if (!wish.IsOpen())
            TimerManager.Instance.DelayCallFunc(static _ => moduleGuild.DispatchEvent(ModuleGuild.EVENT_GUILD_CHAT_UPDATE), FILLED_STAYS);
    }

    /// <summary>Whether somebody's wish is still open. If not, a tip says why, and one that is fulfilled leaves the chat.</summary>
    static bool IsWaiting(GuildChatItem item)
    {
        // A fulfilled wish is removed, an expired one stays in the chat. The time limit itself
        // already counts as expired, because the comparison is strict.
        var wish = item.resReq!;
        if (!wish.IsOpen())
        {
            Tip("ui.guild.help.finish");
            moduleGuild.RemoveChatMsg(item);
            return false;
        }
        if (Now < wish.resRequestTime + ModuleGuild.GuildResReqTime) return true;
        Tip("ui.guild.help.expired");
        return false;
    }

    async Task Give()
    {
        // Kept in locals because the purchase callback runs later, when _item may already be
        // another message.
        var item = _item!;
        var wish = _item!.resReq!;
        var items = moduleItem;
        if (!IsWaiting(item)) return;
        // The player's own stock goes first, without buying. With none in the bag, the purchase of
        // a single piece is offered, provided the item has goods to buy and CheckBuyGoods allows
        // it; otherwise a tip ends the matter.
        if (items.CountInMainBag(wish.resRequestId) > 0)
            await moduleGuild.GuildHelpResRequest(wish.playerId, wish.resRequestId, autoBuy: false);
        else if (moduleTpl.GetGoodsTpl(moduleTpl.GetItemTpl(wish.resRequestId)?.goodsId) is null || !items.CheckBuyGoods(wish.resRequestId))
            Tip("ui.notinstorage.title");
        else
            BuyOrderItemView.Show([new() { ItemId = wish.resRequestId.ToInt(), ItemNum = 1 }], () =>
            {
                // Others may have given everything before the player agrees.
                if (IsWaiting(item)) moduleGuild.GuildHelpResRequest(wish.playerId, wish.resRequestId, autoBuy: true).Forget();
            }, "tips.product.1", "ui.guild.help.buy");
    }

    // ---- swaps

    static int Wanted(GuildChatDataExBoard swap) =>
        moduleExchangeBoard.GetExItemNum(swap.buildId, swap.itemId ?? "", swap.num, swap.exItemId ?? "");

    void ShowSwap(GuildChatDataExBoard swap)
    {
        panelExBoard.SetActive(true);
        btnSubmitExBoard.SetActive(swap.playerId != Self);
        itemIconExBoard.SetTexture(moduleTpl.GetItemTpl(swap.itemId)?.icon);
        exItemIconExBoard.SetTexture(moduleTpl.GetItemTpl(swap.exItemId)?.icon);
        txtNumExBoard.Value = $"x{swap.num}";
        txtExNumExBoard.Value = $"x{Wanted(swap)}";
        // The labels depend on who looks: the sender gives itemId and gets exItemId, and for
        // everybody else it is the other way round.
        string gives = UtilsFunc.I18n("ui.guild.exboard.item"), gets = UtilsFunc.I18n("ui.guild.exboard.exitem");
        (txtItemExBoard.Value, txtExItemExBoard.Value) = swap.playerId == Self ? (gives, gets) : (gets, gives);
        // A building's own tip wins if it has one that is not empty; otherwise the general text is
        // used.
        txtTipsExBoard.Value = UtilsFunc.I18n(moduleTpl.GetMapBuildingParamTpl(swap.buildId)
            ?.exBoardTips is { Length: > 0 } own ? own : "ui.guild.exboard.tips");
    }

    async Task Swap()
    {
        var swap = _item!.exBoard!;
        // The bag must hold at least Wanted(swap), the same figure that ShowSwap prints, so tip
        // and display agree.
        if (moduleExchangeBoard.GetBaseDataByBuildId(swap.buildId) is null) Tip("ui.circle.norope");
        else if (moduleItem.CountInMainBag(swap.exItemId ?? "") < Wanted(swap)) Tip("ui.exboard.tips.submitorder.insufficient");
        else await moduleExchangeBoard.SubmitExchangeBoard(swap.buildId, swap.boardGId, "");
    }

    // ---- what the guild itself has to say

    void ShowSystem(GuildChatDataSystem news)
    {
        // The result is the middle part of the text keys: "shop" leads to
        // "ui.guild.act.syspush.shop.title", ".content" and ".button". An unknown type gives an
        // empty key, and then the general title and the message's own content are shown.
        string key = news.type switch
        {
            QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_ACT => "act",
            QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SHOP => "shop",
            QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SCORE_REWARD => "reward",
            _ => ""
        };
        bool hasButton = key is "shop" or "reward";
        // Set here because SenderOf gives null for system messages, so ShowSender leaves the name
        // blank.
        txtName.Value = UtilsFunc.I18n(key == "" ? "ui.guild.msg.system" : $"ui.guild.act.syspush.{key}.title");
        Say(key == "" ? news.content : UtilsFunc.I18n($"ui.guild.act.syspush.{key}.content"));
        panelSysBtn.SetActive(hasButton);
        if (hasButton) txtSystem.Value = UtilsFunc.I18n($"ui.guild.act.syspush.{key}.button");
        // Drawing the message is what marks the push as read, so calling ShowSystem has an effect
        // beyond the display.
        if (key == "act") moduleGuildAct.SetActChatPushRead();
        if (key == "reward") moduleGuildAct.SetRewardChatPushRead();
    }

    void Follow()
    {
        // The button appears only for "shop" and "reward", so whatever is not the shop is the
        // reward. That one is checked before the chat is hidden, and with nothing to collect the
        // chat stays open.
        bool isShop = _item!.system!.type == QMConfig.GUILD_SYS_CHAT_TYPE_GUILD_SHOP;
        if (!isShop && !moduleGuildAct.HasScoreReward())
        {
            Tip("ui.guild.act.getreward.tips");
            return;
        }
        _view!.Hide();
        if (isShop) GuildActShopView.Show();
        else GuildActView.Show(-1);
    }

    // ---- visits

    static void Visit(string playerId) => moduleOtherUser.ViewHomeMap(playerId, GuildChatView.Show, isGarden: false);
}
