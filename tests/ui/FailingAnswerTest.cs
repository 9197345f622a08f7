using Town.Server;

namespace Town.Tests;

/// <summary>Presses every button while the reply to its request fails, and once more when replies work again.</summary>
public abstract class FailingAnswerTest(string tour = "gallery", string account = "gallery") : GalleryTest(tour, account)
{
    /// <summary>Frames until the client waits for nothing any more.</summary>
    const int AFTERWARDS = 120;

    Node? _button;

    /// <summary>Mistakes that a player would notice.</summary>
    protected List<string> Complaints { get; } = [];

    /// <summary>How many buttons have sent a request that failed.</summary>
    protected int Failed { get; private set; }

    /// <summary>What goes wrong with the reply to such a request.</summary>
    protected abstract Fault? FaultOf(string op);

    protected override void IsAboutToPress(Node button)
    {
        _button = button;
        Server.Faults.Each = FaultOf;
    }

    protected override void HasAsked(IReadOnlyList<JArray> messages)
    {
        Server.Faults.Each = null;
        if (messages.Count == 0) return;
        Failed++;
        string who = $"{_button!.Path} ({string.Join(", ", messages.Select(static message => (string?)message[0]))})";
        var again = Recover(_button);
        Complaints.AddRange(Errors.Select(error => $"{who}: {error}"));
        Errors.Clear();
        CompareBooks(who);
        var asked = again is null ? null : Ask(again);
        if (asked is { Count: 0 }) Complaints.Add($"{who}: asks nothing at the next press");
        Step(AFTERWARDS);
        CompareBooks(who);
    }

    /// <summary>Waits until the client has dealt with the failure.</summary>
    /// <returns>The button, if it can be pressed again.</returns>
    protected virtual Node? Recover(Node button)
    {
        Step(AFTERWARDS);
        return button;
    }

    void CompareBooks(string who)
    {
        if (!IsServed) return;
        var seen = Books.Told;
        var kept = Books.Kept(Account);
        if (!seen.ToHashSet().SetEquals(kept))
            Complaints.Add($"{who}: the player sees {string.Join(' ', seen.Except(kept))}, the server keeps {string.Join(' ', kept.Except(seen))}");
    }
}
