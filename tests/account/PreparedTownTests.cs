using Town.Server;

namespace Town.Tests;

/// <summary>Prepared towns for players who don't begin at the beginning.</summary>
public sealed class PreparedTownTests() : GameTest(sampleWorld: true)
{
    [Fact]
    public void A_busy_town_is_ready_at_every_level()
    {
        for (int level = 1; level <= 20; level++)
            Assert.Equal(level, Server.World.Open($"busy#{level}").Record.level);
    }
}
