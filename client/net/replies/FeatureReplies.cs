using System.Globalization;

namespace Town;

/// <summary>Members of single features' records that need the running client: its tables, texts, clock or settings.</summary>
public static class FeatureReplies
{
    // ---- guild

    /// <summary>What a member still wants help with.</summary>
    [ForScripts] public static RespCommon.GuildChatDataOrderReq.ReqType GetReqType(this RespCommon.GuildChatDataOrderReq request)
    {
        int now = Now;
        return (now < request.shipExpireTime, now < request.trainExpireTime) switch
        {
            (true, true) => RespCommon.GuildChatDataOrderReq.ReqType.Both,
            (true, false) => RespCommon.GuildChatDataOrderReq.ReqType.Ship,
            (false, true) => RespCommon.GuildChatDataOrderReq.ReqType.Train,
            _ => RespCommon.GuildChatDataOrderReq.ReqType.None
        };
    }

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
        public int sort => moduleTpl.GetGardenHybridizationFormulaTpl(seed.parentTplId)?.sort ?? 0;
    }

    /// <summary>1 if the reward of this step has been taken, otherwise 0. Code that changes the mask has to set needCalculate.</summary>
    public static int GetScoreRewardStatus(this RespComeBackData comeBack, string comebackId, int index)
    {
        if (comeBack.needCalculate)
        {
            int steps = moduleTpl.GetComeBackBaseTpl(comebackId)?.rewardScores.Length ?? 0;
            comeBack.status = Claims.Decode(comeBack.scoreRewardsIdx, steps);
            comeBack.needCalculate = false;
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

    [ForScripts] public static void PrintObj(this RespLimitStore.LimitStoreGoods bought) => bought.goods.PrintObj();
}
