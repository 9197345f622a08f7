/*
 * Follows one piece of research on the bed from payment through hurrying to collecting. The bed's
 * single OnClick opens a different step each time, depending on the state the research is in, so
 * the parts of the test only work in this order.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Research is started, takes its time, and leaves something that costs stamina to collect.</summary>
public sealed class ResearchTests : GameTest
{
    const string BOTTLE = "5212", SANDCLOCK = "1501";

    readonly BuildResearchGameObject _bed;

    public ResearchTests() : base(sampleWorld: true)
    {
        Start();
        Enter("workshops");
        LoadMap(1);
        // The bed exists only once the map is loaded.
        _bed = (BuildResearchGameObject)MapManager.Instance.GetGameObjectData(25201)!.mBaseGameObject!;
    }

    [Fact]
    public void A_cloud_is_sown_for_gold_and_dug_up_for_pep()
    {
        Have(BOTTLE, 0);
        Have(SANDCLOCK, 3);
        _bed.OnClick();
        var window = Opened<ResearchView>();
        int gold = Account.Count(QMConfig.ITEM_MONEY);
        // Two quick taps must pay the gold once.
        Tap(window.Node.All<ResearchUIItem>()[1].btn_research, times: 2);
        Assert.Equal((gold - Account.Need<TplCompose>("35202").costNums[0], true), (Account.Count(QMConfig.ITEM_MONEY), _bed.IsWorking()));
        Assert.Equal("sown-rain_1", ResearchDataManager.Instance.GetModelName());

        _bed.OnClick();
        Tap(Opened<ResearchInfoView>().btn_speedup);
        // All three sand clocks are used up, and the model loses the ending it had while growing.
        Assert.Equal((0, "sown-rain"), (Account.Count(SANDCLOCK), ResearchDataManager.Instance.GetModelName()));

        Have(QMConfig.ITEM_STAMINA, 3);
        // The price is paid in two parts, 3 and then 5. The first click of each round must take
        // nothing, and after the second round the bed is free.
        foreach (int stamina in (int[])[3, 5]) // it takes 8
        {
            Have(QMConfig.ITEM_STAMINA, stamina);
            _bed.OnClick(); // shows the price
            Step(5);
            Assert.Equal(stamina, Account.Count(QMConfig.ITEM_STAMINA));
            _bed.OnClick();
            Step(10);
        }
        Assert.Equal((0, false), (Account.Count(QMConfig.ITEM_STAMINA), _bed.IsWorking()));
        // The yield varies between two and three.
        Assert.InRange(Account.Count(BOTTLE), 2, 3);
        Assert.Equal("", ResearchDataManager.Instance.GetModelName());
    }
}
