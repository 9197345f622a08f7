/*
 * Checks how a StoryLineFlowchart keeps the names and numbers of its blocks unique and its
 * selection free of blocks that are gone.
 */
using Quillmark;

namespace Town.Tests;

/// <summary>Charts that authors draw of their stories.</summary>
public sealed class FlowchartTests : EngineTest
{
    readonly StoryLineFlowchart _chart = new Node("chart").Add<StoryLineFlowchart>();

    /// <summary>
    /// The lookup trims the wanted name and ignores case: " new block " clashes with three blocks
    /// and becomes "new block3". An empty name falls back to "New Block", which blocks[0] may keep,
    /// as it is passed as the one to ignore.
    /// </summary>
    [Fact]
    public void Blocks_get_names_and_numbers_that_nobody_else_has()
    {
        var blocks = Enumerable.Range(0, 3).Select(i => _chart.CreateStoryLineBlock(new(i, 0))).ToArray();
        Assert.Equal(["New Block", "New Block1", "New Block2"], blocks.Select(static block => block.BlockName));
        Assert.Equal([0, 1, 2], blocks.Select(static block => block.ItemId));
        Assert.Equal("new block3", _chart.GetUniqueStoryLineBlockKey(" new block "));
        Assert.Equal("New Block", _chart.GetUniqueStoryLineBlockKey("", blocks[0]));

        // Enabling the chart again repairs double numbers: the first 0 stays, the second becomes
        // 3, one above the highest.
        blocks[1].ItemId = 0;
        _chart.Enabled = false;
        _chart.Enabled = true;
        Assert.Equal([0, 3, 2], blocks.Select(static block => block.ItemId));
    }

    [Fact]
    public void A_selection_forgets_what_has_gone()
    {
        var a = _chart.CreateStoryLineBlock(default);
        var b = _chart.CreateStoryLineBlock(default);
        _chart.AddSelectedStoryLineBlock(a);
        _chart.AddSelectedStoryLineBlock(b);
        _chart.SelectedStoryLineBlock = b;
        Assert.Equal((false, true), (a.IsSelected, b.IsSelected));
        Assert.False(_chart.DeselectStoryLineBlock(a));
        _chart.ClearStoryLineBlocks();
        Assert.Null(_chart.SelectedStoryLineBlock);
        Assert.False(_chart.HasStoryLineBlock("New Block"));
    }
}
