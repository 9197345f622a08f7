namespace Town;

/// <summary>A tip with what the guild has done in a round. It opens once that is loaded.</summary>
public sealed class GuildActTipsData : GuildActTipsSimple
{
    public Text txtScore, txtAmount, txtChest;

    /// <param name="param">The round, from 0.</param>
    public override void Show(Node target, params object?[] param)
    {
        if (param is not [int round, ..]) return;
        if (round >= moduleGuildAct.GetActIndex()) moduleView.ShowStaticTipsWithId("ui.guild.act.season.later");
        else Fill(target, round).Forget();
    }

    async Task Fill(Node target, int round)
    {
        bool isRunning = round == moduleGuildAct.GetActIndex() - 1
            && moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active;
        var record =
            (isRunning ? await moduleGuildAct.GuildGetAllActivityData() : await moduleGuildAct.GetRounds())?.GetValueOrDefault(round);
        var level = await moduleGuildAct.GetGuildJoinLevelTpl(round);
        if (!target.Exists() || !target.Active) return;
        txtScore.Value = UtilsFunc.Number(record?.score ?? 0);
        txtAmount.Value = $"{record?.playerNum ?? 0}";
        txtChest.Value = $"{Math.Max(0, record?.scoreRewardNum ?? 0)}/{level?.scoreRewardNum ?? 0}";
        base.Show(target);
    }
}

/// <summary>A tip with the kinds of tasks that bring more for the whole season.</summary>
public sealed class GuildActTipsSeason : GuildActTipsSimple
{
    public Picture[] rawIcons;
    public Text[] txtDescs;

    protected override void OnCreated()
    {
        for (int i = 0; i < rawIcons.Length; i++)
        {
            if (moduleTpl.GetGuildActivityTaskTpl(ModuleGuildAct.IconTaskIds.ElementAtOrDefault(i) ?? "") is not { } task) continue;
            rawIcons[i].SetTexture(task.icon);
            txtDescs[i].Value = UtilsFunc.I18n(task.tipDesc);
        }
    }
}
