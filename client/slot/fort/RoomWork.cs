namespace Town;

/// <summary>What a tap on the button of a room does, wherever that button is.</summary>
static class RoomWork
{
    static ModuleSlot Slot => ZOZire.moduleSlot;

    /// <summary>Whether a room is closed: the special one waits for the four others.</summary>
    public static bool IsShut(TplSlotMachineBuilding row) =>
        Slot.IsSpecialBuilding(row.id) && Slot.GetBuildingFinishNum() < SlotFortRules.ORDINARY;

    /// <summary>Mends or builds in the fort that is open, or says why not.</summary>
    /// <param name="leave">Gets the work to start, and closes the bubble in front of the fort; null if there is none.</param>
    public static void Begin(int index, Action<Action>? leave = null)
    {
        if (Slot.GetBuildingTplByIndex(index) is not { } row || ZOZire.moduleView.GetLayout(LayoutType.SlotMapView) is not SlotMapView fort)
            return;
        bool isRepair = Slot.GetBuildingData(row.id).damage > 0;
        if (IsShut(row)) Say("ui.slot.tips.upgradeotherfirst");
        else if (!Slot.CanUpgrade(Slot.GetCost(row.id, isRepair))) Say("ui.slot.tips.insufficient.cash");
        else if (leave is null) Work();
        else leave(Work);

        void Work()
        {
            if (isRepair) fort.RepairBuilding(index);
            else fort.UpgradeBuilding(index);
        }
    }

    public static void Say(string key) => ZOZire.moduleView.ShowStaticTips(UtilsFunc.I18n(key));
}
