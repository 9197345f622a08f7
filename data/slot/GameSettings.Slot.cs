namespace Town;

// The slot machine, and the forts that belong to its event.
public partial class GameSettings
{
    /// <summary>How often a visitor can dig in the garden of a fort.</summary>
    public int SlotMachineStealCount => Number("account.SlotMachineStealCount") ?? 3;

    /// <summary>How many visits the log of a fort keeps.</summary>
    public int SlotMachineLogCount => Number("account.SlotMachineLogCount") ?? 50;

    // ---- the guide

    /// <summary>The story that explains the slot machine.</summary>
    public string SlotMachineGuideStoryId => Text("account.SlotMachineGuideStoryId") ?? "";

    /// <summary>How the spins of the guide to the slot machine end, one after the other: the symbol that comes three times.</summary>
    public string[] SlotMachineStoryLogic => Texts("account.SlotMachineStoryLogic") ?? [];

    /// <summary>The money in each place of the garden in which the player practises.</summary>
    public int[] SlotMachineNPCFields => Numbers("account.SlotMachineNPCFields") ?? [];

    /// <summary>The rooms of the fort on which the player practises: stars and stage of each, with a semicolon between them.</summary>
    public string[] SlotMachineNPCBuildings => Texts("account.SlotMachineNPCBuildings") ?? [];
}
