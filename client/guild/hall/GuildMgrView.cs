/*
 * Shows one member and lets the player pick another role or remove them. SetData fills the window
 * and picks the present role; Choose keeps the pick in _role, and Save sends it only if it differs
 * from what moduleGuild holds. While the window is open, each member update checks whether the
 * player may still change this role.
 */
namespace Town;

/// <summary>Gives a member another role, or removes them from the guild.</summary>
public sealed class GuildMgrView : LayoutBase, IForMembers
{
    public Node mask, btnClose, btnKick, btnSave;
    public Text txtLevel, txtName, txtRole, txtNote;
    public Image imageHead;

    /// <summary>One for each role, from member to leader.</summary>
    public Node[] toggles;

    string _userId = "";
    int _role;

    [Sample("circle-role")] static void ShowFirst() => ShowAny().Forget();

    static async Task ShowAny()
    {
        await moduleGuild.CheckPush();
        Show(moduleGuild.GetMembers(sort: true, includeSelf: false)
            .First(static member => moduleGuild.CanChangeRole(member.accountId)).accountId);
    }

    public static void Show(string userId) => Open<GuildMgrView>(view => view.SetData(userId), about: userId);

    protected override void OnCreated()
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            // Roles count from 1 and toggles from 0, so toggles[0] picks role 1. The copy keeps
            // each handler's own number after the loop has moved on.
            int role = i + 1;
            toggles[i].OnTap(() => Choose(role));
        }
        btnSave.OnTap(Save);
        btnKick.OnTap(() => HideIf(moduleGuild.ConfirmKickout(_userId)));
    }

    public override void OnShow() => Listen(moduleGuild, ModuleGuild.EVENT_GUILD_MEMBER_UPDATE, () =>
    {
        if (!moduleGuild.CanChangeRole(_userId)) Expire(); // the member has left, or the player's own role has changed
    });

    /// <summary>Shows a member. Closes the window if they have left the guild meanwhile.</summary>
    public void SetData(string userId)
    {
        _userId = userId;
        if (moduleGuild.GetMemberInfo(userId) is not { } member)
        {
            Hide();
            return;
        }
        txtLevel.Value = $"{member.level}";
        txtName.Value = member.name;
        txtRole.Value = ModuleGuild.GetRoleDesc(member.role);
        imageHead.SetFace(member.icon);
        // Roles that the player may not give to this member are hidden, by the same shift of 1.
        for (int i = 0; i < toggles.Length; i++) toggles[i].SetActive(moduleGuild.CanSetRoleTo(userId, i + 1));
        btnKick.SetActive(moduleGuild.CanKickout(userId));
        // Comes last, because Choose reads the name from txtName and the member from _userId.
        Choose(member.role);
    }

    void Choose(int role)
    {
        _role = role;
        for (int i = 0; i < toggles.Length; i++)
            foreach (var look in toggles[i].All<Styles>(inactiveToo: true)) look.Apply(i + 1 == role ? "on" : "off");
        // Grey while the pick equals the present role, as there is nothing to save.
        btnSave.Grey(role == moduleGuild.GetMemberRole(_userId));
        txtNote.Node.SetActive(role == QMConfig.GUILD_ROLE_LEADER);
        txtNote.Value = UtilsFunc.I18n("ui.guild.menu.lantern", txtName.Value);
    }

    async Task Save()
    {
        // The role is looked up again, since it may have changed after the pick; if nothing is
        // left to change, the window closes without a request.
        if (_role == moduleGuild.GetMemberRole(_userId)) Hide();
        else await HideIf(moduleGuild.GuildChangeRole(_userId, _role));
    }
}
