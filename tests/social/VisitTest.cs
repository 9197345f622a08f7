using Town.Server;

namespace Town.Tests;

/// <summary>A player with friends, in his town, and neighbours who do what the test says.</summary>
public abstract class VisitTest(string ticket = "visits") : MenuTest(ticket)
{
    protected static ModuleOtherUser Host => ZOZire.moduleOtherUser;

    protected static ModuleFriend Friends => ZOZire.moduleFriend;

    protected Account Neighbour(int who)
    {
        lock (Server.World.Lock) return Townspeople.Neighbour(Server.World, who);
    }

    protected void Let(Action act)
    {
        lock (Server.World.Lock) Server.World.Attempt(act);
        Step(5);
    }

    /// <summary>A neighbour does something that a player's client could ask for.</summary>
    protected void Let(int who, string op, object request) => Let(() => Townspeople.Neighbour(Server.World, who).Ask(op, request));

    protected void Later(int seconds)
    {
        Server.World.Ahead += TimeSpan.FromSeconds(seconds);
        Wait(Net.SendAsync(new { op = "getFinanceData" })); // brings the time
        Step(70);
    }

    /// <summary>Until everything stands there.</summary>
    protected void Visit(string accountId, bool isGarden = false, Action? onBackHome = null) =>
        Arrive(() => Host.ViewHomeMap(accountId, onBackHome, isGarden));

    protected void GoHome(bool isGarden = false) => Arrive(() => Host.BackToSelfMap(isGarden));

    protected void Arrive(Action leave)
    {
        var loaded = ZOZire.moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        leave();
        Until(() => loaded.IsCompleted, 60);
        Step(30);
    }
}
