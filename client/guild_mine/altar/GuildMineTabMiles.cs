namespace Town;

/// <summary>A page with milestones: the first member to reach one wins its reward for the whole guild.</summary>
public sealed class GuildMineTabMiles : GuildMineTabBase
{
    public GridView list_view;

    List<string> _list = [];

    protected override void OnEnabled()
    {
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_MILEPOST_UPDATE, Refresh);
        _list = moduleGuildMine.GetSortMileTplList();
        Refresh();
        if (IsOver && moduleGuildMine.HasMilepostReward()) moduleGuildMine.GuildMineGetAllMilepostReward().Forget();
    }

    /// <summary>Shows the milestones in the order that they had when the page opened,
    /// so that none jumps away from under a finger.</summary>
    void Refresh() => list_view.Show<GuildMineMilesItem>(_list.Count, (cell, i) => cell.SetData(_list[i]));
}

/// <summary>A milestone: what it is for, who was there first, and what everybody gets.</summary>
public sealed class GuildMineMilesItem : Component
{
    public Text lbl_name, lbl_desc, lbl_level, lbl_player_name;
    public Picture player_icon;
    public Node obj_level, btn_reward, obj_done, lbl_empty;
    public CommonItem[] rewards;

    public void SetData(string tplId)
    {
        if (moduleTpl.GetGuildMineMilepostTpl(tplId) is not { } row) return;
        var post = moduleGuildMine.GetGuildMineMilepostData(tplId);
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_desc.Value = UtilsFunc.I18n(row.desc);
        rewards.Show(row.RewardItems, static (cell, reward) => cell.SetData(reward));
        lbl_empty.SetActive(post is null);
        foreach (var part in (Node[])[player_icon.Node, lbl_player_name.Node, obj_level]) part.SetActive(post is not null);
        bool canClaim = post is { status: Claims.UNCLAIMED };
        btn_reward.SetActive(canClaim);
        obj_done.SetActive(post is not null && !canClaim);
        foreach (var place in (Node[])[btn_reward, Node])
            place.OnTap(canClaim ? () => moduleGuildMine.GuildMineGetMilepostReward(tplId).Forget() : null);
        if (post is not null) ShowFirst(post);
    }

    void ShowFirst(GuildMineMilepostData post)
    {
        bool isOwn = post.playerId == moduleUser.userId;
        player_icon.SetTexture((isOwn ? moduleUser.GetCurrentAccountIconTpl() : moduleUser.GetAccountIcon(post.icon))?.icon);
        (lbl_player_name.Value, lbl_level.Value) = isOwn
            ? (PlayerDataManager.Instance.Player?.UserName ?? post.name, $"{moduleUser.GetLevel()}")
            : (post.name, $"{post.level}");
        player_icon.Node.OnTap(isOwn || post.playerId == QMConfig.ACCOUNT_NPC ? null : () => RankOtherInfoView.Show(post.playerId));
    }
}

/// <summary>Says that the player was the first of their guild at a milestone, and leads to the letter about it.</summary>
public sealed class GuildMineMilepostPopView : LayoutBase
{
    public Text lbl_name;
    public Node mask, btn_close, btn_reward, btn_ok;

    public static void Show(string tplId) => Open<GuildMineMilepostPopView>(view => view.SetData(tplId));

    [Sample("milepost")] static void ShowSample() => Show(moduleTpl.guildMineMilepost[0].id);

    protected override void OnCreated() => btn_ok.OnTap(Hide);

    void SetData(string tplId)
    {
        var row = moduleTpl.GetGuildMineMilepostTpl(tplId);
        lbl_name.Value = UtilsFunc.I18n(row?.nameId ?? "");
        btn_reward.OnTap(() =>
        {
            // All milestones use the same letter, so the newest one is about this one.
            if (moduleMail.GetMailList()?.Where(mail => mail.mailId == row?.mailId).MaxBy(static mail => mail.sendTime) is { } letter)
            {
                Hide();
                MailboxView.Show(letter.gId);
            }
            else moduleView.ShowStaticTipsWithId("ui.guildmine.milepost.noletter");
        });
    }
}
