using Town.Server;

namespace Town.Tests;

/// <summary>The server takes three seconds for each reply, and players who see nothing happen press again.</summary>
[Trait("Category", "Slow")]
public sealed class LateButtonTests : GalleryTest
{
    /// <summary>Requests that may be sent again, as each tap throws in one more, or begins another.</summary>
    static readonly string[] OneByOne = ["meltItem", "itemHunting", "make"];

    readonly List<string> _twice = [];
    Node? _button;

    [Fact]
    public void What_is_on_its_way_is_not_asked_for_again()
    {
        PressEverything();
        Assert.True(_twice.Count == 0, $"These ask twice:\n{string.Join('\n', _twice)}");
    }

    protected override void IsAboutToPress(Node button)
    {
        _button = button;
        Server.Faults.Each = static _ => Fault.Late(3);
    }

    protected override void HasAsked(IReadOnlyList<JArray> messages)
    {
        if (messages.Count > 0 && Ask(_button!) is { } again)
            _twice.AddRange(again.Select(Said).Intersect(messages.Select(Said)).Where(static said => !MayBeSaidTwice(said))
                .Select(said => $"{_button!.Path}: {said}"));
        Server.Faults.Each = null;
        Until(static () => moduleNet is not { isWaiting: true });
    }

    static string Said(JArray message) => $"{message[0]} {message[6]}";

    /// <summary>Requests that only ask for data may be sent again, as they change nothing.</summary>
    static bool MayBeSaidTwice(string said) =>
        said.StartsWith("get", StringComparison.Ordinal) || said.StartsWith("guildMineGet", StringComparison.Ordinal)
        || OneByOne.Contains(said.Split(' ')[0]);
}
