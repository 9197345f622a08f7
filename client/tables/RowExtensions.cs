namespace Town;

/// <summary>Members of rows that need the running client: other tables, texts, the player's state or the time of day.</summary>
public static class RowExtensions
{
    static int Offset => moduleNet.timeZoneOffsetSecond;

    extension(TplCompose recipe)
    {
        /// <inheritdoc cref="TplCompose.KindFor"/>
        public TplCompose.Type type => recipe.KindFor(moduleTpl.GetItemTpl(recipe.outputId.FirstOrDefault()));
    }

    // ---- orders

    /// <summary>The goods that an order asks for, in one line: "Eggx3,Milkx1".</summary>
    [ForScripts] public static string GetItemDesc(this TplOrderBoard order) => ItemDesc(order.castItemId, order.castItemNum);

    [ForScripts] public static string GetItemDesc(this TplOrderShip order) => ItemDesc(order.castItemId, order.castItemNum);

    static string ItemDesc(string[] ids, int[] nums) =>
        string.Join(',', ids.Zip(nums, static (id, num) => $"{moduleTpl.GetItemTpl(id)?.name}x{num}"));

    public static Player.OrderInfo AsPlayerOrderInfo(this TplOrderMap order) => new()
    {
        OrderId = order.id.ToInt(),
        NpcId = order.npcId.ToInt(),
        WithTools = order.rewardItemIds.Length > 0,
        FirstToolId = order.rewardItemIds.FirstOrDefault() ?? "",
        OrderLists = [.. order.castItemId.Zip(order.castItemNum,
            static (id, num) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = num })]
    };

    // ---- tasks: some give more, the further the player had come when the map was entered

    public static string[] GetRewardIds(this TplTaskMain task) => DynamicOf(task)?.rewardIds ?? task.rewardIds;

    public static int[] GetRewardNums(this TplTaskMain task) => DynamicOf(task)?.rewardNums ?? task.rewardNums;

    public static int[] GetRewardTypes(this TplTaskMain task) => DynamicOf(task)?.rewardTypes ?? task.rewardTypes;

    static TplTaskMainDynamic? DynamicOf(TplTaskMain task) =>
        task.relatedMapId == "" ? null : moduleTpl.GetDynamicTpl<TplTaskMainDynamic>(task.id, task.relatedMapId);

    // ---- times, written in the server's time zone

    public static int GetStartTime(this TplMapBuildingLimit limit) => Season(limit.startTime, limit.endTime).Start;

    public static int GetEndTime(this TplMapBuildingLimit limit) => Season(limit.startTime, limit.endTime).End;

    public static int GetStartTime(this TplLimitBuildingCompose limit) => Season(limit.startTime, limit.endTime).Start;

    public static int GetEndTime(this TplLimitBuildingCompose limit) => Season(limit.startTime, limit.endTime).End;

    static (int Start, int End) Season(string start, string end) => Seasons.Times(Now, Offset, start, end);

    public static bool ContainsNow(this TplRealNameConfirmHoliday holiday, int systime) =>
        StartOf(holiday.startTime) < systime && systime <= EndOf(holiday.endTime);

    /// <summary>Whether this age group must not play now. The ban ends at midnight at the latest.</summary>
    public static bool IsOverLogoutStartTime(this TplRealNameConfirm group)
    {
        if (group.logoutStartTime == "" || group.logoutTotalTime == 0) return false;
        int now = Now;
        int start = UtilsFunc.GetTimeStampWithSecond(UtilsFunc.GetDateStringWithYearInServer(now, Offset)[..11] + group.logoutStartTime,
            Offset);
        return start <= now && now < start + group.logoutTotalTime;
    }

    static int StartOf(string time) =>
        time.Length > 10 ? UtilsFunc.GetTimeStampWithSecond(time, Offset) : UtilsFunc.GetTimeStamp(time, Offset);

    static int EndOf(string time) => UtilsFunc.GetTimeStampWithSecond(time.Length == 10 ? time + " 23:59:59" : time, Offset);

    // ---- rewards

    extension(WithRewards row)
    {
        /// <summary>The rewards as cells show them.</summary>
        public RewardItemData[] RewardItems =>
            [.. QMConvert.ConvertRewardTplData2RewardItemDataList(row.rewardTypes, row.rewardIds, row.rewardNums)];
    }

    // ---- shops

    extension(TplLimitStoreGoods goods)
    {
        /// <summary>Whether the player may buy it: items may need a level and a building at home.</summary>
        public bool IsUnlocked => goods.IsSoldTo(moduleUser.GetLevel(),
            static building => moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), building));
    }

    extension(TplPayTimeLimit pack)
    {
        public List<RewardItemData> rewards =>
            QMConvert.ConvertRewardTplData2RewardItemDataList(pack.rewardTypes, pack.rewardIds, pack.rewardNums);
    }

    extension(TplRiftShopGoods goods)
    {
        public RewardItemData rewardItem => new(goods.rewardIds[0], goods.rewardTypes[0], goods.rewardNums[0]);

        public RewardItemData bigRewardItem => new(goods.rewardIds[0], goods.rewardTypes[0], goods.rewardNums[0], useBigIcon: true);
    }

    /// <summary>What an advert gives: the more was spent in the rift's shop, the better.</summary>
    public static TplRiftShopGoods GetAdGoodsTpl(this TplRiftBase rift) => new()
    {
        id = "adGoods",
        libId = "adLib",
        costNum = -1,
        rewardIds = [rift.AdItem(moduleRift.shopCost)],
        rewardNums = [1],
        rewardTypes = [QMConfig.MAPITEM_TYPE_ITEM],
        times = 1
    };

    // ---- texts

    public static string GetTaskDesc(this TplGuildActivityTask task) =>
        moduleLang.FormatText(task.desc,
            [.. new[] { task.desc1, task.desc2 }.Select(static key => key == "" ? "" : moduleLang.GetText(key))]);

    public static string GetProfiteerTypeLanguageId(this TplGuildMineBuff buff) =>
        buff.profiteerType is QMConfig.GUILDMINE_BUFFTYPE_GREEDY or QMConfig.GUILDMINE_BUFFTYPE_INDIFFERENT
                or QMConfig.GUILDMINE_BUFFTYPE_INHERENT or QMConfig.GUILDMINE_BUFFTYPE_NORMAL
            ? UtilsFunc.I18n("ui.guildmine.buff." + buff.profiteerType)
            : "";
}
