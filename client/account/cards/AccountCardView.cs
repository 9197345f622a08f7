namespace Town;

/// <summary>The card of a player: who it is, and what he has done. The own one can be changed, those of others are only read.</summary>
public abstract class AccountCardView : LayoutBase
{
    public Node mask, btnClose;
    public Image imgHead;
    public Text lblUserName, lblLevel, lblPLevel, txtGuildName;

    /// <summary>Signs of a garden and a guild, and what stands there without one.</summary>
    public Node imgPLevel, imgPLevelLocked, badgeGuild, badgeGuildLocked;
    public ListView gvBadge;
    public GridView gvStatics;

    protected override void OnCreated()
    {
        mask.OnTap(Hide);
        btnClose.OnTap(Hide);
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
        lblPLevel.Value = level is null ? UtilsFunc.I18n("ui.account.tips.nogarden") : $"{level}";
    }

    /// <param name="name">Null without a guild.</param>
    protected void ShowGuild(string? name)
    {
        badgeGuild.SetActive(name is not null);
        badgeGuildLocked.SetActive(name is null);
        txtGuildName.Value = name ?? UtilsFunc.I18n("ui.guild.act.shop.noguild");
    }

    /// <param name="other">None: the player himself.</param>
    protected void ShowFigures(RespCommon.OtherAccount? other)
    {
        var rows = ZOZire.moduleTpl.accountShowAttrs;
        gvStatics.Show<AccountShowAttrItem>(rows.Length, (cell, index) => cell.SetData(rows[index], other));
    }
}

/// <summary>One figure on a card.</summary>
public sealed class AccountShowAttrItem : Component
{
    public Image icon;
    public Text desc, value;

    public void SetData(TplAccountShowAttr tpl, RespCommon.OtherAccount? accountData)
    {
        icon.SetTexture(tpl.icon);
        desc.Value = UtilsFunc.I18n(tpl.desc);
        value.Value = $"{ValueOf(tpl, accountData)}{(tpl.isPercent == 1 ? "%" : "")}";
    }

    static long ValueOf(TplAccountShowAttr tpl, RespCommon.OtherAccount? other) => tpl.calType switch
    {
        "statistics" when other is null or { statistics: not null } => ZOZire.moduleUser.GetStatisticsDataByName(tpl.para1, other?.statistics),
        "advLevel" => other?.advLevel ?? 0,
        _ => 0
    };
}

/// <summary>A place for a badge on a card: worn, free or not yet there.</summary>
public sealed class AccountBadgeShowItem : Component
{
    public Image icon;
    public Node add, isLock;

    /// <param name="unlockTime">When another player earned it.</param>
    public void SetData(string id, int index, bool isOther, int unlockTime)
    {
        var tpl = ZOZire.moduleTpl.GetAccountBadgeTpl(id);
        bool isFree = tpl is null && !isOther && ZOZire.moduleUser.IsBadgeSlotUnlock(index);
        icon.SetTexture(tpl?.icon);
        icon.Node.SetActive(tpl is not null);
        add.SetActive(isFree);
        isLock.SetActive(tpl is null && !isOther && !isFree);
        Node.OnTap(isOther ? () => AccountBadgeShowView.Show(id, false, unlockTime) : isFree || tpl is not null ? AccountBadgeView.Show : () => ExplainLock(index));
    }

    static void ExplainLock(int index) =>
        GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.badge.field.unlock", ZOZire.moduleTpl.GetUnlockBadgeSlotLevel(index)), "ui.badgeunlock", "FFFFFF");
}
