namespace Town.Tests;

/// <summary>Every button does something, wherever it is touched.</summary>
[Trait("Category", "Slow")]
public sealed class EveryButtonTests : GalleryTest
{
    [Fact]
    public void Whatever_looks_like_a_button_answers()
    {
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no answer from\n{string.Join('\n', silent)}");
    }
}

/// <summary>The same for the windows beside the Hill's bed and in his dreams.</summary>
[Trait("Category", "Slow")]
public sealed class EveryDreamButtonTests() : GalleryTest("bedside", "dreamshop#1")
{
    [Fact]
    public void Whatever_looks_like_a_button_answers()
    {
        var silent = PressEverything();
        Assert.True(silent.Count == 0, $"There is no answer from\n{string.Join('\n', silent)}");
    }
}
