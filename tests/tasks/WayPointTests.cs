namespace Town.Tests;

/// <summary>Only the part of a way that the player hasn't uncovered yet is marked.</summary>
public sealed class WayPointTests
{
    /// <param name="way">One letter for each point. Those in lower case lie under fog.</param>
    [Theory]
    [InlineData("Abc", "", "bc")]
    [InlineData("aB", "", "")]
    [InlineData("aBcd", "2", "cd")]
    [InlineData("abC", "2", "ab")]
    [InlineData("abCde", "0 3", "de")]
    [InlineData("abc", "1 2 9", "abc")]
    [InlineData("", "1", "")]
    public void Each_stretch_is_marked_from_its_last_known_point_on(string way, string starts, string marked)
    {
        Vector2i[] points = [.. way.Select(static letter => new Vector2i(letter, 0))];
        int[] begins = [.. starts.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        var found = TaskDataManager.Uncharted(points, begins, static point => char.IsLower((char)point.x));
        Assert.Equal(marked, string.Concat(found.Select(static point => (char)point.x)));
    }
}
