namespace Town.Tests;

/// <summary>No button is dead, wherever one touches it.</summary>
public sealed class EveryButtonTests : GalleryTest
{
    [Fact]
    public void Whatever_looks_like_a_button_answers()
    {
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no answer from\n{string.Join('\n', silent)}");
    }
}

/// <summary>Neither beside the Hill's bed nor in his dreams.</summary>
public sealed class EveryDreamButtonTests() : GalleryTest("bedside", "dreamshop#1")
{
    [Fact]
    public void Whatever_looks_like_a_button_answers()
    {
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no answer from\n{string.Join('\n', silent)}");
    }
}
