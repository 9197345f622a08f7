namespace Town;

/// <summary>The slot machine on the map (Feather Annie). While its event runs, a bubble says how much is left for spins.</summary>
[ForBuildings(BuildType.SlotMachine)]
public sealed class BuildSlotGameObject() : BuildWithBubble("hud_slot_tips", BubbleRule.All,
    (moduleSlot, ModuleSlot.EVENT_BASE_UPDATE), (moduleSlot, ModuleSlot.EVENT_STATUS_UPDATE))
{
    const int SHORT = 100_000;

    protected override bool HasSomethingToDo => moduleSlot.NeedShowEntranceTips();

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        base.RefreshTips(editEnd, objs);
        if (Bubble is { } bubble) Write(bubble);
    }

    protected override void FillBubble(Node bubble)
    {
        bubble.OnTap(CheckClick);
        Write(bubble);
    }

    /// <summary>Fills the bubble. Its picture depends on the event, which may begin while the bubble is there.</summary>
    static void Write(Node bubble)
    {
        int stamina = moduleSlot.GetBaseData()?.stamina ?? 0;
        bubble.FindDeep("chip_icon")?.Get<Picture>()?.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_STAMINA));
        bubble.FindDeep("chip_num")?.Get<Text>()?.Value = stamina < SHORT ? $"{stamina}" : UtilsFunc.ConvertNumToShortForm(stamina);
    }

    /// <summary>All other models that are needed, including those of the fort in the machine's windows.</summary>
    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) =>
        moduleSlot.GetActiveTpl() is not { } fort ? base.GetOtherModels(row) : [.. base.GetOtherModels(row),
            .. new[] { fort.buildingId1, fort.buildingId2, fort.buildingId3, fort.buildingId4, fort.specialBuildingId }
                .SelectMany(moduleSlot.GetBuildingResNames)];

    public override void OnClick()
    {
        if (!moduleSlot.CanOpenSlotView() || moduleOtherUser.Viewing)
        {
            base.OnClick();
            return;
        }
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.Stay);
        moduleSlot.SelectSlotView();
    }
}
