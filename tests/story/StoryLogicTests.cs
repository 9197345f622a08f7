/*
 * Asks the checks of StoryDataManager whether an event begins a story, against a table of rows
 * written for it. The constructor hands the rows of Words to the base, which enters map 1, so the
 * checks run in a started game. The first test walks Words in order and tries every check with
 * arguments that don't fit and then with ones that do; the others use four extra rows for foreign
 * maps and ties. Which stories count as told is shared state, so it is set before a check relies
 * on it.
 */
namespace Town.Tests;

/// <summary>Which event begins which story: each kind of beginning with its parameters.</summary>
public sealed class StoryLogicTests : StoryTest
{
    /// <summary>
    /// Check gets false to ask with something that the row must not match and true for a match, and
    /// returns whether a story began. Where a param has '|', one part is enough: 6 fits '5|6', 7
    /// doesn't. The hunt rows differ in the argument they compare, the second or the third, and 0
    /// fills the other. Row 49 takes a higher level: 4 fits '3', 2 doesn't. For rows 55 and 56 the
    /// Get method only finds the row, and TryTriggerStory has to begin it.
    /// </summary>
    static readonly (string Id, string Row, Func<bool, bool> Check)[] Words =
    [
        ("20", "logic: 'enterMap', param1: '1', param2: '0'", static fits => Stories.CheckEnterMapTriggered(fits ? 1 : 2)),
        ("21", "logic: 'enterMapAfterLevel', param1: '7', param2: '1'", static fits => Stories.CheckEnterMapInLevelTriggered(fits ? 7 : 8)),
        ("23", "logic: 'levelUp', param1: '5'", static fits => Stories.CheckLevelupTriggered(fits ? 5 : 6)),
        ("24", "logic: 'openFog'", static fits => Stories.CheckOpenFogTriggered(fits ? 24 : 25)),
        ("26", "logic: 'finishSubTask', param1: '8', param2: '81'", static fits => Stories.CheckStoryByTaskSubID("8", fits ? "81" : "82")),
        ("27", "logic: 'finishScoreTask', param1: '8'", static fits => Stories.CheckStoryByTaskScoreID(fits ? "8" : "9")),
        ("28", "logic: 'finishScoreSubTask', param1: '8', param2: '81'", static fits =>
            Stories.CheckStoryByTaskScoreSubID(fits ? "8" : "9", "81")),
        ("29", "logic: 'receiveTask', param1: '9'", static fits => Stories.CheckReceiveTaskStoryById(fits ? "9" : "8")),
        ("30", "logic: 'buildBuilding', param1: '2010101', param2: '0'", static fits =>
            Stories.CheckBuildBuildingStory(2010101, fits ? 0 : 1)),
        ("31", "logic: 'buildAllBuildings', param1: '2001', param2: '1'", static fits =>
            Stories.CheckBuildAllBuildingsStory(fits ? 2001 : 2002, 1)),
        ("32", "logic: 'openChest', param1: '51000'", static fits => Stories.CheckOpenChestStory(fits ? "51000" : "51001")),
        ("33", "logic: 'openChestById', param1: '1', param2: '1006'", static fits =>
            Stories.CheckOpenChestStoryById("1", fits ? "1006" : "1007")),
        ("34", "logic: 'mine', param1: '31001'", static fits => Stories.CheckMineStory(fits ? "31001" : "31002")),
        ("35", "logic: 'mineById', param1: '1', param2: '1030'", static fits => Stories.CheckMineStoryById(fits ? "1" : "2", "1030")),
        ("36", "logic: 'huntFinish', param1: '101', param2: '5|6'", static fits =>
            Stories.CheckHuntFinishStory("101", fits ? "6" : "7", "0")),
        ("37", "logic: 'huntFinishById', param1: '102', param2: '5|6'", static fits =>
            Stories.CheckHuntFinishStory("102", "0", fits ? "6" : "7")),
        ("38", "logic: 'huntFinishAllByResource', param1: '103', param2: '5|6'", static fits =>
            Stories.CheckHuntFinishStory("103", fits ? "6" : "7", "0")),
        ("39", "logic: 'lumberFinish', param1: '5|6'", static fits => Stories.CheckLumberFinishStory("1", fits ? "6" : "7")),
        ("40", "logic: 'itemHuntingFinish', param1: '6'", static fits => Stories.CheckItemHuntingStory("1", fits ? "6" : "7")),
        ("41", "logic: 'finishQuestion', param1: '6', param2: 'False'", static fits => Stories.CheckFinishQuestionStory("6", !fits)),
        ("42", "logic: 'finishBuildingQuestion', param1: '6', param2: '7'", static fits =>
            Stories.CheckFinishBuildingQuestionStory("6", fits ? "7" : "8")),
        ("43", "logic: 'submitItemToNpc', param1: '1', param2: '7'", static fits =>
            Stories.CheckSubmitItemToNpcStory("1", fits ? "7" : "8")),
        ("44", "logic: 'iceFloesPass', param1: '7'", static fits => Stories.CheckIceFloesStoryById("", fits ? "7" : "8")),
        ("45", "logic: 'finishPicture', param1: '7'", static fits => Stories.CheckFinishPictureStory(fits ? "7" : "8")),
        ("46", "logic: 'takePicture', param1: '7'", static fits => Stories.CheckFinishCameraPictureStory(fits ? "7" : "8")),
        ("47", "logic: 'unionBuildStage', param1: '7', param2: '2'", static fits => Stories.CheckUnionBuildStageStory("7", fits ? 2 : 3)),
        ("48", "logic: 'receiveEndLogicItem', param1: '1401'", static fits => Stories.CheckReceiveItemStory(fits ? "1401" : "1402")),
        ("49", "logic: 'prestigeLevel', param1: '3'", static fits => Stories.CheckPrestigeLevelStory(fits ? 4 : 2)),
        ("51", "logic: 'gamblingTable', param1: '3'", static fits => Stories.CheckGamblingTurntableStory(fits ? "3" : "")),
        ("52", "logic: 'playRewardTurntable', param1: '3'", static fits => Stories.CheckRewardTurntableStory(fits ? "3" : "")),
        ("54", "logic: 'enterMapFinishStory', param1: '20'", static fits => Told(20, fits) && Stories.CheckEnterMapFinishStoryStory()),
        ("55", "logic: 'unionBuildFinish', param1: '7'", static fits =>
            Stories.GetUnionBuildFinishStory(fits ? "7" : "8") is { } row && Stories.TryTriggerStory(row)),
        ("56", "logic: 'unionBuildLeave', param1: '7', param2: '0'", static fits =>
            Stories.GetUnionBuildLeaveStory("7", !fits) is { } row && Stories.TryTriggerStory(row)),
        ("57", "logic: 'huntFinishAllById', param1: '104', param2: '5|6'", static fits =>
            Stories.CheckHuntFinishStory("104", "0", fits ? "6" : "7")),
        ("53", "logic: 'story', param1: '20|21'", static fits => Stories.CheckFteTriggered(fits ? 21 : 22)),
    ];

    /// <summary>
    /// No row here has steps, so the base writes no assets and only the choice of the row is
    /// tested. Rows 60 and 61 name map 101 while the tests stay on map 1. Of the two rows for chest
    /// 77 the larger id stands first, so picking by order in the table would give 70.
    /// </summary>
    public StoryLogicTests() : base("new", [.. Words.Select(static word => (word.Id, word.Row, "")),
        ("60", "logic: 'mine', param1: '77', mapId: '101'", ""), ("61", "logic: 'receiveTask', param1: '77', mapId: '101'", ""),
        ("70", "logic: 'openChest', param1: '77'", ""), ("65", "logic: 'openChest', param1: '77'", "")])
    {
        // The base has already loaded map 1, which row 20 names, so whatever began there is
        // dropped and 20 and 21 count as untold again.
        Stories.Clear();
        foreach (string id in (string[])["20", "21"]) Stories.SetStoryFinishLocal(id.ToInt(), finished: false);
    }

    /// <summary>
    /// Returns true for either state, so that &amp;&amp; goes on to the real check. Row 54 needs
    /// this because its check takes no argument and depends only on whether 20 was told.
    /// </summary>
    static bool Told(int story, bool isTold)
    {
        Stories.SetStoryFinishLocal(story, isTold);
        return true;
    }

    [Fact]
    public void Every_word_finds_its_story_once()
    {
        foreach (var (id, _, check) in Words)
        {
            // Row 53 lists both stories, so both are told here whatever earlier rows left behind;
            // the calls below then differ only in the id, 22 or 21.
            if (id == "53")
                foreach (int before in (int[])[20, 21]) Stories.SetStoryFinishLocal(before, finished: true);
            Assert.False(check(false), $"{id} with something else");
            Assert.True(check(true), id);
            Assert.Equal(id, Now);
            // Otherwise this story would still be the current one, and the refusal below might not
            // come from its having been told.
            Stories.Clear();
            Stories.SetStoryFinishLocal(id.ToInt(), finished: true);
            Assert.False(check(true), $"{id} was told");
            Stories.Clear();
        }
    }

    [Fact]
    public void What_belongs_to_another_map_is_not_told_here()
    {
        // These two begin on entering a map, so they are marked as told to keep them from
        // answering CheckTiggeredWhenRelogin.
        foreach (string id in (string[])["20", "21"]) Stories.SetStoryFinishLocal(id.ToInt(), finished: true);
        Assert.False(Stories.CheckMineStory("77"));
        Assert.False(Stories.CheckReceiveTaskStoryById("77"));
        Assert.False(Stories.CheckTiggeredWhenRelogin());
        Assert.Equal("", Now);
    }

    [Fact]
    public void Of_several_the_smallest_number_is_told()
    {
        Assert.True(Stories.CheckOpenChestStory("77"));
        Assert.Equal("65", Now);
    }
}
