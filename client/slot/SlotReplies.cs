namespace Town;

/// <summary>The state of a building in the fort. Damage takes stars away, and a special building also falls back a stage.</summary>
public static class SlotReplies
{
    extension(RespSlot.Building building)
    {
        public TplSlotMachineBuilding? tpl => building._tpl ??= moduleTpl.GetSlotMachineBuildingTpl(building.tplId);

        /// <summary>All stars of the building, including those of finished stages.</summary>
        public int totalStars => building.stars + (building.tpl?.starStages.Take(building.stage).Sum() ?? 0);

        public int actualStage => !moduleSlot.IsSpecialBuilding(building.tplId) ? building.stage
            : building.tpl is null ? 0 : moduleSlot.GetBuildStageByStar(building.tplId, building.totalStars - building.damage);

        public int actualStars => !moduleSlot.IsSpecialBuilding(building.tplId) ? building.stars - building.damage
            : building.tpl is not { } tpl ? 0 : building.totalStars - building.damage - tpl.starStages.Take(building.actualStage).Sum();

        /// <summary>How many stars the current stage takes; 0 after the last one.</summary>
        public int stageStars => building.tpl?.starStages.ElementAtOrDefault(building.actualStage) ?? 0;
    }
}
