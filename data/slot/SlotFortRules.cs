namespace Town;

/// <summary>How the forts of the slot machine's event grow, star by star, and what that costs.
/// Four ordinary rooms come first, then the special one, which never ends.</summary>
public static class SlotFortRules
{
    public const int ORDINARY = 4;

    /// <summary>How many holes are dug in the guide, whatever the setting says.</summary>
    public const int PRACTICE_DIGS = 3;

    /// <summary>The rooms of an event: four ordinary ones, the special one last.</summary>
    public static string[] RoomsOf(TplSlotMachine row) =>
        [row.buildingId1, row.buildingId2, row.buildingId3, row.buildingId4, row.specialBuildingId];

    /// <summary>The stage that this many stars reach, at most the last one.</summary>
    public static int StageOf(int[] stages, int stars)
    {
        int stage = 0;
        foreach (int need in stages)
            if (stars >= need)
            {
                stars -= need;
                stage++;
            }
        return Math.Max(0, Math.Min(stage, stages.Length - 1));
    }

    /// <summary>All stars of a room, including those of finished stages and those that somebody has knocked down.</summary>
    public static int TotalStars(TplSlotMachineBuilding? row, RespSlot.Building room) =>
        room.stars + (row?.starStages.Take(room.stage).Sum() ?? 0);

    public static bool IsFinished(TplSlotMachineBuilding? row, RespSlot.Building room) =>
        row is { starStages: [.., var last] stages } && room.stage >= stages.Length - 1 && room.stars >= last;

    public static int CountFinished(IEnumerable<RespSlot.Building> rooms, Func<string, TplSlotMachineBuilding?> rowOf) =>
        rooms.Count(room => IsFinished(rowOf(room.tplId), room));

    /// <summary>The stage of the ordinary room that is furthest behind.</summary>
    public static int StageOf(IReadOnlyList<RespSlot.Building> rooms, string specialId) =>
        rooms.Count < ORDINARY ? 0 : rooms.Where(room => room.tplId != specialId).Min(static room => room.stage);

    /// <summary>Whether a room has to wait for the others. Until four are finished, none may get ahead.</summary>
    public static bool IsLocked(int stage, int finished, int villageStage) => finished < ORDINARY && villageStage < stage;

    /// <summary>What the next star costs. The last price holds for all that follow.</summary>
    public static int Price(TplSlotMachineBuilding row, int totalStars) =>
        row.buildCost is [] ? 0 : row.buildCost[Math.Min(totalStars, row.buildCost.Length - 1)];

    public static int RepairPrice(int ratio, int price) => (int)(ratio / 100f * price);

    /// <summary>The price of the next star, or of a repair: one star at a time, in the special room all of them at once.</summary>
    public static int Price(TplSlotMachine row, TplSlotMachineBuilding building, RespSlot.Building room, bool isRepair)
    {
        int price = Price(building, TotalStars(building, room));
        return !isRepair ? price : RepairPrice(row.buildingRepairRatio, building.id == row.specialBuildingId ? price * room.damage : price);
    }

    /// <summary>The place of the highest multiplier for a player who once had this much stamina for the slot machine.</summary>
    public static int HighestMultiplier(int[] locks, int maxStamina)
    {
        int ahead = Array.FindIndex(locks, need => need > maxStamina);
        return Math.Max(0, (ahead < 0 ? locks.Length : ahead) - 1);
    }
}
