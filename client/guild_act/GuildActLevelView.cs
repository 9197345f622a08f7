using static Town.RespCommon;

namespace Town;

/// <summary>The leagues in which guilds compete, each with a larger boat, and how many tasks and chests each one allows.</summary>
public sealed class GuildActLevelView : LayoutBase
{
    public Node mask, btnClose;

    /// <summary>One for each league, from the lowest.</summary>
    public GuildActItemLevel[] items;

    public static void Show() => Open<GuildActLevelView>(static view =>
    {
        for (int i = 0; i < view.items.Length; i++) view.items[i].SetData(i + 1);
    });
}

/// <summary>A league in which guilds compete.</summary>
public sealed class GuildActItemLevel : Component
{
    public Picture rawIcon;
    public Text txtName, txtTask, txtReward;

    public void SetData(int level)
    {
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(level == moduleGuild.GetGuildLevel() ? "self" : "other");
        if (moduleTpl.GetGuildActivityLevelTpl(level) is not { } row) return;
        rawIcon.SetTexture(row.icon);
        txtName.Value = UtilsFunc.I18n(row.nameId);
        txtTask.Value = $"{row.getTaskNum}";
        txtReward.Value = $"{row.scoreRewardNum}";
    }
}

/// <summary>The trophies that a guild has won in contests, by the league in which it won them.</summary>
public sealed class GuildActAchieveView : LayoutBase
{
    public Node mask, btnClose;

    /// <summary>One for each league, from the lowest.</summary>
    public GuildActItemAchieve[] items;

    [Sample("regatta-cups")] static void ShowOwn() => Show(moduleGuild.GetGuildId(), moduleGuild.GetGuildLevel());

    public static void Show(string guildId, int guildLevel) =>
        Open<GuildActAchieveView>(view => view._SetData(guildId, guildLevel).Forget());

    async Task _SetData(string guildId, int guildLevel)
    {
        Fill(null);
        if (await Here(moduleGuildAct.GuildGetAchievement(guildId)) is { } cups) Fill(cups);

        void Fill(Dictionary<int, RespGuildActAchieve>? cups)
        {
            for (int i = 0; i < items.Length; i++)
                items[i].SetData(i + 1, cups is null ? null : cups.GetValueOrDefault(i + 1) ?? new(), guildLevel);
        }
    }
}

/// <summary>The trophies that a guild has won in one league.</summary>
public sealed class GuildActItemAchieve : Component
{
    public Picture rawIcon;
    public Text txtName, txtGold, txtSilver, txtCopper;

    /// <param name="cups">Null while they aren't known.</param>
    public void SetData(int level, RespGuildActAchieve? cups, int curLevel)
    {
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(level == curLevel ? "self" : "other");
        if (moduleTpl.GetGuildActivityLevelTpl(level) is not { } row) return;
        rawIcon.SetTexture(row.icon);
        txtName.Value = UtilsFunc.I18n(row.nameId);
        txtGold.Value = $"{cups?.num1}";
        txtSilver.Value = $"{cups?.num2}";
        txtCopper.Value = $"{cups?.num3}";
    }
}
