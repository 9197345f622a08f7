/*
 * Runs the shared light with neighbours, over a fortnight and over a year. The constructor logs
 * in, sets the level on both sides and initialises the client before a test begins. Tests move the
 * server's clock with World.Ahead and then step frames, so that the client can notice; what was
 * given is read back through moduleUnionBuild, and prizes are looked for in the account's mail.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Many build the same light, and each sees what the others give.</summary>
public sealed class SharedUnionBuildTests : GameTest
{
    const string LIGHT = "2427001";

    public SharedUnionBuildTests() : base(sampleWorld: true)
    {
        Start();
        Login();
        // The server's record and the client's account are separate, so both get the level, after
        // the login and before the game's data is loaded.
        Account.Record.level = moduleUser.account!.level = 19;
        Assert.True(Wait(ZOZire.GameInit(null)));
    }

    [Fact]
    public void What_neighbours_give_arrives_and_the_sum_is_right()
    {
        int changes = 0;
        moduleUnionBuild.RegistListener(ModuleUnionBuild.EVENT_SCORE_CHANGED, (_, _) => changes++);
        for (int i = 0; i < 12; i++)
        {
            foreach (int who in new[] { Townspeople.POSY, Townspeople.DENG, Townspeople.NOD, Townspeople.PIP })
                HabitAttribute.Run(Townspeople.Neighbour(Server.World, who));
            Server.World.Ahead += TimeSpan.FromMinutes(5);
            // The clock's jump alone reaches nobody; these frames let the client fetch the new
            // scores, at least once per round as the count of changes shows.
            Step(130);
        }
        var ranks = Wait(moduleUnionBuild.GetUnionBuildRankData(LIGHT))!;
        Assert.True(changes >= 12);
        // Rows can be null and count as zero.
        Assert.Equal(ranks.Sum(static row => row?.score ?? 0), moduleUnionBuild.GetUnionBuildTotalScore(LIGHT));
        Assert.Contains(ranks, static row => row?.name == "Posy Latch");
        Assert.DoesNotContain(ranks, static row => row?.name == "Pip Marrow"); // too low a level
        Assert.Equal(ranks.OfType<RespCommon.RespUnionBuildRank>().OrderByDescending(static row => row.score)
            .Select(static row => row.score), ranks.OfType<RespCommon.RespUnionBuildRank>().Select(static row => row.score));
    }

    [Fact]
    public void Each_fortnight_a_new_light_begins_while_the_player_is_there()
    {
        Account.Give("1308", 2);
        Account.Ask(new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = "1308", count = 2 }]));
        Assert.True(Wait(moduleUnionBuild.GetUnionBuildData(LIGHT)));
        // Two pieces at 118 each.
        Assert.Equal(236, moduleUnionBuild.GetUnionBuildScore(LIGHT));
        var seen = new HashSet<ModuleUnionBuild.Status>();
        // 43 steps of 8 hours are 344 hours, or 14 days and 8 hours: just beyond the fortnight,
        // and fine enough to see the end of the old light before the new one runs.
        for (int i = 0; i < 43; i++)
        {
            Server.World.Ahead += TimeSpan.FromHours(8);
            Step(130);
            seen.Add(moduleUnionBuild.GetUnionBuildStatus(LIGHT));
        }
        Assert.Equal([ModuleUnionBuild.Status.Running, ModuleUnionBuild.Status.End_Timeout], seen.Order());
        Assert.Equal((ModuleUnionBuild.Status.Running, 0),
            (moduleUnionBuild.GetUnionBuildStatus(LIGHT), moduleUnionBuild.GetUnionBuildScore(LIGHT)));
        Assert.True(Account.HasMail("2701")); // prizes that weren't claimed
    }

    [Fact]
    public void Whoever_has_helped_gets_their_share_even_after_a_year()
    {
        Account.Give("1308", 2);
        Ask(new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = "1308", count = 2 }]));
        GoOffline();
        // The client is offline during the jump, so the share has to be worked out without it and
        // be found on entering.
        Server.World.Ahead += TimeSpan.FromDays(365);
        Enter();
        Until(() => Account.HasMail("2701"), 5);
    }
}
