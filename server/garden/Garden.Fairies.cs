/*
 * Runs the fairies through a cycle of trips and rest. Collect uses up a trip and, after the last
 * one, sets endTime, which marks the fairy as asleep; Wake is the one way back, reached when the
 * time is over, for gems or by an advert. New fairies are invited when the garden's experience is
 * counted.
 */
namespace Town.Server;

// Fairies, the moths that fetch pollen from plants. They come one by one with the levels of the garden, and sleep when they are tired.
public partial class Garden
{
    /// <summary>How many times a day an advert can wake them.</summary>
    const int ADVERTS = 3;

    int Trips => _account.Settings.FairyCollectionCount;

    void InviteFairies()
    {
        if (Tables.Row<TplNumber>(_account.Settings.FairyNumberDict) is not { keyList: [var first, ..] } row
                || _kept.record.maxLevel < first.ToInt())
            return;
        // Adds only what is missing: with one fairy and a table value of 3, it adds idx 2 and 3.
        while (_kept.moths.Count < row.GetValueInRange($"{_kept.record.maxLevel}"))
        {
            var fairy = new RespGarden.FairyData { idx = _kept.moths.Count + 1, leftCost = Trips };
            _kept.moths.Add(fairy);
            TellFairy(fairy);
        }
    }

    void TellFairy(RespGarden.FairyData fairy) => _account.Push(new RespGarden.Fairy { data = fairy });

    public void Collect(Plant plant, string index)
    {
        var fairy = _kept.moths.Find(fairy => $"{fairy.idx}" == index);
        // All is checked before anything changes. The plant must stand in a bed without brambles,
        // and its endTime must be set and over; 0 means that no pollen is on its way.
        if (fairy is not { leftCost: > 0 } || BedOf(plant) is not { hasBramble: 0 }
                || plant is not { IsGrown: true, leftCost: > 0, endTime: not 0 } || !Gardening.IsOver(plant.endTime, Now))
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        plant.leftCost--;
        // The next pollen needs the full time again. After the last one, 0 stops the clock for
        // good.
        plant.endTime = plant.leftCost > 0 ? Now + PollenTime : 0;
        fairy.leftCost--;
        if (fairy.leftCost == 0) fairy.endTime = Now + _account.Settings.FairyRestTime;
        _account.Give(_account.Need<TplGardenPlant>(plant.plantId).pollenId, 1, Causes.CollectPollen);
        TellPlant(plant);
        TellFairy(fairy);
    }

    /// <summary>
    /// Ordered by the end of the rest, so the first is the next to wake by itself.
    /// </summary>
    IEnumerable<RespGarden.FairyData> Sleeping =>
        _kept.moths.Where(static fairy => fairy.endTime != 0).OrderBy(static fairy => fairy.endTime);

    void WakeFairies()
    {
        // Also catches rests that ended a while ago, as Pass may come later than endTime.
        foreach (var fairy in Sleeping.Where(fairy => fairy.endTime <= Now).ToArray()) Wake(fairy);
    }

    void Wake(RespGarden.FairyData fairy)
    {
        fairy.leftCost = Trips;
        fairy.endTime = 0;
        TellFairy(fairy);
    }

    /// <summary>Wakes the fairy that has slept longest, for gems. An advert wakes all of them.</summary>
    public void WakeForGems()
    {
        if (Sleeping.FirstOrDefault() is not { } fairy) throw new RefusedException(ErrorCodes.TOO_LATE);
        // The price goes by the rest that remains, and never by less than 0 seconds.
        int price = Gardening.HurryPrice(Math.Max(fairy.endTime - Now, 0), _account.Settings.FairyRestTime,
            _account.Settings.FairySpeedUpRestCost);
        // Paid first, so that a payment that throws leaves the fairy asleep.
        _account.PayFinance(QMConfig.PRICE_TYPE_SUPERMONEY, price, Causes.WakeMoth);
        Wake(fairy);
    }

    [Hears]
    static void Renew(Account account, Deed deed)
    {
        // Uses the constructor below instead of Find, which would begin a garden; one that hasn't
        // begun is left alone.
        if (deed.What != Deeds.NewDay || !account.Get<Kept>().isBegun) return;
        var garden = new Garden(account);
        // Set, not added: adverts left from yesterday don't pile up.
        garden.Record.advertisementSpeedUpCount = ADVERTS;
        garden.TellRecord();
    }

    public void WakeAll()
    {
        if (_kept.record.advertisementSpeedUpCount < 1) throw new RefusedException(ErrorCodes.NOT_TODAY);
        // Checked before the advert is counted, so that none is used up when no fairy sleeps.
        if (!Sleeping.Any()) throw new RefusedException(ErrorCodes.TOO_LATE);
        _kept.record.advertisementSpeedUpCount--;
        TellRecord();
        foreach (var fairy in Sleeping.ToArray()) Wake(fairy);
    }
}
