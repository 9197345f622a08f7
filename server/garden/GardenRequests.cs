/*
 * Answers what a client asks of its garden: records, rewards, seeds, plants, beds and fairies.
 * Garden holds the state and does the work, while the methods here choose the order of looking up,
 * paying and changing. Garden.Find yields null for a player without a garden and Garden.Of refuses
 * them, so the choice between the two decides whether a request gets an empty answer or an error.
 * Rewards are marked as taken before they are given, and sold goods leave the garden before the
 * payment for them arrives.
 */
namespace Town.Server;

/// <summary>What players do in their gardens.</summary>
static class GardenRequests
{
    static string RiftGold(Account account) => account.Settings.RiftGoldItemId;

    // ---- the records; players without a garden get none

    [Request<ReqCheckGardenStatus>]
    static void CheckStatus(Account account) => Garden.Find(account)?.TellStatus();

    /// <summary>
    /// For a player without a garden data is null; the "!" changes nothing at run time.
    /// </summary>
    [Request<ReqGetGardenBaseData>]
    static RespGarden.Base GetBase(Account account) => new() { data = Garden.Find(account)?.Record! };

    /// <summary>
    /// Unlike GetBase this goes through Garden.Of, so a player without a garden is refused instead
    /// of getting an empty answer.
    /// </summary>
    [Request<ReqGetGardenData>]
    static RespGarden.Init GetAll(Account account) => new() { data = Garden.Of(account).All() };

    /// <summary>
    /// The empty book has empty arrays, not null ones, so its reader can loop over them.
    /// </summary>
    [Request<ReqGetPlantHandbookData>]
    static RespGarden.Handbook GetBook(Account account) => Garden.Find(account)?.Book ?? new() { plants = [], types = [] };

    // ---- rewards

    [Request<ReqGetGardenLevelUpReward>]
    static RespGetCommonReward LevelUp(Account account)
    {
        var garden = Garden.Of(account);
        var record = garden.Record;
        // Equal levels mean that every level reached so far has been rewarded.
        if (record.maxRewardLevel >= record.maxLevel) throw new RefusedException(ErrorCodes.NOT_THERE);
        // Covers the levels after the last rewarded one. With maxRewardLevel 3 and maxLevel 6 this
        // is Range(4, 3): levels 4, 5 and 6. ToArray makes the look-ups happen here, before the
        // record changes.
        var rows = Enumerable.Range(record.maxRewardLevel + 1, record.maxLevel - record.maxRewardLevel)
            .Select(level => account.Need<TplGardenPrestigeLevel>(level)).ToArray();
        record.maxRewardLevel = record.maxLevel;
        garden.TellRecord();
        // Merges equal rewards of several levels: 2 of an item at level 4 and 3 of it at level 5
        // become one entry of 5. The three lists given below must stay in step, which they do
        // because all come from this one array.
        var rewards = rows.SelectMany(static row => row.Rewards).GroupBy(static reward => (reward.Id, reward.Type)).ToArray();
        return new()
        {
            rewards = account.Give([.. rewards.Select(static same => same.Key.Id)],
                [.. rewards.Select(static same => same.Sum(static reward => reward.Count))],
                [.. rewards.Select(static same => same.Key.Type)], Causes.GardenLevelUp)
        };
    }

    [Request<ReqGetGardenWeeklyReward>]
    static void Week(Account account)
    {
        var garden = Garden.Of(account);
        // The status goes from waiting to taken before anything is given, so a second request in
        // the same week is refused here.
        if (garden.Record.rewardStatus != Gardening.HAMPER_WAITS) throw new RefusedException(ErrorCodes.NOT_TODAY);
        garden.Record.rewardStatus = Gardening.HAMPER_TAKEN;
        // The hamper depends on the present level, not on the highest one reached as in LevelUp.
        var row = account.Need<TplGardenPrestigeLevel>(garden.Record.level);
        account.Give(row.weeklyRewardIds, row.weeklyRewardNums, row.weeklyRewardTypes, Causes.GardenWeek);
        garden.TellRecord();
        garden.TellStatus();
    }

    [Request<ReqGetPlantHandbookReward>]
    static RespGetPlantHandbookReward Discovered(Account account, string plantId)
    {
        // Refuses both a plant that isn't in the book and one whose reward is no longer waiting.
        // Lowering the flag below makes a repeated request end here.
        if (Array.Find(Garden.Of(account).Book.plants, entry => entry.plantId == plantId) is not { HasReward: true } entry)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        entry.HasReward = false;
        int count = account.Need<TplGardenPlant>(plantId).unlockEmeraldNum;
        account.ChangeFinance(QMConfig.PRICE_TYPE_SUPERMONEY, count, Causes.PlantHandbook);
        return new() { count = count };
    }

    [Request<ReqGetPlantCollectionReward>]
    static void Complete(Account account, string type)
    {
        // The same check as in Discovered, but for a whole family of plants.
        if (Array.Find(Garden.Of(account).Book.types, entry => entry.type == type) is not { HasReward: true } entry)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        entry.HasReward = false;
        var row = account.Need<TplGardenPlantType>(type);
        account.Give(row.collectionRewardIds, row.collectionRewardNums, row.collectionRewardTypes, Causes.PlantFamily);
    }

    // ---- seeds and plants

    [Request<ReqSellSeed>]
    static void SellSeed(Account account, string seedId, string parentTplId, int amount)
    {
        // The parent only decides which seeds are taken; the price comes from the seed's own row.
        Garden.Of(account).PaySeed(seedId, parentTplId, amount);
        account.Give(RiftGold(account), account.Need<TplGardenSeed>(seedId).sellingPrice * amount, Causes.SellSeed);
    }

    [Request<ReqSellPlant>]
    static void SellPlant(Account account, string gId)
    {
        var garden = Garden.Of(account);
        var plant = garden.FindPlant(gId);
        // The plant object outlives its removal, so its plantId can still be used to find the
        // price.
        garden.RemovePlant(plant);
        account.Give(RiftGold(account), account.Need<TplGardenPlant>(plant.plantId).sellingPrice, Causes.SellPlant);
    }

    [Request<ReqUseSeed>]
    static void Sow(Account account, string mapId, string itemId, string seedId, string parentTplId)
    {
        var garden = Garden.Of(account);
        // The bed is looked up before the seed is paid, so a search that fails costs no seed.
        var bed = garden.FindFreeBed(mapId, itemId);
        garden.PaySeed(seedId, parentTplId, 1);
        garden.Sow(bed, seedId, parentTplId);
    }

    [Request<ReqPutPlant>]
    static void Put(Account account, string gId, string mapId, string itemId)
    {
        var garden = Garden.Of(account);
        garden.Move(garden.FindPlant(gId), garden.FindFreeBed(mapId, itemId));
    }

    [Request<ReqPackUpPlant>]
    static void PackUp(Account account, string gId)
    {
        var garden = Garden.Of(account);
        garden.PackUp(garden.FindPlant(gId));
    }

    [Request<ReqCultivatePlant>]
    static void Pour(Account account, string gId)
    {
        var garden = Garden.Of(account);
        garden.Pour(garden.FindPlant(gId));
    }

    [Request<ReqSpeedUpPlantCultivation>]
    static void Hurry(Account account, string gId, string resourceType)
    {
        var garden = Garden.Of(account);
        var plant = garden.FindPlant(gId);
        int gems = garden.PriceToHurry(plant);
        // Every resourceType but "item" pays in gems, at the price worked out above. With "item" a
        // single item pays for the stage, however long it still lasts, and nothing is taken once
        // endTime has come. The stage ends in all these cases.
        if (resourceType != "item") account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, gems, Causes.HurryPlant);
        else if (plant.endTime > account.Now)
            account.Pay(account.Settings.SpeedCultivationCostId, 1, Causes.HurryPlant);
        garden.EndStage(plant);
    }

    [Request<ReqExterminateBramble>]
    static RespGarden.ResItems SendBrambleHome(Account account, string mapId, string itemId)
    {
        var garden = Garden.Of(account);
        return new() { resItems = garden.SendHome(garden.FindBed(mapId, itemId)) };
    }

    /// <param name="parentTplId">The formula that says what to cross.</param>
    [Request<ReqGetHybridSeed>]
    static void Cross(Account account, string parentTplId)
    {
        var formula = account.Need<TplGardenHybridizationFormula>(parentTplId);
        // One pollen is due for each parent, so a formula that names the same plant twice takes
        // two of its pollen, in separate payments.
        string[] pollen = [.. formula.parentPlantIds.Select(id => account.Need<TplGardenPlant>(id).pollenId)];
        foreach (string id in pollen) account.Pay(id, 1, Causes.Cross);
        // The formula's own id goes along as the seed's parent, which records how it was bred.
        Garden.Of(account).GiveSeed(formula.seedId, formula.id, 1);
    }

    // ---- fairies

    [Request<ReqCollectPollen>]
    static void Collect(Account account, string gId, string idx)
    {
        var garden = Garden.Of(account);
        garden.Collect(garden.FindPlant(gId), idx);
    }

    [Request<ReqSpeedUpFairyRest>]
    static void Wake(Account account, string speedUpType)
    {
        // Any speedUpType other than "advertisement" is taken as waking for gems.
        if (speedUpType == "advertisement")
        {
            if (!AdvertRequests.HasSeenFilm(account)) throw new RefusedException(ErrorCodes.TOO_EARLY);
            Garden.Of(account).WakeAll();
        }
        else Garden.Of(account).WakeForGems();
    }
}
