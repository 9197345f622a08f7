/*
 * Checks the moment at which a wait ends on the server while the client still shows it running.
 * Each entry of Kinds opens a town, begins one sort of wait and supplies the request of its hurry
 * button. The theory then moves only the server's clock to the end and sends that request, which
 * must be granted without cost. The last test checks the same leniency for a hired trader, and
 * where it stops.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The player's clock is up to a second behind: what it still offers, the server grants.</summary>
public sealed class LastSecondTests : GameTest
{
    const string CLOCK = "1501";

    /// <param name="Begin">Begins a wait, and returns when it ends.</param>
    /// <param name="Hurry">The request that its hurry button sends.</param>
    sealed record Kind(string Ticket, int Map, Func<LastSecondTests, int> Begin, Func<Request> Hurry);

    /// <summary>
    /// Begin leaves here the id of what it started, and Hurry reads it when called, so Hurry is of
    /// use only after Begin in the same test.
    /// </summary>
    static string _id = "";

    static readonly Dictionary<string, Kind> Kinds = new()
    {
        ["bush"] = new("told", 101, static test =>
        {
            var map = PlayerMap.Of(test.Account, "101");
            var bush = map.New("31021", map.Objects.First(static item => item.resourceType == QMConfig.MAPITEM_TYPE_RESOURCE).posId,
                type: QMConfig.MAPITEM_TYPE_RESOURCE);
            _id = bush.itemId;
            // The wait is written straight into the server's map and announced with Change, so no
            // ten minutes of play are needed.
            bush.cdTime = test.Account.Now + 600;
            map.Change(bush);
            return bush.cdTime;
        }, static () => new ReqSpeedUpResource("101", _id, "item", itemNum: 1)),
        ["cow"] = new("farm", 1, static test =>
        {
            _id = $"{test.PutUp("2000103").id}";
            test.PutUp("2000142");
            test.Step(120);
            return test.Account.ProductsOf("1", _id).Single().endTime;
        }, static () => new ReqSpeedUpAnimal("1", _id, Making.BY_ITEMS)),
        ["cloud"] = new("workshops", 1, static test =>
        {
            test.Ask(new ReqGraduateResource("35202"));
            return moduleProduct.GetGraduateInfo()!.endTime;
        }, static () => new ReqGraduateSpeed()),
        ["tea"] = new("garden", 9, static test =>
        {
            var cup = moduleReagent.GetReagentData().First(static cup => cup is { type: QMConfig.REAGENT_TYPE_GROWTH, canisterIdx: 0 });
            foreach (var (id, num) in cup.castItemId.Zip(cup.castItemNum)) test.Account.Give(id, num);
            Assert.True(test.Wait(moduleReagent.StartReagentCultivation(cup.type, cup.canisterIdx, autoBuy: false)));
            return cup.finishTime;
        }, static () => new ReqSpeedUpReagentCultivation(QMConfig.REAGENT_TYPE_GROWTH, canisterIdx: 0)),
        ["yawn"] = new("rift", 0, static test =>
        {
            test.Wait(moduleRift.DeleteKey(0));
            return moduleRift.GetRiftKeys()[0].refreshTime;
        }, static () => new ReqSpeedMapRiftKey(keyIdx: 0))
    };

    /// <summary>
    /// The theory gets only the names, which the test runner can show, and looks up the Kind by
    /// name.
    /// </summary>
    public static TheoryData<string> All => [.. Kinds.Keys];

    public LastSecondTests() : base(sampleWorld: true) => Start();

    void Enter(string ticket, int map)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter(ticket);
        // A map number of 0 stands for a kind that needs no map loaded.
        if (map > 0) LoadMap(map);
        Step(30);
    }

    [Theory, MemberData(nameof(All))]
    public void A_wait_that_has_just_ended_is_ended_for_nothing(string name)
    {
        var kind = Kinds[name];
        Enter(kind.Ticket, kind.Map);
        int end = kind.Begin(this);
        // Lands on the very second of the end. Time.Now isn't touched.
        Server.World.Ahead += TimeSpan.FromSeconds(end - Account.Now);
        // Taken after Begin, which may have cost something itself.
        var before = (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Account.Count(CLOCK));
        Ask(kind.Hurry());
        Assert.Equal(before, (Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), Account.Count(CLOCK)));
    }

    [Fact]
    public void The_hired_cousin_stays_as_long_as_he_is_seen()
    {
        Enter("market", 0);
        Ask(new ReqHireMarketTrader(moduleTpl.marketHire.First().id));
        var search = new ReqSearchGoods(moduleTpl.marketItem.First(static row => row.canSearch == 1).id);
        // At exactly the hired duration a search is still granted; two seconds later the same
        // request is refused.
        Server.World.Ahead += TimeSpan.FromSeconds(moduleTpl.marketHire.First().duration);
        Ask(search);
        Server.World.Ahead += TimeSpan.FromSeconds(2);
        Refused(ErrorCodes.TOO_EARLY, search);
    }
}
