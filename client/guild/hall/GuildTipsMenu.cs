namespace Town;

/// <summary>The menu for another player who was tapped in one of the guild's windows: visit, view, change the role, remove.</summary>
public sealed class GuildTipsMenu : GuildTips
{
    public Node btnVisit, btnView, btnRole, btnKick;
    public Text txtName;

    string _userId = "";
    Action? _onBack;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnVisit.OnTap(() => After(() => moduleOtherUser.ViewHomeMap(_userId, Return, isGarden: false)));
        btnView.OnTap(() => After(() => AccountOtherInfoView.Show(_userId).Forget()));
        btnRole.OnTap(() => After(() =>
        {
            if (moduleGuild.CanChangeRole(_userId)) GuildMgrView.Show(_userId);
            else moduleView.ShowStaticTipsWithId("ui.guild.permission.denied");
        }));
        btnKick.OnTap(() => After(() => moduleGuild.ConfirmKickout(_userId).Forget()));
    }

    /// <param name="onBack">Opens the current window again after a visit.</param>
    /// <param name="item">What was tapped. The menu opens at its right edge.</param>
    public void Show(string userId, string userName, Action onBack, Node item, float offsetX)
    {
        if (userId == "" || userId == moduleUser.userId)
        {
            Hide();
            return;
        }
        _userId = userId;
        _onBack = onBack;
        txtName.Value = userName;
        btnRole.SetActive(moduleGuild.CanChangeRole(userId));
        btnKick.SetActive(moduleGuild.CanKickout(userId));
        var area = item.Rect.Area;
        Open(item.ToWorld(new(area.Max.X + offsetX, (area.Min.Y + area.Max.Y) / 2, 0)));
    }

    void After(Action action)
    {
        Hide();
        action();
    }

    void Return()
    {
        var back = _onBack;
        _onBack = null;
        back?.Invoke();
    }
}
