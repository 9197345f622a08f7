namespace Town;

/// <summary>What a building does, as the game's code names it.</summary>
public enum BuildType
{
    Plant = 1, Compose, Poultry, Livestock, Melt, WorkerHouse, PoultryYard, OrderBoard, Bomb, MysteryShop,
    Collection, MerchantShip, Research, AirshipBomb, Targeting, AutoOutput, PoultryFood, LivestockFood, BigBomb, Diary,
    FreeBigBomb, Portal, ItemHunting, Rift, Activity, HuntingHouse, Turnable, MapEntry, Box, SpecialCollection,
    Achievement, StaminaPot, Lottery, ComposeSingle, Freighter, Industry, ResearchCenter, Liked, Maze, TownMarket,
    Picture, GreetingCard, ShowGreetingCard, Guild, WishingPool, MsgBoard, UnionBuild, GuildAct, GuildShop, GuildLevelShow,
    LightSwitch, SysTime, AnnualReport, QuestionDrop, ExchangeBoard, Decorate, LimitStore, CardBack, MailEntry, PlantCultivation,
    FairyNest, Garden, Costume, Fairy, PlantingTrading, Reagent, IceFloes, IceFloesEnter, IceFloesExit, RiftShop,
    StonePillar, CameraPicture, Flipchess, FlipchessReset, MiniBomb, Mole, MoleStart, MoleScore, LaserLauncher, LaserReceiver,
    LaserGear, LaserBarrierStone, SharedChest, GuildMineEnter, GuildMineAltar, GuildMineExit, GuildMineGod, GuildMineProfiteer, GuildMineAddBuff, GuildMineCellar,
    GuildMineMirror, GuildMinePensieve, GuildMineShop, GuildMineToolsAttr, ComposeSpiritual, GuildMineBossHunting = 97, GuildMineIncubator, WhirlPool, GuildMineRecovery,
    Magnifier, SlotMachine, DeepWellEntrance, DeepWellExport, LotteryTurntable, OneStrokeGame, TurkeyDraw, TurkeyDrawReward, GamblingTable, RewardTurntable,
    EternalSpring, FlyingCake, WaterSorting, Lumber
}

/// <summary>The numbers by which the game tells kinds of buildings apart. Tables name them by words.</summary>
public static class BuildingTypes
{
    // From 1 on, in this order. There is no 96.
    static readonly Dictionary<string, int> Numbers = """
        field compose poultry livestock melt workerhouse poultryhouse orderboard bomb businessman
        collection orderShip research airshipBomb animal stamina poultryfood livestockfood bigBomb diary
        freeBigBomb portal itemHunting riftEntry activity huntingHouse turnable mapEntry box specialCollection
        achievement staminaPot lottery composesingle freighter industry researchCenter liked maze market
        picture card showCard guildEntry wishingpool msgBoard unionBuild guildActEntry guildShopEntry guildLevelShow
        lightSwitch systemTime annualReport buildingQuestion exchangeBoard decorate limitStore cardBack mailEntry plantCultivation
        fairyNest garden costume fairy plantingTrading reagentCultivation iceFloes iceFloesEnter iceFloesExit riftShopEntry
        stonePillar camera flipchess flipchessReset miniBomb wamMole wamGame wamScoreBoard laserLauncher laserReceiver
        laserGear laserBarrierStone sharedChest gMineEnter gMineAltar gMineExit gMineGod gMineProfiteer gMineAddBuff gMineCellar
        gMineMagicMirror gMinePensieve gMineShop gMineToolsAttr gMineSpiritual - huntingAttribute composeIncubator whirlpool gMineRecovery
        magnifier slotMachine deepWellEntrance deepWellExport lotteryTurntable oneStroke turkeyDraw turkeyDrawReward gamblingTable rewardTurntable
        eternalSpring flyingCake waterSorting lumber
        """
        .Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(static (word, i) => (word, i + 1)).ToDictionary();

    /// <summary>0 for a word that means nothing.</summary>
    public static int Of(string logic) => logic switch
    {
        "candyhouse" => Of("stamina"),
        "riftExit" => Of("riftEntry"),
        "-" => 0,
        _ => Numbers.GetValueOrDefault(logic)
    };
}
