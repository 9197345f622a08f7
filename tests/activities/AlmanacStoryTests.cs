namespace Town.Tests;

/// <summary>What somebody has to say about the Night Almanac.</summary>
public sealed class AlmanacStoryTests() : MenuTest("almanac")
{
    static string? Story => StoryDataManager.Instance.GetCurrentStoryConfig()?.id;

    /// <summary>Page ten has its word, whether the card fades or is tapped away before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_misses_the_word_about_page_ten(bool isInHurry)
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Windows.IsBusy && Story is null);
        Assert.True(Wait(ZOZire.moduleSeasonPass.BuySeasonPassLevel(10)));
        var card = Opened<SeasonPassUpGradeView>();
        if (isInHurry) Tap(card.canvas_group.Node);
        else Until(static () => Story is not null, 10);
        Assert.Equal(ModuleSeasonPass.StoryInfoReceiveSeasonLevel[0], Story);
    }
}
