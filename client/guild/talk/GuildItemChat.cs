using static Town.RespCommon;

namespace Town;

/// <summary>
/// A message in the guild's chat. Its colour says who sent it: paper for others, blue for the player, green for the guild itself; gold,
/// with a green button, for somebody who needs something. GuildItemChat.Bodies shows what each kind is about, and answers the buttons.
/// </summary>
public sealed partial class GuildItemChat : ListeningComponent
{
    public Node panelContent, panelTitle, panelHead, panelText, panelImage, panelHelp, panelOrder, panelButton, panelSysBtn,
        panelExBoard, panelSharedChest;
    public Image imageHead, imageSystem;
    public GuildItemBadge badge;
    public Text txtName, txtInfo, txtTime, txtDetail;

    readonly Alarm _alarm = new();
    GuildChatItem? _item;
    GuildChatView? _view;
    GuildUserShow? _userShowInfo;
    InvitationAnswers _answers;
    Repeat? _clock;

    /// <summary>Tells the message that it shows from all others.</summary>
    public string? Id => _item?.GetItemHash();

    static string Self => moduleUser.userId;

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    protected override void OnCreated()
    {
        _answers = new(btnAccept, btnReject);
        Equip();
        Listen(EventConfig.BAG_INFO_UPDATE, () => { if (_item is { IsResReq: true } or { IsExBoard: true }) ShowBody(_item); });
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_RESREQ_CHANGE, () => { if (_item is { IsResReq: true }) ShowBody(_item); });
        Listen(moduleHomeEvent, ModuleHomeEvent.EVENT_SHARED_CHEST_UPDATE, (_, chest) =>
        {
            if (_item is { IsSharedChest: true } && chest is [var id, _] && $"{id}" == _item.sharedChest!.chestId) ShowBody(_item);
        });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _answers?.Stop();
        _alarm.Stop();
    }

    public void SetData(GuildChatItem item, GuildChatView view)
    {
        _item = item;
        _view = view;
        _answers.Stop();
        _alarm.Stop();
        _clock?.Stop();
        _clock = Repeat(() => txtTime.Value = TimeManager.Instance.FormatSendTime(item.time), 0, 1);
        _userShowInfo = SenderOf(item);
        bool isSelf = _userShowInfo?.gId == Self && !item.IsInviteReceive,
            needs = item.IsResReq || item.IsOrderReq || item.IsExBoard || item.IsSharedChest;
        foreach (var look in Node.All<Styles>(inactiveToo: true))
            look.Apply(item.IsSystem ? "system" : isSelf ? "self" : needs ? "help" : "other");
        foreach (var part in (ReadOnlySpan<Node>)[panelText, panelImage, panelHelp, panelOrder, panelButton, panelSysBtn,
                panelExBoard, panelSharedChest])
            part.SetActive(false);
        Node.SetActive(true);
        panelHead.SetActive(_userShowInfo is not null);
        badge.Node.SetActive(item.IsInviteReceive);
        imageSystem.Node.SetActive(item.IsSystem);
        txtName.Value = txtInfo.Value = txtDetail.Value = "";
        bool hasMenu = !isSelf && (item.IsText || item.IsEmoj || item.IsJoin || item.IsLeave || item.IsKickoutOther || item.IsRole);
        panelContent.OnTap(hasMenu ? ShowMenu : null);
        ShowSender().Forget();
        ShowBody(item);
    }

    // ---- who says it

    static GuildUserShow? SenderOf(GuildChatItem item) => item.data switch
    {
        GuildChatDataText line => new(line.playerId, line.name, line.icon, line.role),
        GuildChatDataEmoj face =>
            moduleGuild.GetUserShowInfo(face.playerId) is { name: not "" } known ? known : new(face.playerId, face.name, "", 0),
        GuildChatDataJoin came => new(came.playerId, came.name, came.icon, came.role),
        GuildChatDataLeave left => new(left.playerId, left.name, left.icon, left.role),
        // The role in the message is that of the other member.
        GuildChatDataRole change => new(change.playerId, change.name, change.icon, moduleGuild.GetMemberInfo(change.playerId)?.role ?? 0),
        GuildChatDataKickoutOther kick => new(kick.playerId, kick.name, kick.icon, kick.role),
        GuildChatDataExBoard swap => new(swap.playerId, swap.name, swap.icon, swap.role),
        GuildChatDataResReq wish => moduleGuild.GetUserShowInfo(wish.playerId),
        GuildChatDataOrderReq order => moduleGuild.GetUserShowInfo(order.playerId),
        GuildChatDataSharedChest chest => moduleGuild.GetUserShowInfo(chest.playerId),
        GuildChatDataApplyRecive applicant => new(applicant.accountId, applicant.name, applicant.icon, 0),
        _ => null
    };

    /// <summary>Shows who has sent the message. Somebody who is neither a member nor a friend has to be fetched first.</summary>
    async Task ShowSender()
    {
        if (_userShowInfo is not { } sender || sender.gId == "") return;
        if (!sender.IsComplete())
        {
            if (await Here(moduleGuild.GetAccountInfo(sender.gId)) is not { } account || _userShowInfo != sender) return;
            sender = _userShowInfo = GuildUserShow.From(account);
        }
        imageHead.SetFace(sender.icon);
        txtName.Value = NameOf(sender.gId, sender.name);
        if (txtInfo.Value == "") txtInfo.Value = ModuleGuild.GetRoleDesc(sender.role);
    }

    static string NameOf(string playerId, string name) => playerId == Self ? UtilsFunc.I18n("ui.guild.msg.you") : name;

    /// <summary>Opens the menu for the player who has sent the message.</summary>
    void ShowMenu()
    {
        if (_userShowInfo is { } sender) _view!.menu.Show(sender.gId, sender.name, GuildChatView.Show, panelContent, -100);
    }
}
