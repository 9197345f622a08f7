using Town.Server;

namespace Town.Tests;

/// <summary>Base of tests with a player who has friends, and neighbours who do what the test says.</summary>
public abstract class VisitTest(string ticket = "visits") : MenuTest(ticket)
{
    protected Account Neighbour(int who) => Townspeople.Neighbour(Server.World, who);

    protected void Let(Action act)
    {
        act();
        Step(5);
    }

    /// <summary>Sends a request as a neighbour, as any player's client could.</summary>
    protected void Let(int who, Request request) => Let(() => Neighbour(who).Ask(request));

    /// <summary>Goes to another player's town or garden, and waits until everything is there.</summary>
    protected void Visit(string accountId, bool isGarden = false, Action? onBackHome = null) =>
        Arrive(() => moduleOtherUser.ViewHomeMap(accountId, onBackHome, isGarden));

    protected void GoHome(bool isGarden = false) => Arrive(() => moduleOtherUser.BackToSelfMap(isGarden));

    protected void Arrive(Action leave)
    {
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        leave();
        Until(() => loaded.IsCompleted, 60);
        Step(30);
    }
}
