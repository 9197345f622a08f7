namespace Town;

// Maps, and the rifts among them.
public partial class GameSettings
{
    /// <summary>The levels from which on a newly entered map asks for more and gives more, see <see cref="EntryLevels"/>.</summary>
    public int[] DynamicLevels => Numbers("account.DynamicLevels") ?? [];

    /// <summary>For how many seconds after finishing a map the player can be asked how it was.</summary>
    public int MapScoreTime => Number("account.MapScoreTime") ?? 0;

    /// <summary>Gems for each hour until something has grown back, times its superMoneySpeedUpCost in MapResourceTemplate.</summary>
    public int ResGrowSpeedUpRatio => Number("account.resGrowSpeedUpRatio") ?? 0;

    /// <summary>The effect when two painted cards match and go, from EffectTemplate.</summary>
    public string TurnCardDisappearEffectId => Text("map.turnCardDisappearEffectId") ?? "";

    /// <summary>With how many days left the main menu says how long an event's own bombs are still of use.</summary>
    public int[] MiniBombShowDays => Numbers("map.MiniBombShowDays") ?? [];

    /// <summary>The cell on which a visitor of another town looks first.</summary>
    public int[] PosWhenViewOtherHome => Numbers("map.posWhenViewOtherHome") ?? [];

    // ---- rifts

    /// <summary>The building that is the gate to the rifts.</summary>
    public string RiftBuildingId => Text("build.riftBuildingId") ?? "";

    /// <summary>Gems for each hour until a key (a bottle) is ready.</summary>
    public int RiftKeySpeedUpCost => Number("map.riftKeySpeedUpCost") ?? 0;

    /// <summary>Gems for each hour until the next rift can be opened.</summary>
    public int RiftMapSpeedUpCost => Number("map.riftMapSpeedUpCost") ?? 0;

    /// <summary>The task that asks the player to find the way out of a rift.</summary>
    public string RiftExitTaskMainId => Text("account.riftExitTaskMainId") ?? "";

    /// <summary>The item that shows the way out of a rift.</summary>
    public string MagicMapItemId => Text("account.magicMapItemId") ?? "";

    /// <summary>The picture of the chests for many rifts: its bundle and its name.</summary>
    public string[] RiftMilestoneRewardBoxIcon => Texts("account.RiftMilestoneRewardBoxIcon") ?? [];

    /// <summary>The picture of the gifts in the book of rifts: its bundle and its name.</summary>
    public string[] RiftEventRewardBoxIcon => Texts("account.RiftEventRewardBoxIcon") ?? [];
}
