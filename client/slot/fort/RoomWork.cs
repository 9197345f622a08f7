namespace Town;

/// <summary>What a tap on the button of a room does, wherever that button is.</summary>
static class RoomWork
{
    /// <summary>Whether a room is closed: the special one waits for the four others.</summary>
    public static bool IsShut(TplSlotMachineBuilding row) =>
        moduleSlot.IsSpecialBuilding(row.id) && moduleSlot.GetBuildingFinishNum() < SlotFortRules.ORDINARY;

    /// <summary>Mends or builds in the fort that is open, or says why not.</summary>
    /// <param name="leave">Gets the work to start, and closes the bubble in front of the fort; null if there is none.</param>
    public static void Begin(int index, Action<Action>? leave = null)
    {
        if (moduleSlot.GetBuildingTplByIndex(index) is not { } row || moduleView.GetLayout(LayoutType.SlotMapView) is not SlotMapView fort)
            return;
        bool isRepair = moduleSlot.GetBuildingData(row.id).damage > 0;
        if (IsShut(row)) Say("ui.slot.tips.upgradeotherfirst");
        else if (!moduleSlot.CanUpgrade(moduleSlot.GetCost(row.id, isRepair))) Say("ui.slot.tips.insufficient.cash");
        else if (leave is null) Work();
        else leave(Work);

        void Work()
        {
            if (isRepair) fort.RepairBuilding(index);
            else fort.UpgradeBuilding(index);
        }
    }

    public static void Say(string key) => moduleView.ShowStaticTips(UtilsFunc.I18n(key));
}
