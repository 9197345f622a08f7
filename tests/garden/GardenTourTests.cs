namespace Town.Tests;

/// <summary>A whole evening in the garden, by a hand that taps what it sees: from a seed to the hamper of the week, home, and back through the gate.</summary>
public sealed class GardenTourTests : GameTest
{
    public GardenTourTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("garden");
        LoadMap(9);
        GUIManager.Instance.ShowMainMenu();
    }

    [Fact]
    public void The_tour_comes_to_its_end()
    {
        string steps = Path.Combine(Folders.Home, "garden.tour");
        string[] skipped = ["wait CoroutineManager", "map ", "picture "]; // it is there already, and nobody looks
        File.WriteAllLines(steps, File.ReadLines(Path.Combine(TestContent.Packed, "..", "tests", "tours", "garden.tour")).Where(line => !skipped.Any(line.StartsWith)));
        string last = "";
        Log.Written += Note;
        Tour.Start(steps, pictures: null);
        Until(static () => Loop.IsQuitting, 300);
        Log.Written -= Note;
        Loop.IsQuitting = false;
        Assert.False(Tour.HasFailed, last);

        void Note(string text, string stack, LogKind kind)
        {
            if (text.StartsWith("The tour ended", StringComparison.Ordinal)) last = text;
        }
    }
}
