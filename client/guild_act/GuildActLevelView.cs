using static Town.RespCommon;

namespace Town;

/// <summary>The classes of boats, and how many tasks and chests each one allows.</summary>
public sealed class GuildActLevelView : LayoutBase
{
    public Node mask, btnClose;

    /// <summary>One for each class, from the lowest.</summary>
    public GuildActItemLevel[] items;

    public static void Show() => Open<GuildActLevelView>(static view =>
    {
        for (int i = 0; i < view.items.Length; i++) view.items[i].SetData(i + 1);
    });
}

/// <summary>A class of boats.</summary>
public sealed class GuildActItemLevel : Component
{
    public Picture rawIcon;
    public Text txtName, txtTask, txtReward;

    public void SetData(int level)
    {
        foreach (var look in Node.All<Styles>(inactiveToo: true))
            look.Apply(level == ZOZire.moduleGuild.GetGuildLevel() ? "self" : "other");
        if (ZOZire.moduleTpl.GetGuildActivityLevelTpl(level) is not { } row) return;
        rawIcon.SetTexture(row.icon);
        txtName.Value = UtilsFunc.I18n(row.nameId);
        txtTask.Value = $"{row.getTaskNum}";
        txtReward.Value = $"{row.scoreRewardNum}";
    }
}

/// <summary>The cups of a guild, by the class in which it won them.</summary>
public sealed class GuildActAchieveView : LayoutBase
{
    public Node mask, btnClose;

    /// <summary>One for each class, from the lowest.</summary>
    public GuildActItemAchieve[] items;

    [Sample("regatta-cups")] static void ShowOwn() => Show(ZOZire.moduleGuild.GetGuildId(), ZOZire.moduleGuild.GetGuildLevel());

    public static void Show(string guildId, int guildLevel) =>
        Open<GuildActAchieveView>(view => view._SetData(guildId, guildLevel).Forget());

    async Task _SetData(string guildId, int guildLevel)
    {
        Fill(null);
        if (await Here(ZOZire.moduleGuildAct.GuildGetAchievement(guildId)) is { } cups) Fill(cups);

        void Fill(Dictionary<int, RespGuildActAchieve>? cups)
        {
            for (int i = 0; i < items.Length; i++)
                items[i].SetData(i + 1, cups is null ? null : cups.GetValueOrDefault(i + 1) ?? new(), guildLevel);
        }
    }
}

/// <summary>The cups that a guild has won in one class.</summary>
public sealed class GuildActItemAchieve : Component
{
    public Picture rawIcon;
    public Text txtName, txtGold, txtSilver, txtCopper;

    /// <param name="cups">Null while they aren't known.</param>
    public void SetData(int level, RespGuildActAchieve? cups, int curLevel)
    {
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(level == curLevel ? "self" : "other");
        if (ZOZire.moduleTpl.GetGuildActivityLevelTpl(level) is not { } row) return;
        rawIcon.SetTexture(row.icon);
        txtName.Value = UtilsFunc.I18n(row.nameId);
        txtGold.Value = $"{cups?.num1}";
        txtSilver.Value = $"{cups?.num2}";
        txtCopper.Value = $"{cups?.num3}";
    }
}
