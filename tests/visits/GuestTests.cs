/*
 * Tours three hosts twice, first as one account and then as another, and compares what both saw
 * there. LookAround makes each tour and returns the views by host id, so the reversed order of the
 * second tour doesn't disturb the comparison. It also checks that home looks the same before and
 * after.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A town belongs to its host: whatever guests own, they all see the same there.</summary>
public sealed class GuestTests : SightGame
{
    [Fact]
    public void Two_who_own_very_different_things_see_the_same_towns_and_each_finds_his_own_as_it_was()
    {
        ComeIn("told");
        string[] hosts = [Townspeople.Neighbour(Server.World, Townspeople.DENG).Id, QMConfig.ACCOUNT_NPC, Server.World.Open("freight").Id];
        var seen = LookAround(hosts);
        AppContext.SetData(QMConfig.ACCOUNT, "builder");
        ComeInAgain();
        Array.Reverse(hosts); // nor does it matter where somebody comes from
        var others = LookAround(hosts);
        string[] differs = [.. hosts.SelectMany(host => Sight.Difference(seen[host], others[host]))];
        // The minimum length keeps two empty views from passing as equal.
        Assert.True(seen.Values.All(static town => town.Length > 50) && differs is [], string.Join('\n', differs));
    }

    Dictionary<string, string[]> LookAround(string[] hosts)
    {
        var visit = moduleOtherUser;
        string[] home = Look();
        var seen = new Dictionary<string, string[]>();
        foreach (string host in hosts)
        {
            // Asked for before the visit starts, or the event could pass before anybody waits for
            // it.
            var isThere = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
            visit.ViewHomeMap(host, null, isGarden: false);
            Until(() => isThere.IsCompleted);
            Step(240); // ships come in
            seen[host] = Look();
        }
        visit.BackToSelfMap(isGarden: false);
        Until(() => !visit.Viewing && IsOnMap);
        SettleDown();
        string[] differs = Sight.Difference(home, Look());
        Assert.True(differs is [], string.Join('\n', differs));
        return seen;
    }
}
