/*
 * Opens further tables by the same few routes as the rest of the class: Sorted for a whole table,
 * Row for one row by key, Group for the rows that share a parent, and Part for a row known by its
 * parent and a number. Several tables here can also be reached through look-ups with narrower
 * rules, which filter by time, level or library; the members here give the plain rows. Nothing is
 * kept in fields, as each call goes to the tables object again. Arrays from Group are null when
 * the parent is unknown.
 */
namespace Town;

// For scripts: look-ups that the game itself doesn't need.
public partial class ModuleTemplate
{
    public TplAchievementStage[] achievementStageTpls => Sorted<TplAchievementStage>();
    public TplActivityIllustration[] activityIllustrationTpls => Sorted<TplActivityIllustration>();
    public TplActivityGiftSign[] activityGiftSign => Sorted<TplActivityGiftSign>();
    public TplSeasonPassReward[] seasonPassReward => Sorted<TplSeasonPassReward>();
    public TplMinionGossip[] minionGossips => Sorted<TplMinionGossip>();
    public TplMinionInteractive[] minionInteractives => Sorted<TplMinionInteractive>();
    public TplMapBuildingAppearance[] mapBuildingAppearance => Sorted<TplMapBuildingAppearance>();
    public TplMapBuildingChange[] mapBuildingChange => Sorted<TplMapBuildingChange>();
    public TplGuildMineToolsAttr[] guildMineToolsAttr => Sorted<TplGuildMineToolsAttr>();
    public TplDropList[] dropLists => Sorted<TplDropList>();
    public TplRewardLib[] rewardLib => Sorted<TplRewardLib>();
    /// <summary>
    /// Holds the chests of the table only. GetMapChestTpl also asks the gift module, so it can find
    /// a chest that is missing from this array.
    /// </summary>
    public TplMapChest[] mapChests => Sorted<TplMapChest>();
    public TplMapResource[] mapResources => Sorted<TplMapResource>();
    /// <summary>
    /// The offers of all libraries, including repeated ones for the same goods, of which
    /// GetPayPreferentialTplsByLibId keeps just the first.
    /// </summary>
    public TplPayPreferential[] payPreferentials => Sorted<TplPayPreferential>();
    /// <summary>
    /// Includes the recipes with several outputs, which GetComposeTplsByOutput leaves out.
    /// </summary>
    public TplCompose[] composes => Sorted<TplCompose>();
    public TplHelpItem[] helpItem => Sorted<TplHelpItem>();
    public TplTaskMain[] taskMains => Sorted<TplTaskMain>();
    public TplTaskScore[] taskScores => Sorted<TplTaskScore>();

    public TplAccountShowAttr? GetAccountShowAttrTpl(object? key) => Row<TplAccountShowAttr>(key);
    public TplInputUserTaskShow? GetInputUserTaskShowTpl(object? key) => Row<TplInputUserTaskShow>(key);
    public TplGiftOnline? GetGiftOnlineTpl(object? key) => Row<TplGiftOnline>(key);
    public TplActivityGiftSign? GetActivityGiftSignTpl(object? key) => Row<TplActivityGiftSign>(key);
    public TplAdventurerTarget? GetAdventurerTargetTpl(object? key) => Row<TplAdventurerTarget>(key);
    public TplMapBuildingDynamic? GetMapBuildingDynamicTpl(object? key) => Row<TplMapBuildingDynamic>(key);
    public TplMapBuildingPartBuild? GetMapBuildingPartBuildTpl(object? key) => Row<TplMapBuildingPartBuild>(key);
    public TplWishingPoolBonusReward? GetWishingPoolBonusReward(object? key) => Row<TplWishingPoolBonusReward>(key);
    public TplLotteryTurntableReward? GetLotteryTurntableRewardTpl(object? key) => Row<TplLotteryTurntableReward>(key);
    public TplRewardTurntableTargetLib? GetRewardTurntableTargetLibTpl(object? key) => Row<TplRewardTurntableTargetLib>(key);
    public TplGardenPlantLib? GetGardenPlantLibTpl(object? key) => Row<TplGardenPlantLib>(key);
    public TplGuildGoods? GetGuildGoodsTpl(object? key) => Row<TplGuildGoods>(key);
    public TplGuildMineCellarQuestion? GetGuildMineCellarQuestionTpl(object? key) => Row<TplGuildMineCellarQuestion>(key);
    public TplGuildMineToolsAttr? GetGuildMineToolsAttrTpl(object? key) => Row<TplGuildMineToolsAttr>(key);
    public TplGuildMineTarget? GetGuildMineTargetTpl(object? key) => Row<TplGuildMineTarget>(key);
    public TplHomeEventTrigger? GetHomeEventTriggerTpl(object? key) => Row<TplHomeEventTrigger>(key);
    public TplDropList? GetDropListTpl(object? key) => Row<TplDropList>(key);
    public TplActivityMapLuckHunting? GetActivityMapLuckHuntingTpl(object? key) => Row<TplActivityMapLuckHunting>(key);
    /// <summary>
    /// By the row's own key. To find what a series of taps sets off on a map, use
    /// GetInteractionTpl.
    /// </summary>
    public TplInteractive? GetInteractiveTpl(object? key) => Row<TplInteractive>(key);
    public TplWaterSortingLevel? GetWaterSortingLevelTpl(object? key) => Row<TplWaterSortingLevel>(key);
    /// <summary>
    /// By the row's own key and without regard to the time, so it also gives a row whose period is
    /// over or hasn't begun; GetLimitComposeTplByBuildingId checks that.
    /// </summary>
    public TplLimitBuildingCompose? GetLimitBuildingCompose(object? key) => Row<TplLimitBuildingCompose>(key);
    public TplOrderBoardReward? GetOrderBoardRewardTpl(object? key) => Row<TplOrderBoardReward>(key);
    public TplSlotMachineShopItem? GetSlotMachineShopItemTpl(object? key) => Row<TplSlotMachineShopItem>(key);
    public TplMsgBoardSystem? GetMsgBoardSystemTpl(object? key) => Row<TplMsgBoardSystem>(key);
    public TplMsgBoardReward? GetMsgBoardRewardTpl(object? key) => Row<TplMsgBoardReward>(key);
    public TplHelpItem? GetHelpItemTpl(object? key) => Row<TplHelpItem>(key);
    /// <summary>
    /// Reads the same table in the same way as GetNPCTaskTpl; the names differ only in their
    /// capitals, so a change to one should be weighed for the other.
    /// </summary>
    public TplNPCTask? GetNpcTaskTpl(object? key) => Row<TplNPCTask>(key);
    public TplFavorabilityLevel? GetFavorabilityLevelTpl(object? key) => Row<TplFavorabilityLevel>(key);
    public TplMemoir? GetMemoirTpl(object? key) => Row<TplMemoir>(key);
    public TplQuestion? GetQuestionTpl(object? key) => Row<TplQuestion>(key);
    public TplTaskMainDynamic? GetTaskMainDynamicTpl(object? key) => Row<TplTaskMainDynamic>(key);
    /// <summary>
    /// One row by its own key, whereas GetExchangeBoardLibByLibId gives all rows that share a
    /// libId.
    /// </summary>
    public TplExchangeBoardLib? GetExchangeBoardLibTpl(object? key) => Row<TplExchangeBoardLib>(key);
    public TplExchangeBoardReward? GetExchangeBoardRewardTpl(object? key) => Row<TplExchangeBoardReward>(key);

    /// <inheritdoc cref="PassPages.Find"/>
    public TplSeasonPassReward? GetSeasonPassRewardTplByLevel(string groupId, int level, bool isAdvance) =>
        PassPages.Find(_tables, groupId, level, isAdvance);

    /// <summary>
    /// Lowest partitionId first.
    /// </summary>
    public TplMapBuildingPartition[]? GetMapBuildingPartitionTplsByBuildId(string buildId) =>
        Group<TplMapBuildingPartition>(static row => row.buildingId, static row => row.partitionId)[buildId];

    /// <summary>
    /// Lowest stage first. The index is a place in this order and not the stage number: stages 1, 2
    /// and 4 would stand at 0, 1 and 2.
    /// </summary>
    public TplMapBuildingPartStage[]? GetMapBuildingPartStageTplsByDictId(string dictId) =>
        Group<TplMapBuildingPartStage>(static row => row.dictId, static row => row.stage)[dictId];

    /// <summary>
    /// The key is a groupId, not the id of a row. No sort key is passed, so the order is whatever
    /// Group keeps.
    /// </summary>
    public TplMapBuildingChange[]? GetSMapBuildingChangeTpls(object? key) => Group<TplMapBuildingChange>(static row => row.groupId)[key];

    /// <summary>
    /// Unlike the overload with one argument, this takes the id of the drop list and the place
    /// within it, not the row's own key. GetDropLists gives all places at once.
    /// </summary>
    public TplDropList? GetDropListTpl(object? id, int order) => Part<TplDropList>(id, order, per: 1000);

    /// <summary>All that a drop list may give, in its order.</summary>
    public TplDropList[]? GetDropLists(object? id) => Group<TplDropList>(static row => row.dropListId, static row => row.order)[id];

    /// <summary>The resources of one type and size.</summary>
    public int[]? GetMapResList(int type, int sizeX, int sizeY) => _tables.ResourcesOf(type, sizeX, sizeY);

    /// <summary>
    /// A group of 0 means that the resource belongs to none, so such rows get a null key instead of
    /// being gathered under 0. With A in group 0 and B and C in group 7, asking for 7 gives the ids
    /// of B and C. The array is new for each call.
    /// </summary>
    public string[]? GetMapResourceGroupIds(object? key) =>
        Group<TplMapResource>(static row => row.group == 0 ? null : row.group)[key]?.Select(static row => row.id).ToArray();

    /// <inheritdoc cref="RiftLayout.ReplacementIn"/>
    public string? GetRiftReplaceId(object? mapId, int type) => _tables.ReplacementIn(mapId, type);

    /// <summary>
    /// All rows of the library, lowest id first.
    /// </summary>
    public TplRiftEventLib[]? GetRiftEventLibTpls(object? key) =>
        Group<TplRiftEventLib>(static row => row.libId, static row => row.id)[key];

    /// <summary>
    /// Without a sort key, so don't rely on a certain order of the bags.
    /// </summary>
    public TplSlotMachineGiftBag[]? GetSlotMachineGiftBagTplByLibId(string libId) =>
        Group<TplSlotMachineGiftBag>(static row => row.libId)[libId];

    /// <summary>
    /// The whole row of a setting, where GetConfigValue gives only its realVal. It goes straight to
    /// the tables, so a script that replaces GetConfigValue doesn't change what is seen here.
    /// </summary>
    public TplModuleConfig? GetModuleConfigTpl(object? key) => _tables.SettingRow(key);
}
