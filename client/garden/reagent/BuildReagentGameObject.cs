/*
 * Chooses which of two bubbles floats over the kettle, from the state of the cups in
 * moduleReagent. The choice is made again on each update event and also every second, since a cup
 * becomes ready by the clock alone, without an event. A tap on either bubble runs the same OnClick
 * as the building.
 */
namespace Town;

/// <summary>The building that brews reagents for the garden, a kettle.
/// One bubble at a time: a tea is ready, or one could be put on.</summary>
[ForBuildings(BuildType.ReagentCultivation)]
public sealed class BuildReagentGameObject : BuildGameObject
{
    readonly PooledHud _hudReagentMake = new("hud_reagent_make"), _hudReagentDone = new("hud_reagent_done");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleReagent, ModuleReagent.REAGENT_CULTIVATION_UPDATE, () => RefreshTips(false));
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        RefreshTips(false);
    }

    public override bool IsWorking() => !moduleOtherUser.Viewing && moduleReagent.IsWorking();

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        bool mayShow = !IsEditing(editEnd) && !moduleOtherUser.Viewing && !m_data.IsInFog() && m_data.IsFinished;
        bool isDone = mayShow && moduleReagent.GetCanCollet();
        // Ready tea goes first: with one cup ready and another that could be filled, only the done
        // bubble shows.
        Show(_hudReagentDone, isDone);
        Show(_hudReagentMake, mayShow && !isDone && moduleReagent.GetCanMake());
    }

    void Show(PooledHud bubble, bool isShown)
    {
        if (isShown) bubble.Show(this, piece => piece.OnTap(OnClick));
        else bubble.Hide();
    }

    public override void OnClick() => ReagentView.Show();
}
