using Town.Server;

namespace Town.Tests;

/// <summary>Players must be able to see their town even while every event runs at once.</summary>
public sealed class VisitTests() : MenuTest("busy#8")
{
    static readonly LayoutType[] News = [LayoutType.PaymentView, LayoutType.ActivityRewardShowView, LayoutType.SeasonPassOpenView,
        LayoutType.SeasonPassCountDownView, LayoutType.RateView];

    [Fact]
    public void News_come_one_at_a_time_and_then_not_for_ten_minutes()
    {
        Assert.Single(Opened());
        if (!moduleGift.IsActivityRewardClaim()) moduleGift.GetActivityGiftSignReward().Forget();
        Ask(new ReqGetGiftSign(isViewAds: false, Now));
        Assert.Equal(0, Travel()); // the player has only just come, and hasn't achieved anything yet
        Account.GiveExperience(1);
        Until(() => Opened().Any(News.Contains), 20);
        Assert.Equal(0, Travel());
        Server.World.Ahead += TimeSpan.FromMinutes(11);
        Ask(new ReqGetProductList()); // the client learns the time
        Assert.Equal(1, Travel());
    }

    /// <summary>If feed came out of the barn as an item, it could be seen in the bag, but not be put down.</summary>
    [Fact]
    public void Workshops_of_a_prepared_town_have_made_what_they_make_for_everybody()
    {
        var goods = Account.ProductsOf().ToArray();
        var barn = MapManager.Instance.GetObjectDataByResourceID(2030100)!;
        Assert.All(goods, good => Assert.Equal(Account.Need<TplCompose>(good.resourceId).outputType, good.resourceType));
        var feed = goods.First(good => good.itemId == $"{barn.id}");
        Ask(new ReqHarvestProduction(feed.gId));
        Assert.Equal((1, 1), (Account.Stock(feed.resourceId), BagDataManager.Instance.GetItemCountById(feed.resourceId.ToInt())));
    }

    [Fact]
    public void Who_has_reached_something_hears_of_it_when_the_window_before_it_has_closed()
    {
        moduleAchievement.OnCheckAchievementDone(new() { tplId = "1", curr = 100000 }, 0);
        Never(static () => Opened().Contains(LayoutType.AchievementWindowView), 2);
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(() => Opened() is [LayoutType.AchievementWindowView], 5);
    }

    [Fact]
    public void What_a_window_has_refused_goes_with_it_but_not_why_it_closes()
    {
        CloseWindows();
        Windows.ShowLayout(LayoutType.BagView);
        var bag = Opened<BagView>();
        moduleView.ShowStaticTips("The bag is full.", "full");
        moduleView.ShowStaticTips("The bag is green.", HUDController.NEWS);
        Step(40);
        moduleView.ShowStaticTips("The bag is gone.", "gone");
        bag.Hide();
        Step(20);
        Assert.Equal(["The bag is green.", "The bag is gone."],
            Windows.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.lblTips.Value));
    }

    /// <returns>How many windows with news open on the way to Lashwood and back.</returns>
    int Travel()
    {
        int count = 0;
        foreach (int map in (int[])[101, 1])
        {
            CloseWindows();
            LoadMap(map);
            Step(240);
            count += Opened().Count(News.Contains);
        }
        return count;
    }

    static LayoutType[] Opened() =>
        [.. Enum.GetValues<LayoutType>()
            .Where(static type => type != LayoutType.MainMenuView && Windows.GetLayoutData(type)?.LayoutIntance is { isShow: true })];
}
