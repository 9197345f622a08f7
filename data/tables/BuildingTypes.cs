/*
 * Turns the word by which a table names a kind of building into a number. The numbers come from
 * the enum, whose member names double as the table words, so renaming a member changes the word
 * that is found. The lookup table is built once, by reflection, and Of only reads it.
 */
namespace Town;

/// <summary>What a building does. Tables use the same words, but beginning with a small letter.</summary>
public enum BuildType
{
    /// <summary>
    /// Counting starts at 1, which leaves 0 for unknown words. A member inserted midway shifts
    /// those after it, up to the next explicit value.
    /// </summary>
    Field = 1, Compose, Poultry, Livestock, Melt, Workerhouse, Poultryhouse, Orderboard, Bomb, Businessman, Collection, OrderShip,
    /// <summary>
    /// Candyhouse shares 16 with Stamina, so Poultryfood is 17.
    /// </summary>
    Research, AirshipBomb, Animal, Stamina, Candyhouse = Stamina, Poultryfood, Livestockfood, BigBomb, Diary, FreeBigBomb, Portal,
    ItemHunting, RiftEntry, RiftExit = RiftEntry, Activity, HuntingHouse, Turnable, MapEntry, Box, SpecialCollection, Achievement,
    StaminaPot, Lottery, Composesingle, Freighter, Industry, ResearchCenter, Liked, Maze, Market, Picture, Card, ShowCard, GuildEntry,
    Wishingpool, MsgBoard, UnionBuild, GuildActEntry, GuildShopEntry, GuildLevelShow, LightSwitch, SystemTime, AnnualReport,
    BuildingQuestion, ExchangeBoard, Decorate, LimitStore, CardBack, MailEntry, PlantCultivation, FairyNest, Garden, Costume, Fairy,
    PlantingTrading, ReagentCultivation, IceFloes, IceFloesEnter, IceFloesExit, RiftShopEntry, StonePillar, Camera, Flipchess,
    FlipchessReset, MiniBomb, WamMole, WamGame, WamScoreBoard, LaserLauncher, LaserReceiver, LaserGear, LaserBarrierStone, SharedChest,
    GMineEnter, GMineAltar, GMineExit, GMineGod, GMineProfiteer, GMineAddBuff, GMineCellar, GMineMagicMirror, GMinePensieve, GMineShop,
    /// <summary>
    /// GMineSpiritual is 95; 96 stays unused.
    /// </summary>
    GMineToolsAttr, GMineSpiritual, HuntingAttribute = 97, ComposeIncubator, Whirlpool, GMineRecovery, Magnifier, SlotMachine,
    DeepWellEntrance, DeepWellExport, LotteryTurntable, OneStroke, TurkeyDraw, TurkeyDrawReward, GamblingTable, RewardTurntable,
    EternalSpring, FlyingCake, WaterSorting, Lumber
}

/// <summary>Finds the kind of a building by its word in a table.</summary>
public static class BuildingTypes
{
    /// <summary>
    /// GetNames also lists aliases, so "riftEntry" and "riftExit" both give 24. Only the first
    /// letter is lowered and case counts: GMineShop is found as "gMineShop".
    /// </summary>
    static readonly Dictionary<string, int> Numbers = Enum.GetNames<BuildType>()
        .ToDictionary(static name => char.ToLowerInvariant(name[0]) + name[1..], static name => (int)Enum.Parse<BuildType>(name));

    /// <summary>The number of the kind; 0 for an unknown word.</summary>
    public static int Of(string logic) => Numbers.GetValueOrDefault(logic);
}
