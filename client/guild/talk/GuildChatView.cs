/*
 * Shows a copy of the guild's messages and keeps the controls around it in step with the player's
 * membership and waiting times. OnShow starts listening and Begin opens the chat with the server,
 * which OnHide closes again. Chat and guild events only set _needRefresh; Update then rebuilds the
 * list through _RefreshChatList, which also switches between the chat and the panel for players
 * without a guild. Sending and asking both check with moduleGuild first and refresh their buttons
 * afterwards.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>The guild's chat, at the side of the town: messages, requests, and applications to join.
/// Arrows lead to the next request or shared chest.</summary>
public sealed partial class GuildChatView : LayoutBase, IGuildNews
{
    const float SLIDE = 0.2f, WIDTH = 1040, LOOK_AROUND = 0.1f, SPEED = 5000, AT_TOP = 30;

    public Node mask, panelChat, btnInbox, btnClose, panelTitle, btnHelp, panelTime, btnSend, btnEmoj, panelEmpty, btnSearch, maskEmoj,
        panelEmoj, panelWrite, txtNobody;
    public GuildItemBadge badge;
    public Text txtName, txtHelp, txtTime;
    public TextInput inpChat;
    public LoopList scrollChat;
    public GridView scrollEmoj;
    public Node imageUp, imageDown, imageUpChest, imageDownChest;
    public GuildTipsMenu menu;

    readonly Alarm _chatFree = new();
    /// <summary>
    /// Replaced as a whole by _RefreshChatList. The arrows keep row numbers of this list, so they
    /// have to be worked out again after each change.
    /// </summary>
    List<GuildChatItem> _chatMsgs = [];
    double _lastCheckTime;
    bool _needRefresh;

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    public override bool HideMainMenu => true;

    public static void Show()
    {
        if (moduleGuild.IsOpened()) Open<GuildChatView>(static view => view._SetData());
        else Tip("ui.guild.locked");
    }

    protected override void OnCreated()
    {
        inpChat.Limit(ModuleGuild.GuildChatLimit);
        inpChat.Submitted += _ => SendAndWriteOn().Forget();
        btnSend.OnTap(SendAndWriteOn);
        // Doesn't open the faces during the waiting time, when none could be sent.
        btnEmoj.OnTap(() => { if (moduleGuild.CheckChatCd()) SlideEmoj(isIn: true); });
        maskEmoj.LeadsBack(() => SlideEmoj(isIn: false));
        btnHelp.OnTap(AskForSomething);
        panelTitle.OnTap(static () => GuildMainView.Show(GuildMainView.Tab.Main));
        btnInbox.OnTap(() => GuildMainView.Show(GuildMainView.Tab.Inbox));
        btnSearch.OnTap(LookAround);
        imageUp.OnTap(() => JumpTo(_prevReq));
        imageDown.OnTap(() => JumpTo(_nextReq));
        imageUpChest.OnTap(() => JumpTo(_prevChest));
        imageDownChest.OnTap(() => JumpTo(_nextChest));
        // Starts with no rows and only sets how a cell is filled. The list is replaced before
        // scrollChat.Count follows, so a cell may ask for a row that no longer exists.
        scrollChat.Show<GuildItemChat>(0, (cell, row) => { if (row < _chatMsgs.Count) cell.SetData(_chatMsgs[row], this); });
        var faces = moduleTpl.guildChatEmojs;
        scrollEmoj.Show<GuildItemEmoj>(faces.Length, (cell, i) => cell.SetData(faces[i], SendEmoj));
    }

    public override void OnShow()
    {
        SoundManager.Instance.PlayEffect("layout_open_close");
        Slide(isIn: true, null);
        before_hide_func = hide => Slide(isIn: false, hide);
        maskEmoj.SetActive(false);
        menu.Hide();
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, () => { if (moduleGuild.IsJoined()) ShowBadge(); });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_CHAT_UPDATE, () => _needRefresh = true);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BASE_UPDATE, () => _needRefresh = true);
        // Applications that come in while the chat is open count as seen at once.
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_CHAT_SIGN, () =>
        {
            _RefreshInboxBtn();
            moduleGuild.ClearChatApplyNum();
        });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_INBOX_UNREAD, _RefreshInboxBtn);
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, _RefreshSearchBtn);
        moduleGuild.ClearChatApplyNum();
        Begin().Forget();
    }

    /// <summary>
    /// Goes on after the window has closed: the help received is then shown once the GUI is free,
    /// so that the player still learns of it.
    /// </summary>
    async Task Begin()
    {
        if (!await Here(moduleGuild.CheckPush())) return;
        await moduleGuild.GuildStartChat();
        if (await moduleGuild.GuildGetResHelp() is not { Count: > 0 } helps) return;
        if (isShow) GuildRecvView.Show(helps);
        else GUIManager.Instance.WhenFree(() => GuildRecvView.Show(helps)).Forget();
    }

    public override void OnHide()
    {
        // The counterpart of CheckPush in Begin, as GuildCloseChat is of GuildStartChat.
        moduleGuild.CancelPush();
        _chatFree.Stop();
        moduleGuild.GuildCloseChat().Forget();
    }

    /// <summary>
    /// Moves the panel between -1040, out of sight, and 0. The running tween is killed first, or
    /// two would pull at the same panel. When closing, done is the hide callback, so the window
    /// goes only after the slide.
    /// </summary>
    void Slide(bool isIn, Action? done)
    {
        Tweens.Kill(panelChat);
        panelChat.Rect.AnchoredPosition = new(isIn ? -WIDTH : 0, 0);
        is_open_animate = isIn;
        panelChat.AnchorMoveX(isIn ? 0 : -WIDTH, SLIDE).SetEase(isIn ? Ease.OutSine : Ease.InSine).OnEnd(() =>
        {
            is_open_animate = false;
            done?.Invoke();
        });
    }

    public void _SetData()
    {
        _RefreshInboxBtn();
        // With nothing to hold on to, _RefreshChatList starts the list from the top instead of
        // where it was last left.
        _chatMsgs = [];
        _RefreshChatList();
    }

    protected override void Update()
    {
        // Counts real seconds, and _RefreshFlags resets the count even when it gives up because
        // the list is moving.
        if (Clock.RealSeconds - _lastCheckTime > LOOK_AROUND) _RefreshFlags();
        if (_needRefresh) _RefreshChatList();
    }

    /// <summary>
    /// Keeps the countdown on the help button running.
    /// </summary>
    public override void UpdatePerSecond() => _RefreshHelpBtn();

    // ---- the list: new lines come in at the top, and what somebody reads further down stays where it is

    void _RefreshChatList()
    {
        _needRefresh = false;
        bool joined = moduleGuild.IsJoined();
        panelEmpty.SetActive(!joined);
        foreach (var part in (ReadOnlySpan<Node>)[panelTitle, panelWrite, scrollChat.Node]) part.SetActive(joined);
        if (!joined)
        {
            // Without a guild neither the menu nor the faces may stay open over the empty panel.
            menu.Hide();
            if (maskEmoj.Active) SlideEmoj(isIn: false);
        }
        _RefreshSearchBtn();
        var (row, gone) = scrollChat.Top;
        // Where the line at the top of the view has gone, the next one moves up.
        string[] read = row > 0 || gone > AT_TOP ? [.. _chatMsgs.Skip(row).Select(static item => item.GetItemHash())] : [];
        _chatMsgs = joined ? [.. moduleGuild.GetChatMsgs()] : [];
        txtNobody.SetActive(joined && _chatMsgs.Count == 0);
        // Takes the first of the lines read that still exists. With C, B, A and B on top, read is
        // B, A; once D has come in above, B is found at 2 and the view stays there. At the very
        // top read is empty, now is -1 and the new line shows.
        int now = read.Select(line => _chatMsgs.FindIndex(item => item.GetItemHash() == line)).FirstOrDefault(static at => at >= 0, -1);
        // The offset belongs to the line that was on top; for a substitute it would cut into the
        // wrong one. Testing now first also keeps read[0] from failing on an empty array.
        if (now < 0 || _chatMsgs[now].GetItemHash() != read[0]) gone = 0;
        QuickTaps.KeepAim<GuildItemChat>(static line => line.Id, () =>
        {
            scrollChat.Count = _chatMsgs.Count;
            scrollChat.Refill(Math.Max(0, now), gone);
        });
        if (joined) _ShowGuildInfo();
        _RefreshFlags();
    }

    void _ShowGuildInfo()
    {
        ShowBadge();
        txtName.Value = moduleGuild.GetGuildName();
        _RefreshHelpBtn();
        _RefreshChatBtn();
    }

    void ShowBadge() => badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());

    void _RefreshInboxBtn() => btnInbox.SetActive(moduleGuild.GetMsgNum() > 0);

    // ---- who has no guild

    void _RefreshSearchBtn() => btnSearch.Grey(!moduleGuild.IsJoined() && ModuleGuild.GetUnlockStatus() != ModuleGuild.GuildUnlock.Opened);

    void LookAround()
    {
        // The button can be tapped while grey, and the answer is then what is missing.
        if (ModuleGuild.GetUnlockStatus() is not ModuleGuild.GuildUnlock.Opened and var status)
        {
            ModuleGuild.ShowUnlockDesc(status);
            return;
        }
        Hide();
        GuildMainView.Show(GuildMainView.Tab.Search);
    }

    // ---- saying something

    void _RefreshChatBtn()
    {
        int delay = moduleGuild.GetCanChatTime() - Now;
        btnSend.Grey(delay > 0);
        btnEmoj.Grey(delay > 0);
        // Calls this again when the waiting time is over, so the buttons recover without an event.
        _chatFree.Set(delay, _RefreshChatBtn);
    }

    async Task Send()
    {
        if (!moduleGuild.IsJoined()) return;
        if (inpChat.Text.Trim() is not { Length: > 0 } line) Tip("ui.guild.input.empty");
        else if (moduleGuild.CheckChatCd() && await moduleGuild.GuildChat(QMConfig.GUILD_CHAT_TYPE_TEXT, line) && this.Exists())
        {
            // The box keeps its text when the window closes. If it holds another one, the player is writing the next line already.
            if (inpChat.Text.Trim() == line) inpChat.Text = "";
            // The view may exist but be hidden by now, and OnHide has stopped the alarm that this
            // would set again.
            if (isShow) _RefreshChatBtn();
        }
    }

    /// <summary>The player can write the next line at once.</summary>
    async Task SendAndWriteOn()
    {
        // Writing resumes whether or not the line was sent, so a refused one can be corrected.
        await Here(Send());
        inpChat.StartWriting();
    }

    void SlideEmoj(bool isIn)
    {
        float away = -panelEmoj.Rect.Height;
        Tweens.Kill(panelEmoj);
        // On during the slide in either direction and, when sliding out, off only at its end.
        // AskForSomething and _RefreshChatList read it to tell whether the faces are open.
        maskEmoj.SetActive(true);
        panelEmoj.Rect.AnchoredPosition = new(0, isIn ? away : 0);
        panelEmoj.AnchorMove(new(0, isIn ? 0 : away), SLIDE).SetEase(isIn ? Ease.OutSine : Ease.InSine)
            .OnEnd(() => maskEmoj.SetActive(isIn));
    }

    async Task SendEmoj(TplGuildChatEmoj face)
    {
        // Closes the panel before the check, so it goes away even if the face is refused.
        SlideEmoj(isIn: false);
        if (moduleGuild.CheckChatCd() && await Here(moduleGuild.GuildChat(QMConfig.GUILD_CHAT_TYPE_EMOJ, face.id))) _RefreshChatBtn();
    }

    // ---- asking for something

    void _RefreshHelpBtn()
    {
        // Positive while the player has to wait: the countdown then takes the place of the label.
        int left = moduleGuild.GetCanReqResTime() - Now;
        txtHelp.Node.SetActive(left <= 0);
        panelTime.SetActive(left > 0);
        btnHelp.Grey(left > 0);
        if (left > 0) txtTime.Value = TimeManager.FormatCountdown(left);
    }

    void AskForSomething()
    {
        if (!moduleGuild.IsJoined()) return;
        // Tells the player about the wait before the picker opens, not after something has been
        // chosen.
        if (Now < moduleGuild.GetCanReqResTime()) Tip("ui.guild.help.cooldown");
        else
        {
            if (maskEmoj.Active) SlideEmoj(isIn: false);
            GuildReqView.Show(itemId => Ask(itemId).Forget());
        }
    }

    async Task Ask(string itemId)
    {
        if (await Here(moduleGuild.GuildSetResRequest(itemId))) _RefreshHelpBtn();
    }
}

/// <summary>A face to send.</summary>
public sealed class GuildItemEmoj : Component
{
    public RawImage face;

    /// <summary>
    /// Hands the whole row to send, which takes the id from it.
    /// </summary>
    public void SetData(TplGuildChatEmoj row, Func<TplGuildChatEmoj, Task> send)
    {
        face.SetTexture(row.icon);
        face.OnTap(() => send(row));
    }
}
