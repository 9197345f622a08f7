using Newtonsoft.Json;
using Town.Server;

namespace Town.Tests;

/// <summary>Replay attacks of a greedy client: it repeats each request many times at once.</summary>
sealed class Greed(Func<Account> account, Action<Task<JObject?>> wait)
{
    const int TIMES = 12, ROUNDS = 3;

    /// <summary>The requests that never stop paying, with what they still bring.</summary>
    public List<string> Springs { get; } = [];

    /// <param name="message">As the client has sent it.</param>
    public void AskAgain(JArray message)
    {
        var body = Json.Parse((string)message[6]!);
        body["op"] = message[0];
        AskOften(body);
        for (int round = 1, worth; ; round++) // some of it may have been due, or many pieces may still be wanted
        {
            worth = account().Worth();
            AskOften(body);
            if (account().Worth() <= worth) break;
            if (round < ROUNDS) continue;
            Springs.Add($"{account().Worth() - worth} for {body.ToString(Formatting.None)}");
            break;
        }
    }

    void AskOften(JObject body)
    {
        foreach (var reply in Enumerable.Range(0, TIMES).Select(_ => moduleNet.SendAsync(body, skipErr: false)).ToArray()) wait(reply);
    }
}
