/*
 * Supplies the texts by which code recognises the reason that comes with a payment or a gift. The
 * class has only constants: there is no state, no list to look a text up in and no check that an
 * incoming text is known. Code that receives a reason compares it with one of these, and a text
 * that equals none of them simply matches nothing. The groups are separate declarations of the
 * same kind, and neither the group nor the order within it has an effect, since the values are
 * texts and not numbers.
 */
namespace Town;

/// <summary>Why something was paid or given, as the server's pushes say it. Some counters of the main menu wait until what was
/// won has flown to them.</summary>
public static class Causes
{
    /// <summary>
    /// The compiler turns nameof into the constant's own name, so Bomb is "Bomb" and the
    /// identifier, capitals included, is the value. Renaming a constant therefore changes the text
    /// it is compared with, even if a tool renames its uses too, and a push that carries the old
    /// text no longer matches. Compare whole texts, because some are the beginning of others:
    /// SpeedRift of SpeedRiftKey, SeasonPass of SeasonPassLevel, SpeedUp of SpeedUpAnimal and
    /// SpeedUpProduction. As constants they can stand in case labels, and an assembly that uses
    /// them keeps its own copy of the text until it is compiled again.
    /// </summary>
    public const string
        AcceptPrize = nameof(AcceptPrize), AchievementReward = nameof(AchievementReward), ActivityGiftSign = nameof(ActivityGiftSign),
        ActivityIllustration = nameof(ActivityIllustration), ActivityIllustrationReward = nameof(ActivityIllustrationReward),
        ActivityRankReward = nameof(ActivityRankReward), ActivityScoreReward = nameof(ActivityScoreReward), AdChest = nameof(AdChest),
        AdFunctionAddStamina = nameof(AdFunctionAddStamina), AddOpenSpecialChestNum = nameof(AddOpenSpecialChestNum),
        AddQueueNum = nameof(AddQueueNum), AdventurerReward = nameof(AdventurerReward), Bomb = nameof(Bomb), Bramble = nameof(Bramble),
        Brew = nameof(Brew), BuildBuilding = nameof(BuildBuilding), BuyGoods = nameof(BuyGoods), BuyItems = nameof(BuyItems),
        BuyMarketGoods = nameof(BuyMarketGoods), BuyRiftGoods = nameof(BuyRiftGoods), BuyTraderGoods = nameof(BuyTraderGoods),
        CancelExchangeBoard = nameof(CancelExchangeBoard), Cards = nameof(Cards), CloseRift = nameof(CloseRift),
        CollectPollen = nameof(CollectPollen), CollectionItem = nameof(CollectionItem), ComeBack = nameof(ComeBack),
        ComeBackGift = nameof(ComeBackGift), Cross = nameof(Cross), Cultivate = nameof(Cultivate), DailyTask = nameof(DailyTask),
        DecorationReward = nameof(DecorationReward), EnterMap = nameof(EnterMap), EternalSpring = nameof(EternalSpring),
        ExchangeBoardReward = nameof(ExchangeBoardReward), ExclusiveItem = nameof(ExclusiveItem), Favorability = nameof(Favorability),
        FinishRiftExitBuilding = nameof(FinishRiftExitBuilding), FriendLottery = nameof(FriendLottery),
        FreighterReward = nameof(FreighterReward), FriendGift = nameof(FriendGift), GM = nameof(GM), Garden = nameof(Garden),
        GardenLevelUp = nameof(GardenLevelUp), GardenWeek = nameof(GardenWeek), GetEggs = nameof(GetEggs),
        GetExchangeBoardExItem = nameof(GetExchangeBoardExItem), GetFreeGiftBag = nameof(GetFreeGiftBag),
        GetGoldBuilding = nameof(GetGoldBuilding), GetMailAttach = nameof(GetMailAttach), GetMsgBoardReward = nameof(GetMsgBoardReward),
        GetStorage = nameof(GetStorage), GiftOnline = nameof(GiftOnline), GiftSign = nameof(GiftSign), GraduateMine = nameof(GraduateMine),
        GraduateResource = nameof(GraduateResource), GraduateSpeed = nameof(GraduateSpeed), GuildActivity = nameof(GuildActivity),
        GuildCreate = nameof(GuildCreate), GuildHelp = nameof(GuildHelp), GuildMineAltar = nameof(GuildMineAltar),
        GuildMineBuySpiritual = nameof(GuildMineBuySpiritual), GuildMineJump = nameof(GuildMineJump),
        GuildMineRecovery = nameof(GuildMineRecovery), GuildMineTarget = nameof(GuildMineTarget),
        HarvestProduction = nameof(HarvestProduction), HelpFreighter = nameof(HelpFreighter),
        HelpOrderShip = nameof(HelpOrderShip), HireMarketTrader = nameof(HireMarketTrader), Hunting = nameof(Hunting),
        HurryPlant = nameof(HurryPlant), InputUser = nameof(InputUser), ItemHunting = nameof(ItemHunting),
        LevelUp = nameof(LevelUp), Make = nameof(Make), MapBuildingChange = nameof(MapBuildingChange), MapClosed = nameof(MapClosed),
        Melt = nameof(Melt), Mine = nameof(Mine), NpcTask = nameof(NpcTask), OfferWall = nameof(OfferWall),
        OpenBox = nameof(OpenBox), OpenOrderShip = nameof(OpenOrderShip), OpenRift = nameof(OpenRift),
        OrderBusinessmanReward = nameof(OrderBusinessmanReward), OrderShipReward = nameof(OrderShipReward), Pay = nameof(Pay),
        PayLevelGift = nameof(PayLevelGift), PayPreferential = nameof(PayPreferential), PayTimeLimit = nameof(PayTimeLimit),
        PayTimeLimitBySuperMoney = nameof(PayTimeLimitBySuperMoney), PlantFamily = nameof(PlantFamily),
        PlantHandbook = nameof(PlantHandbook), PlantTrade = nameof(PlantTrade), PlayTurntable = nameof(PlayTurntable),
        Puzzle = nameof(Puzzle), Question = nameof(Question), ReceiveChest = nameof(ReceiveChest),
        RefreshExchangeBoard = nameof(RefreshExchangeBoard), RefreshMarket = nameof(RefreshMarket),
        RefreshOrderBoard = nameof(RefreshOrderBoard), ReproductionTaskReward = nameof(ReproductionTaskReward),
        RiftChain = nameof(RiftChain), RiftChapter = nameof(RiftChapter), RiftMilestone = nameof(RiftMilestone),
        RiftShopAd = nameof(RiftShopAd), RiftStep = nameof(RiftStep), RiftTopFinish = nameof(RiftTopFinish),
        Robot = nameof(Robot), SeasonPass = nameof(SeasonPass), SeasonPassLevel = nameof(SeasonPassLevel), Seed = nameof(Seed),
        SellBuilding = nameof(SellBuilding), SellItem = nameof(SellItem), SellPlant = nameof(SellPlant), SellSeed = nameof(SellSeed),
        SendExchangeBoard = nameof(SendExchangeBoard), SlotMachine = nameof(SlotMachine),
        SpecialCollectionReward = nameof(SpecialCollectionReward), SpeedExchangeBoard = nameof(SpeedExchangeBoard),
        SpeedFreighter = nameof(SpeedFreighter), SpeedHuntingQueue = nameof(SpeedHuntingQueue),
        SpeedMarathonOrder = nameof(SpeedMarathonOrder),
        SpeedMelt = nameof(SpeedMelt), SpeedRift = nameof(SpeedRift), SpeedRiftKey = nameof(SpeedRiftKey), SpeedUp = nameof(SpeedUp),
        SpeedUpAnimal = nameof(SpeedUpAnimal), SpeedUpProduction = nameof(SpeedUpProduction),
        SpinLotteryTurntable = nameof(SpinLotteryTurntable), StaminaPot = nameof(StaminaPot), ThanksLetter = nameof(ThanksLetter),
        Story = nameof(Story), StoryReview = nameof(StoryReview), SubmitExchangeBoard = nameof(SubmitExchangeBoard),
        SubmitFreighter = nameof(SubmitFreighter), SubmitItems = nameof(SubmitItems), SubmitOrderBoard = nameof(SubmitOrderBoard),
        SubmitOrderBusinessman = nameof(SubmitOrderBusinessman), SubmitOrderMap = nameof(SubmitOrderMap),
        SubmitOrderShip = nameof(SubmitOrderShip), TaskMapReward = nameof(TaskMapReward),
        TaskReward = nameof(TaskReward), TaskScoreReward = nameof(TaskScoreReward), TaskSubFinish = nameof(TaskSubFinish),
        UnlockBuildingAppearance = nameof(UnlockBuildingAppearance), UnlockFreighter = nameof(UnlockFreighter),
        UnlockHuntingArea = nameof(UnlockHuntingArea), UnlockSlot = nameof(UnlockSlot), UpdateStamina = nameof(UpdateStamina),
        Upgrade = nameof(Upgrade), UpgradeLotteryTurntable = nameof(UpgradeLotteryTurntable), UpgradeIndustry = nameof(UpgradeIndustry),
        UseItem = nameof(UseItem), UseResearchTicket = nameof(UseResearchTicket), WakeMoth = nameof(WakeMoth),
        WaterSorting = nameof(WaterSorting), FlyingCake = nameof(FlyingCake), OneStroke = nameof(OneStroke), Picture = nameof(Picture),
        Magnifier = nameof(Magnifier);

    /// <summary>
    /// MazeShop and RefreshMazeShop are two reasons, although the first text is contained in the
    /// second. A search for part of the text would take a refresh of the shop for the shop itself,
    /// and code that means both has to name both.
    /// </summary>
    public const string Lumber = nameof(Lumber), MazeShop = nameof(MazeShop), MazeTask = nameof(MazeTask),
        RefreshMazeShop = nameof(RefreshMazeShop), MazeLeftovers = nameof(MazeLeftovers), TurkeyDraw = nameof(TurkeyDraw);

    /// <summary>
    /// PiggyBank and BuyPiggyBank don't match each other, nor does SlotMachine above match the two
    /// longer names with SlotMachine in them. A rule for one of them leaves the others out until
    /// they are named as well, so look at the neighbours when a rule changes.
    /// </summary>
    public const string Wish = nameof(Wish), StarStone = nameof(StarStone), BuyLimitStoreGoods = nameof(BuyLimitStoreGoods),
        PiggyBank = nameof(PiggyBank), BuyPiggyBank = nameof(BuyPiggyBank), BuySlotMachineGiftBag = nameof(BuySlotMachineGiftBag),
        BuySlotMachineShopItem = nameof(BuySlotMachineShopItem);

    /// <summary>
    /// These start with a capital, unlike the building types of the same words in QMConfig:
    /// "SharedChest" is a reason, "sharedChest" is LOGIC_TYPE_SHARED_CHEST, and "UnionBuild" and
    /// "unionBuild" differ in the same way. The == operator tells capitals apart, so a reason can't
    /// be tested against a building type.
    /// </summary>
    public const string UnionBuild = nameof(UnionBuild), SharedChest = nameof(SharedChest);

    /// <summary>
    /// The value is "Whirlpool", while the building type in QMConfig is "whirlpool". The names of
    /// the groups above and below are taken too, as they belong to the same class: a second
    /// Whirlpool wouldn't compile.
    /// </summary>
    public const string Whirlpool = nameof(Whirlpool);

    /// <summary>
    /// A test for texts that start with "Guild" would catch these four, but also GuildActivity,
    /// GuildCreate, GuildHelp and the GuildMine reasons of the first group. To treat shop and tasks
    /// apart from those, name the constants one by one.
    /// </summary>
    public const string GuildBuyShopItem = nameof(GuildBuyShopItem), GuildBuyTaskTimes = nameof(GuildBuyTaskTimes),
        GuildFinishTask = nameof(GuildFinishTask), GuildSpeedTask = nameof(GuildSpeedTask);
}
