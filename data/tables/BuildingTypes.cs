namespace Town;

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
