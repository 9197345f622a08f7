/*
 * Keeps the market building's bubble up to date and opens the market on a tap. Each market event
 * and each change of model leads to RefreshTips, which decides from the current state alone.
 */
namespace Town;

/// <summary>The building of the garden's market (Honesty Shelf). Its bubble says that the player has sold something.</summary>
[ForBuildings(BuildType.PlantingTrading)]
public sealed class BuildPlantingTradingGameObject : BuildGameObject
{
    readonly PooledHud hud_planttrading_tips = new("hud_planttrading_tips");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(modulePlantTrading, ModulePlantTrading.PLANTING_TRADING_INFO_UPDATE, () => RefreshTips(false));
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        // All four must hold: no editing, money waiting, the building finished, and the player in
        // their own town. A tap on the bubble goes through OnClick, so the level is checked there
        // too.
        if (!IsEditing(editEnd) && modulePlantTrading.GetHasReward() && m_data.IsFinished && !moduleOtherUser.Viewing)
            hud_planttrading_tips.Show(this, piece => piece.OnTap(OnClick));
        else hud_planttrading_tips.Hide();
    }

    public override void OnClick()
    {
        // Without a row of rules the level needed is 0.
        int level = moduleTpl.GetPlantingTradingTpl()?.unlockGardenLevel ?? 0;
        if (moduleGarden.GetGardenMaxLevel() >= level) PlantingTradingView.Show();
        else Tell(UtilsFunc.I18n("ui.garden.tips.unlockbylevel", level), "default", GetHUDWorldPosition(false));
    }
}
