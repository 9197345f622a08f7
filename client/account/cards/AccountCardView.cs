namespace Town;

/// <summary>The card of a player: who they are, and what they have done. Players can change their own card,
/// but only read those of others.</summary>
public abstract class AccountCardView : LayoutBase
{
    public Node mask, btnClose;
    public Image imgHead;
    public Text lblUserName, lblLevel, lblPLevel, txtGuildName;

    /// <summary>The sign for a garden, and what is shown instead if there is no garden or no guild.</summary>
    public Node imgPLevel, imgPLevelLocked, badgeGuildLocked;

    /// <summary>Explains the garden's level.</summary>
    public Node tipsAreaPLevel;

    public GuildItemBadge badgeGuild;
    public ListView gvBadge;
    public GridView gvStatics;

    /// <summary>Shown on the card of another player who wears no badges. The player's own card has places for them.</summary>
    public Node txtNoBadge;

    /// <summary>Tabs for the player's statistics and for their star plate. Without a plate there are no tabs.</summary>
    public Node tabs, obj_achievement, obj_astrolabe;
    public ToggleTag toggle_achievement, toggle_astrolabe;
    public DreamStarPlateItem plate;

    /// <summary>0 for the statistics, 1 for the star plate.</summary>
    protected int _index;

    protected abstract RespDreamStarPlate.Plate? Plate { get; }

    protected override void OnCreated()
    {
        toggle_achievement.obj.OnTap(() => Choose(0));
        toggle_astrolabe.obj.OnTap(() => Choose(1));

        void Choose(int index)
        {
            if (index != _index) RefreshSelect(index);
        }
    }

    protected virtual void RefreshSelect(int index)
    {
        bool hasPlate = Plate is { level: > 0 };
        _index = hasPlate ? index : 0;
        tabs.SetActive(hasPlate);
        toggle_achievement.Show(_index == 0);
        toggle_astrolabe.Show(_index == 1);
        obj_achievement.SetActive(_index == 0);
        obj_astrolabe.SetActive(_index == 1);
        if (_index == 0) return;
        plate.Show(Plate, this is AccountInfoView);
    }

    protected void ShowIcon(TplAccountIcon? tpl)
    {
        if (tpl is not null) imgHead.SetTexture(tpl.icon);
    }

    /// <param name="level">Null without a garden.</param>
    protected void ShowGarden(int? level)
    {
        imgPLevel.SetActive(level is not null);
        imgPLevelLocked.SetActive(level is null);
        lblPLevel.Value = $"{level}";
        Explain(tipsAreaPLevel, level is null ? "ui.account.tips.nogarden" : "ui.account.tips.gardenlevel");
    }

    static void Explain(Node area, string text) => moduleView.BindCommonTips(area, "", UtilsFunc.I18n(text), descHex: "A45417");

    /// <param name="name">Null without a guild.</param>
    protected void ShowGuild(string? name, string badge, int level)
    {
        badgeGuild.Node.SetActive(name is not null);
        badgeGuildLocked.SetActive(name is null);
        if (name is not null) badgeGuild.SetData(badge, level);
        txtGuildName.Value = name ?? UtilsFunc.I18n("ui.guild.act.shop.noguild");
    }

    /// <param name="other">Null for the player's own card.</param>
    protected void ShowFigures(RespCommon.OtherAccount? other)
    {
        var rows = moduleTpl.accountShowAttrs;
        gvStatics.Show<AccountShowAttrItem>(rows.Length, (cell, index) => cell.SetData(rows[index], other));
    }
}

/// <summary>One statistic on a card.</summary>
public sealed class AccountShowAttrItem : Component
{
    public Image icon;
    public Text desc, value;

    public void SetData(TplAccountShowAttr tpl, RespCommon.OtherAccount? accountData)
    {
        icon.SetTexture(tpl.icon);
        desc.Value = UtilsFunc.I18n(tpl.desc);
        value.Value = tpl.isPercent == 1 ? UtilsFunc.Percent(ValueOf(tpl, accountData)) : $"{ValueOf(tpl, accountData)}";
    }

    static long ValueOf(TplAccountShowAttr tpl, RespCommon.OtherAccount? other) => tpl.calType switch
    {
        "statistics" when other is null or { statistics: not null } => moduleUser.GetStatisticsDataByName(tpl.para1, other?.statistics),
        "advLevel" => other?.advLevel ?? moduleAchievement.GetAdvLevelData().level,
        _ => 0
    };
}

/// <summary>A place for a badge on a card: taken, free or not unlocked yet.</summary>
public sealed class AccountBadgeShowItem : Component
{
    public Image icon;
    public Node add, isLock;

    /// <param name="unlockTime">When another player earned it.</param>
    public void SetData(string id, int index, bool isOther, int unlockTime)
    {
        var tpl = moduleTpl.GetAccountBadgeTpl(id);
        Node.SetActive(tpl is not null || !isOther);
        bool isFree = tpl is null && !isOther && moduleUser.IsBadgeSlotUnlock(index);
        icon.SetTexture(tpl?.icon);
        icon.Node.SetActive(tpl is not null);
        add.SetActive(isFree);
        isLock.SetActive(tpl is null && !isOther && !isFree);
        Node.OnTap(isOther ? () => AccountBadgeShowView.Show(id, isSelf: false, unlockTime)
            : isFree || tpl is not null ? AccountBadgeView.Show
            : () => ExplainLock(Node, index));
    }

    static void ExplainLock(Node place, int index) =>
        GUIManager.Instance.HUDController?.AddStaticTipsStay(
            UtilsFunc.I18n("ui.badge.field.unlock", moduleTpl.GetUnlockBadgeSlotLevel(index)), "ui.badgeunlock", "FFFFFF", place);
}
