namespace Town.Tests;

/// <summary>The story that is told about a page of the Night Almanac.</summary>
public sealed class SeasonPassStoryTests() : MenuTest("almanac")
{
    static string? Story => StoryDataManager.Instance.GetCurrentStoryConfig()?.id;

    /// <summary>The story of page ten is told whether the card fades by itself or is tapped away before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_misses_the_word_about_page_ten(bool isInHurry)
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy && Story is null);
        Assert.True(Wait(moduleSeasonPass.BuySeasonPassLevel(10)));
        var card = Opened<SeasonPassUpGradeView>();
        if (isInHurry) Tap(card.canvas_group.Node);
        else Until(static () => Story is not null, 10);
        Assert.Equal(ModuleSeasonPass.StoryInfoReceiveSeasonLevel[0], Story);
    }

    [Fact]
    public void A_season_that_has_ended_is_no_longer_announced()
    {
        CloseWindows();
        var pass = moduleSeasonPass.GetSeasonPassData()!;
        Assert.True(moduleSeasonPass.CheckSeasonPassCountDown()); // this waits until the player has done something
        Account.Push(new RespSeasonPassUpdate { seasonId = pass.seasonId, status = SeasonPassData.ENDED });
        Until(static () => Story is not null, 10);
        var isOver = StoryDataManager.Instance.ForceEndCurrentStory();
        Until(() => isOver.IsCompleted);
        CloseWindows();
        Account.Push(new RespAccountUpdate { exp = Account.Record.exp + 1 });
        Never(static () => Window<SeasonPassOpenView>() is not null, 15);
    }
}
