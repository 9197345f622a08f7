/*
 * Checks how StoryTriggerManager measures the cells of its steps around key_pos and shifts them to
 * a reference place, where the position (-1, -1) counts as no place at all.
 */
namespace Town.Tests;

/// <summary>Stories that are told around other cells than the ones for which they were written.</summary>
public sealed class StoryAreaTests : EngineTest
{
    readonly StoryTriggerManager _story = new Node("story").Add<StoryTriggerManager>();

    [Fact]
    public void A_story_says_how_much_room_it_needs()
    {
        var said = new List<string>();
        void Note(string text, string stack, LogKind kind) => said.Add(text);
        _story.key_pos = new(10, 10);
        new Node("a", _story.Node).Add<NPCAppearTrigger>().position = new(7, 12);
        // This step must be left out: counted in, it would stretch x from -1 to 10, far more than
        // the 6 expected below.
        new Node("b", _story.Node).Add<NPCSavePositionTrigger>().position = new(-1, -1);
        Log.Written += Note;
        try { _story.GetStoryLogicSizeAndKeyPosOffset(); }
        finally { Log.Written -= Note; }
        Assert.Equal(["播放该story所需的sizeX为6，sizeY为4", "该story触发点的targetOffsetX为4，targetOffsetY为1"], said);
    }

    /// <summary>
    /// The shift is reference minus key: 13 - 10 = 3 and 8 - 10 = -2. One unknown place is enough
    /// to leave it at zero.
    /// </summary>
    [Theory]
    [InlineData(10, 10, 13, 8, 3, -2)]
    [InlineData(10, 10, -1, -1, 0, 0)]
    [InlineData(-1, -1, 13, 8, 0, 0)]
    public void A_story_shifts_its_cells_where_both_places_are_known(int keyX, int keyY, int x, int y, int byX, int byY)
    {
        _story.key_pos = new(keyX, keyY);
        _story.SetReferencePos(new(x, y));
        Assert.Equal(new(byX, byY), _story.key_offset);
    }
}
