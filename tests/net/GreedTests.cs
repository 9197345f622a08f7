namespace Town.Tests;

/// <summary>Replay attacks, in which every request of the game is repeated many times at once: a reward is paid only once.</summary>
[Trait("Category", "Slow")]
public sealed class GreedTests : GalleryTest
{
    readonly Greed _greed;

    public GreedTests() => _greed = new(() => Account, reply => Wait(reply));

    [Fact]
    public void What_is_asked_for_again_and_again_dries_up()
    {
        PressEverything();
        Assert.Equal([], _greed.Springs);
    }

    protected override void HasAsked(IReadOnlyList<JArray> messages)
    {
        if (messages.Any(static message => (string?)message[0] is "connect" or "login")) return; // another game has begun
        foreach (var message in messages) _greed.AskAgain(message);
    }
}

/// <summary>Repeats all requests of a tour, in the place to which it has led.</summary>
[Trait("Category", "Slow")]
public sealed class GreedyWalkTests : RandomGame
{
    const int A_MINUTE = 60 * 60;

    readonly List<JArray> _sent = [];

    [Theory]
    [InlineData("dreams")]
    [InlineData("regatta")]
    public void What_a_tour_asks_for_dries_up(string tour) =>
        Repeat(Array.FindIndex(PlayableTours, file => Path.GetFileNameWithoutExtension(file) == tour));

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Seeds), 90)]
    public void What_any_tour_asks_for_dries_up(int seed) => Repeat(seed);

    void Repeat(int tour)
    {
        const string SENT = "<color=green>send</color> ";
        Log.Written += Note;
        try
        {
            PlayTour(tour);
            Step(A_MINUTE);
            Player.Node.Destroy();
            Until(static () => IsOnMap, 90);
        }
        finally { Log.Written -= Note; }
        var greed = new Greed(() => Account, reply => Wait(reply));
        foreach (var message in _sent.Where(static message => (string?)message[0] is not ("ping" or "connect" or "login" or "gameInit"))
                .DistinctBy(static message => $"{message[0]}{message[6]}").ToArray())
            greed.AskAgain(message);
        Assert.Equal([], greed.Springs);

        void Note(string text, string stack, LogKind kind)
        {
            if (text.StartsWith(SENT, StringComparison.Ordinal)) _sent.Add(Json.ParseList(text[SENT.Length..]));
        }
    }
}
