/*
 * Asks the player to confirm one step in the guild contest and sends the matching request on
 * agreement. Show turns away what can't go ahead and opens the window; _SetData keeps the type and
 * parameters, hides all parts and shows those this type needs. The three buttons share _OnConfirm,
 * which copies the fields, hides the window and branches by type again. Events and a countdown can
 * close the window earlier. The first parameter must be of the class that the type expects, and an
 * Action in last place runs after success.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>Asks before anything in the contest that costs or can't be undone.</summary>
public sealed class GuildActConfirmView : LayoutBase, IForMembers
{
    public enum Type { None, BuyTaskTimes, StartTask, ReserveTask, CancelReserve, DeleteTask, SpeedTask, BuyGoods }

    public Node mask, btnClose, panelNormal, imageTask, panelReserve, btnRed, btnGreen, btnBuy;
    public Text txtTitle, txtConfirm, txtCount, txtDesc, txtSub, txtTime, txtRed, txtGreen, txtBuy, txtCost;
    public Image rawIcon, rawTask, imageBuy;

    Type _type;
    /// <summary>
    /// Read by position: Wait and Goods cast the first entry and give null when it is of another
    /// class, while _OnConfirm looks for the callback in the last.
    /// </summary>
    object?[] _param = [];
    /// <summary>
    /// Set by CountDown for the types that run against a clock; null means that nothing changes
    /// from second to second.
    /// </summary>
    Action? _tick;

    static string I18n(string key) => UtilsFunc.I18n(key);

    /// <param name="param">What it is about (a task of the board, a member's task, or goods), and what to do when it has worked.</param>
    public static void Show(Type type, params object?[] param)
    {
        // Only these two types are checked before opening. A balance of 5 against a price of 10
        // goes to HandleGemNotEnough, and a task that CanStartTask refuses opens nothing here.
        if (type == Type.BuyTaskTimes && moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY) < BuyCost)
            modulePayment.HandleGemNotEnough();
        else if (type != Type.StartTask || moduleGuildAct.CanStartTask()) Open<GuildActConfirmView>(view => view._SetData(type, param));
    }

    static int BuyCost => moduleGuildAct.GetActTpl()?.buyTaskCost ?? 0;

    RespGuildActWaitTask? Wait => _param.ElementAtOrDefault(0) as RespGuildActWaitTask;

    TplGuildGoods? Goods => _param.ElementAtOrDefault(0) as TplGuildGoods;

    protected override void OnCreated()
    {
        // One handler serves all three buttons, because a question shows just one of them and
        // _type tells what it stands for.
        foreach (var button in (Node[])[btnRed, btnGreen, btnBuy]) button.OnTap(() => _OnConfirm().Forget());
    }

    /// <summary>Closes the window when its question is out of date. Goods are the same in each round and stage; tasks aren't.</summary>
    public override void OnShow()
    {
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE, () => { if (_type != Type.BuyGoods) Hide(); });
        // Questions about the player's own task or about goods have no Wait, so this never closes
        // them. For a task of the board, a place that is gone from the list counts as changed too.
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_TASK_CHANGE, () => { if (WasTooSlow) Hide(); });
    }

    /// <summary>Whether another member has taken the task meanwhile, or brought the next one.</summary>
    bool WasTooSlow =>
        Wait is { } asked && moduleGuildAct.GetWaitTasks().Find(place => place.index == asked.index) is var now
        && (now?.taskId != asked.taskId || (_type == Type.CancelReserve && now.retainPlayerId != asked.retainPlayerId));

    /// <summary>
    /// Stops the countdown, so that a hidden window doesn't go on calling Hide or writing texts.
    /// </summary>
    public override void OnHide() => _tick = null;

    public override void UpdatePerSecond() => _tick?.Invoke();

    // ---- what it asks

    void _SetData(Type type, object?[] param)
    {
        _type = type;
        _param = param;
        _tick = null;
        // Everything is switched off first, since the cases below only switch parts on; without
        // this, a button or panel of an earlier question would stay beside the new one.
        foreach (var part in (Node[])[panelNormal, rawIcon.Node, txtCount.Node, imageTask, panelReserve, btnRed, btnGreen, btnBuy])
            part.SetActive(false);
        switch (type)
        {
            case Type.BuyTaskTimes:
                Question("ui.guild.act.task.buy", I18n("ui.guild.act.task.buy.confirm"), null);
                Buy("diamond", I18n("button.order.buy"), BuyCost);
                break;
            case Type.StartTask:
                AskToStart(Wait!);
                Button(btnGreen, txtGreen, "ui.lottery.start");
                break;
            case Type.ReserveTask:
                AskToReserve(Wait!);
                Button(btnGreen, txtGreen, "ui.guild.act.task.reserve.btn");
                break;
            case Type.CancelReserve:
                Reservation("ui.guild.act.task.reserve.cancel", I18n("ui.guild.act.task.reserve.cancel.confirm"), IconOf(Wait!.taskId),
                    "ui.guild.act.task.reserve.time");
                // Here the time is when the reservation ends; the window closes itself at that
                // moment.
                CountDown(Wait.time, left => txtTime.Value = TimeManager.FormatCountdown2(left));
                Button(btnRed, txtRed, "ui.guild.act.task.reserve.cancel");
                break;
            case Type.DeleteTask:
                // The class of the parameter decides: a RespGuildActTasking is the task the player
                // is doing, otherwise it must be a waiting task of the board, which Wait reads.
                bool isOwn = param[0] is RespGuildActTasking;
                Question("ui.guild.act.task.giveup",
                    I18n(isOwn ? "ui.guild.act.task.giveup.confirm.self" : "ui.guild.act.task.giveup.confirm"),
                    isOwn ? ((RespGuildActTasking)param[0]!).GetTaskTpl()?.icon : IconOf(Wait!.taskId));
                Button(btnRed, txtRed, "ui.guild.act.task.giveup.btn");
                break;
            case Type.SpeedTask:
                Question("ui.guild.act.task.refresh", I18n("ui.guild.act.task.refresh.confirm"), null);
                // The 0 is never left standing: CountDown runs its first tick at once, which
                // writes the price for the time left or closes the window.
                Buy("diamond", I18n("ui.guild.act.task.refresh.btn"), 0);
                CountDown(Wait!.time, left => ShowCost(GuildContest.HurryPrice(moduleGuildAct.GetActTpl(), left)));
                break;
            case Type.BuyGoods:
                ShowGoods(Goods!);
                break;
        }
    }

    /// <summary>
    /// Gives null when the task has no template row, which Question turns into the picture of the
    /// board.
    /// </summary>
    static string[]? IconOf(string taskId) => moduleTpl.GetGuildActivityTaskTpl(taskId)?.icon;

    /// <param name="icon">Null: the picture of the board.</param>
    void Question(string title, string text, string[]? icon)
    {
        panelNormal.SetActive(true);
        txtTitle.Value = I18n(title);
        txtConfirm.Value = text;
        rawIcon.Node.SetActive(icon is not null);
        imageTask.SetActive(icon is null);
        if (icon is not null) rawIcon.SetTexture(icon);
    }

    void Reservation(string title, string text, string[]? icon, string caption)
    {
        panelReserve.SetActive(true);
        txtTitle.Value = I18n(title);
        txtDesc.Value = text;
        txtSub.Value = I18n(caption);
        rawTask.SetTexture(icon);
    }

    static void Button(Node button, Text label, string key)
    {
        button.SetActive(true);
        label.Value = I18n(key);
    }

    void Buy(string currency, string label, int cost)
    {
        btnBuy.SetActive(true);
        imageBuy.SetSpriteTo(currency);
        txtBuy.Value = label;
        ShowCost(cost);
    }

    /// <summary>
    /// A cost below 1 reads as free, so 0 shows the text for free and 12 shows "12".
    /// </summary>
    void ShowCost(int cost) => txtCost.Value = cost < 1 ? I18n("btn.free") : $"{cost}";

    /// <summary>Shows the time left every second, and closes the window when it is over.</summary>
    void CountDown(int end, Action<int> show)
    {
        _tick = () =>
        {
            // With an end of 1000, a Now of 990 shows 10 seconds, and a Now of 1000 already closes
            // the window.
            if (end > Now) show(end - Now);
            else Hide();
        };
        // The first run is made by hand, or the text would stay old until the next
        // UpdatePerSecond.
        _tick();
    }

    /// <summary>The member who has reserved a task; null if nobody has, or if it is the player.</summary>
    static GuildMemberInfo? KeeperOf(RespGuildActWaitTask wait) =>
        wait.retainPlayerId == "" || wait.retainPlayerId == moduleUser.userId
            ? null
            : moduleGuild.GetMemberInfo(wait.retainPlayerId) ?? new();

    /// <summary>
    /// Null when the member's icon has no row; Question then falls back to the picture of the
    /// board.
    /// </summary>
    static string[]? FaceOf(GuildMemberInfo member) => moduleUser.GetAccountIcon(member.icon)?.icon;

    void AskToStart(RespGuildActWaitTask wait)
    {
        // KeeperOf returns a blank member when the guild doesn't know the one who reserved the
        // task, so the warning about another's reservation still appears, though without a name.
        if (KeeperOf(wait) is { } keeper)
            Question("ui.guild.act.task.select",
                moduleLang.FormatText("ui.guild.act.task.reserve.byother.start", keeper.name), FaceOf(keeper));
        else
        {
            // True when the player holds a reservation on a different task: with "a" reserved,
            // starting "b" asks the sharper question, while starting "a" asks the plain one.
            bool keepsOther = moduleGuildAct.GetReservedTaskId() is { Length: > 0 } kept && kept != wait.taskId;
            Question("ui.guild.act.task.select", I18n(keepsOther ? "ui.guild.act.task.reserve.select" : "ui.guild.act.task.select.confirm"),
                IconOf(wait.taskId));
        }
    }

    void AskToReserve(RespGuildActWaitTask wait)
    {
        if (KeeperOf(wait) is { } keeper)
            Reservation("ui.guild.act.task.reserve", moduleLang.FormatText("ui.guild.act.task.reserve.byother.select", keeper.name),
                FaceOf(keeper), "ui.guild.act.task.reserve.time");
        else
            Reservation("ui.guild.act.task.reserve",
                I18n(moduleGuildAct.GetReservedTaskId() == "" ? "ui.guild.act.task.reserve.detail" : "ui.guild.act.task.reserve.byself"),
                IconOf(wait.taskId), "ui.guild.act.task.reserve.setting");
        // The length of a reservation made now, not a countdown, so _tick stays null and the
        // figure stands still.
        txtTime.Value = UtilsFunc.FormatH2M2S2Trim(moduleGuildAct.GetActTpl()?.retainCd ?? 0);
    }

    void ShowGoods(TplGuildGoods goods)
    {
        var prize = new RewardItemData(goods.rewardId, goods.rewardType, goods.rewardNum, useBigIcon: true);
        string name = UtilsFunc.I18n(prize.nameId);
        // The title given here is overwritten on the next line, because Question takes only a key
        // and this title needs the name filled in. The goods' own icon wins if it has at least two
        // entries, else the prize's is used.
        Question("", moduleLang.FormatText("ui.guild.act.shop.buy.confirm", name), goods.icon is [_, _, ..] ? goods.icon : prize.icon);
        txtTitle.Value = moduleLang.FormatText("ui.guild.act.shop.buy.title", name);
        txtCount.Node.SetActive(true);
        txtCount.Value = $"x{goods.rewardNum}";
        Buy("guildcoin", I18n("button.order.buy"), goods.cost);
    }

    // ---- what it does

    async Task _OnConfirm()
    {
        // Hide below clears this, so a second tap on the button can't send the request twice.
        if (!isShow) return;
        // Copied before Hide, because the callbacks below run later, when another Show may already
        // have replaced _type and _param.
        var type = _type;
        var wait = Wait;
        var goods = Goods;
        // Null when the caller gave no callback: the shop passes only its goods, so the last entry
        // is not an Action.
        var done = _param.LastOrDefault() as Action;
        bool isOwn = _param.ElementAtOrDefault(0) is RespGuildActTasking;
        Hide();
        switch (type)
        {
            case Type.BuyTaskTimes:
                // A second window asks about the payment, so the purchase is sent from its
                // callback and not from here.
                CostGemConfirmView.Show(BuyCost, () =>
                {
                    // The round may have ended meanwhile.
                    if (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active)
                        Then(moduleGuildAct.GuildBuyTaskTimes(), done).Forget();
                });
                break;
            case Type.StartTask: await Start(wait!, done); break;
            case Type.ReserveTask: await Then(moduleGuildAct.GuildRetainTask(wait!.index, wait.taskId), done); break;
            case Type.CancelReserve: await Then(moduleGuildAct.GuildCancelRetainTask(wait!.index), done); break;
            case Type.DeleteTask when isOwn: // its time may have run out meanwhile, or it may have been done
                if (moduleGuildAct.HasReceivedTask() && !moduleGuildAct.HasTaskReward()) await Then(moduleGuildAct.GuildCancelTask(), done);
                break;
            // The case for the player's own task must stay above this one, since wait is null
            // there. If the place no longer holds a waiting task, no case matches and nothing is
            // sent.
            case Type.DeleteTask when moduleGuildAct.HasWaitTask(wait!.index):
                await Then(moduleGuildAct.GuildDeleteTask(wait.index, wait.taskId), done);
                break;
            case Type.SpeedTask:
                // Worked out once, so the price in the next window is also the one sent, even if
                // the player waits before agreeing.
                int cost = GuildContest.HurryPrice(moduleGuildAct.GetActTpl(), wait!.time - Now);
                CostGemConfirmView.ShowHurry(cost, wait.time - Now, () =>
                {
                    // Another member may have been quicker.
                    if (!moduleGuildAct.HasWaitTask(wait.index)) Then(moduleGuildAct.GuildSpeedTask(wait.index, cost), done).Forget();
                });
                break;
            case Type.BuyGoods:
                await Then(moduleGuildAct.GuildBuyShopItem(goods!.id), () =>
                {
                    // Runs only after a successful purchase; a building closes the shop before the
                    // caller's callback runs.
                    if (goods.rewardType == QMConfig.MAPITEM_TYPE_BUILD) GUIManager.Instance.HideLayout(LayoutType.GuildActShopView);
                    done?.Invoke();
                });
                break;
        }
    }

    /// <summary>
    /// Runs the callback only when the request reports success; after a refusal nothing further
    /// happens here.
    /// </summary>
    static async Task Then(Task<bool> request, Action? done)
    {
        if (await request) done?.Invoke();
    }

    static async Task Start(RespGuildActWaitTask wait, Action? done)
    {
        // Warns when the player's coins have reached the limit: with a limit of 500, 500 coins
        // warn and 499 don't. A limit below 1 gives no warning. The task starts after the message
        // either way.
        if (moduleGuildAct.GetMaxCoin() is >= 1 and var most && moduleGuildAct.GetActCoin() >= most)
            await MessageView.ShowAsync("ui.guild.act.task.coinfull.title", "ui.guild.act.task.coinfull.content",
                "user_agreement_ok", center: true);
        // Set before the request, so that code running while it is under way can already read it,
        // and taken back if the start is refused.
        moduleGuildAct.lastWaitTask = wait.Clone();
        if (await moduleGuildAct.GuildStartTask(wait.index, wait.taskId)) done?.Invoke();
        else moduleGuildAct.lastWaitTask = null;
    }
}
