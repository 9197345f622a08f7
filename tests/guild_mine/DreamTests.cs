/*
 * Follows one run from the entry map into its first dream, and checks that the client's stage and
 * map agree with the server's run.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>A run from falling asleep to waking up.</summary>
public sealed class DreamTests : GameTest
{
    public DreamTests() : base(sampleWorld: true) => Start();

    static ModuleGuildMine Dream => ZOZire.moduleGuildMine;

    DreamRun Truth => Dreams.Need(Account);

    [Fact]
    public void A_run_leads_from_the_bed_down_a_layer_and_home()
    {
        Enter("dreamer");
        Assert.Equal((1, 701), (Dream.GetBaseData()!.status, Dream.GetGuildMineEntryMapId()));
        LoadMap(701);
        Assert.True(Wait(Dream.GuildMineEnterMap("", "", "", false)));
        Assert.Equal(("101", Truth.MapId), (Dream.GetCurStageId(), Dream.GetMapIdByStageId("101")));
        // The call returns before the client has changed maps, so the arrival is awaited
        // separately.
        Until(() => MapManager.CurMapId == Truth.MapId.ToInt(), 60);
    }
}
