using System.Globalization;

namespace Town;

/// <summary>Members of single features' records that need the running client: its tables, texts, clock or settings.</summary>
public static class FeatureReplies
{
    // ---- guild

    /// <summary>What a member still wants help with.</summary>
    public static RespCommon.GuildChatDataOrderReq.ReqType GetReqType(this RespCommon.GuildChatDataOrderReq request)
    {
        double now = ZOZire.moduleNet.sysTime;
        return (now < request.shipExpireTime, now < request.trainExpireTime) switch
        {
            (true, true) => RespCommon.GuildChatDataOrderReq.ReqType.Both,
            (true, false) => RespCommon.GuildChatDataOrderReq.ReqType.Ship,
            (false, true) => RespCommon.GuildChatDataOrderReq.ReqType.Train,
            _ => RespCommon.GuildChatDataOrderReq.ReqType.None
        };
    }

    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActData task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTasking task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);
    public static TplGuildActivityTask? GetTaskTpl(this RespCommon.RespGuildActTaskLog task) =>
        ZOZire.moduleGuildAct.GetTaskTpl(task.taskId, task.logicTaskId);

    extension(RespDreamStarPlate.Background background)
    {
        /// <summary>Whether it is marked as new. This is kept on this machine for each player.</summary>
        public bool isNew
        {
            get => UtilsFunc.GetInt("dreamStarPlateBackgroundNew_" + background.tplId) == 1;
            set => UtilsFunc.SetInt("dreamStarPlateBackgroundNew_" + background.tplId, value ? 1 : 0);
        }
    }

    // ---- garden, activities, draws

    extension(RespGarden.SeedData seed)
    {
        public int sort => ZOZire.moduleTpl.GetGardenHybridizationFormulaTpl(seed.parentTplId)?.sort ?? 0;
    }

    /// <summary>1 if the reward of this step has been taken, otherwise 0. Code that changes the mask has to set needCalculate.</summary>
    public static int GetScoreRewardStatus(this RespComeBackData comeBack, string comebackId, int index)
    {
        if (comeBack.needCalculate)
        {
            int steps = ZOZire.moduleTpl.GetComeBackBaseTpl(comebackId)?.rewardScores.Length ?? 0;
            (comeBack.status, comeBack.needCalculate) = (Claims.Decode(comeBack.scoreRewardsIdx, steps), false);
        }
        return comeBack.status[index];
    }

    public static string GetParam(this RespAnniversaryStats.StatsParam param) => param.type switch
    {
        // A number comes as "1,500"; what has no comma may be a name.
        "count" when param.value.Contains(',')
            && long.TryParse(param.value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out long count) =>
                UtilsFunc.Number(count),
        "count" or "descId" => param.value,
        "nameId" => UtilsFunc.I18n(param.value),
        "percent" when double.TryParse(param.value, CultureInfo.InvariantCulture, out double share) => UtilsFunc.Percent(share, "0.##"),
        _ => ""
    };

    public static void PrintObj(this RespLimitStore.LimitStoreData goods) =>
        Log.Info($" scheduleId:{goods.scheduleId} goodsId:{goods.goodsId} buyTimes:{goods.buyTimes}");

    public static void PrintObj(this RespLimitStore.LimitStoreGoods bought) => bought.goods.PrintObj();

    // ---- slot machine: damage takes stars away, and a special building also falls back a stage

    extension(RespSlot.Building building)
    {
        public TplSlotMachineBuilding? tpl => building._tpl ??= ZOZire.moduleTpl.GetSlotMachineBuildingTpl(building.tplId);

        /// <summary>All stars of the building, including those of finished stages.</summary>
        public int totalStars => building.stars + (building.tpl?.starStages.Take(building.stage).Sum() ?? 0);

        public int actualStage => !ZOZire.moduleSlot.IsSpecialBuilding(building.tplId) ? building.stage
            : building.tpl is null ? 0 : ZOZire.moduleSlot.GetBuildStageByStar(building.tplId, building.totalStars - building.damage);

        public int actualStars => !ZOZire.moduleSlot.IsSpecialBuilding(building.tplId) ? building.stars - building.damage
            : building.tpl is not { } tpl ? 0 : building.totalStars - building.damage - tpl.starStages.Take(building.actualStage).Sum();

        /// <summary>How many stars the current stage takes; 0 after the last one.</summary>
        public int stageStars => building.tpl?.starStages.ElementAtOrDefault(building.actualStage) ?? 0;
    }
}
