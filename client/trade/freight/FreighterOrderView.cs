namespace Town;

/// <summary>All berths of the freight pier. Ships in port are loaded or unloaded, those at sea can be called home.
/// On a visit it shows the host's pier, where the player can help.</summary>
public sealed class FreighterOrderView : LayoutBase
{
    const int LEAVES = 2000, ARRIVES = 3000; // milliseconds

    public Node mask, btn_close, btn_help;

    /// <summary>One for each ship, in the order of their table.</summary>
    public FreighterOrderItem[] items;
    public FreighterDealInfoItem deal_info_item;
    public FreighterOtherDealInfoItem deal_other_info_item;
    public RewardFlyAnimationPart animationPart;

    /// <summary>Holds rewards while they fly.</summary>
    public Node pool_reward;

    public static void Show() => Open<FreighterOrderView>(static view => view.SetData());

    public override void OnShow()
    {
        moduleFreighter.isSubmit = false;
        btn_help.OnTap(static () => HelpItemView.Show("ui.freighter.help"));
        foreach (var panel in (Component[])[deal_info_item, deal_other_info_item]) panel.Node.SetActive(false);
        foreach (var row in items) row.Moor();
        Listen(moduleFreighter, ModuleFreighter.EVENT_ORDER_REFRESH, (_, args) => Refresh((int)args[0]!, args is [_, int box] ? box : -1));
        OnShip(ModuleFreighter.EVENT_SHIP_UNLOCK, index => Unlock(index));
        OnShip(ModuleFreighter.EVENT_SHIP_REFRESH, index => Change(index));
        OnShip(ModuleFreighter.EVENT_ORDER_DONE, index => Leave(index));
        OnShip(ModuleFreighter.EVENT_SHIP_BACK, index => Return(index));
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, SetData);
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, () => Array.ForEach(items, static row => row.OnLevel()));
    }

    void OnShip(string name, Func<int, Task> heard) => Listen(moduleFreighter, name, (_, args) => heard((int)args[0]!).Forget());

    public override void OnHide()
    {
        foreach (var flight in pool_reward.Children.ToArray()) flight.Destroy();
        if (moduleFreighter.isSubmit) EventManager.Instance.PostEvent(EventConfig.EVENT_CRANE_PLAYANIM);
    }

    public void SetData()
    {
        for (int i = 0; i < items.Length; i++) Refresh(i, -1);
    }

    /// <param name="boxIdx">The crate that was just filled; -1 for none.</param>
    public void Refresh(int index, int boxIdx)
    {
        if (index >= 0 && index < items.Length && moduleTpl.GetFreighterIdByIndex(index) is { } id)
            items[index].SetData(id, index, boxIdx, animationPart, pool_reward);
    }

    // ---- ships that come and go. If the window is reopened meanwhile, every ship is in its place

    async Task Unlock(int index)
    {
        Refresh(index, -1);
        await items[index].Move(FreighterOrderItem.Way.Out, LEAVES);
    }

    /// <summary>Lets a ship unload out of sight, and come back for new goods.</summary>
    async Task Change(int index)
    {
        bool hasLeft = await Here(items[index].Move(FreighterOrderItem.Way.In, LEAVES));
        Refresh(index, -1);
        if (hasLeft) await items[index].Move(FreighterOrderItem.Way.Out, LEAVES);
    }

    async Task Leave(int index)
    {
        await Here(items[index].Move(FreighterOrderItem.Way.Depart, LEAVES));
        // Also if the ship was still coming in. A host's ship stays out of sight.
        if (!moduleOtherUser.Viewing) Refresh(index, -1);
    }

    async Task Return(int index)
    {
        Refresh(index, -1);
        await items[index].Move(FreighterOrderItem.Way.Arrive, ARRIVES);
    }

    // ---- the panels that open at a crate

    static FreighterOrderView? Current => moduleView.GetLayout(LayoutType.FreighterOrderView) as FreighterOrderView;

    public static void s_ShowDealInfo(Node tran_parent, ItemData deal_info, string tplId, int cur_index, int help_idx, bool is_top) =>
        Current?.deal_info_item.SetData(tran_parent, deal_info, tplId, cur_index, help_idx, is_top);

    public static void s_ShowOtherDealInfo(Node tran_parent, ItemData deal_info, string tplId, int cur_index, bool is_top) =>
        Current?.deal_other_info_item.SetData(tran_parent, deal_info, tplId, cur_index, is_top);
}
