using Newtonsoft.Json;

namespace Town.Tests;

/// <summary>Whatever the game asks for in earnest is asked for again, many times at once: a reward is paid once.</summary>
public sealed class GreedTests : GalleryTest
{
    const int TIMES = 12, ROUNDS = 3;

    readonly List<string> _springs = [];

    [Fact]
    public void What_is_asked_for_again_and_again_dries_up()
    {
        PressEverything();
        Assert.Equal([], _springs);
    }

    protected override void HasAsked(IReadOnlyList<JArray> messages)
    {
        if (messages.Any(static message => (string?)message[0] is "connect" or "login")) return; // another game has begun
        foreach (var message in messages)
        {
            var body = Json.Parse((string)message[6]!);
            body["op"] = message[0];
            AskOften(body);
            for (int round = 1, worth; ; round++) // some of it may have been due, or many pieces wanted
            {
                worth = Account.Worth();
                AskOften(body);
                if (Account.Worth() <= worth) break;
                if (round < ROUNDS) continue;
                _springs.Add($"{Account.Worth() - worth} for {body.ToString(Formatting.None)}");
                break;
            }
        }
    }

    void AskOften(JObject body)
    {
        foreach (var reply in Enumerable.Range(0, TIMES).Select(_ => Net.SendAsync(body, skipErr: false)).ToArray()) Wait(reply);
    }
}
