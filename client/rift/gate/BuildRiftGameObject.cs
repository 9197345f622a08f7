namespace Town;

/// <summary>The gate to the rifts in town, and the way home that stands in each of them.</summary>
[ForBuildings(BuildType.RiftEntry)]
public sealed class BuildRiftGameObject : BuildGameObject
{
    const int READ_FIRST = 80; // milliseconds between two questions

    readonly PooledHud _hudRiftInfo = new("hud_rift_info");

    bool IsExit => moduleTpl.GetMapBuildingTpl(m_data.resource_id) is { logic: QMConfig.LOGIC_TYPE_RIFT_EXIT };

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        _hudRiftInfo.Show(this, piece =>
        {
            piece.OnTap(OnClick);
            _RefreshHud();
        });
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, _RefreshHud);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_UPDATE, _RefreshHud);
        Listen(moduleRift, ModuleRift.EVENT_RIFT_ENTRY_HUD, _RefreshHud);
    }

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        if (IsEditing(editEnd)) _hudRiftInfo.Piece?.SetActive(false);
        else _RefreshHud();
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        if (!IsExit) RefreshTips(false);
    }

    void _RefreshHud() => _hudRiftInfo.Piece?.Get<HudRiftInfo>()?.Refresh(m_data.IsFinished && !moduleOtherUser.Viewing, IsExit);

    // ---- taps

    public override void OnClick()
    {
        if (moduleOtherUser.Viewing) return;
        if (!m_data.IsFinished) base.OnClick();
        else if (IsExit)
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.rift.confirm.finish"), tex: true, () => Leave().Forget());
        else ChapterView.Show(static view => view.canvasTab.SwitchTab(ChapterItemTabs.TabType.Rift));
    }

    static async Task Leave()
    {
        if (moduleRift.HasRiftTaskRewards())
        {
            await Delay(READ_FIRST);
            MessageView.Show("ui.rift.task.confirm.title", "ui.rift.task.confirm.content", "user_agreement_ok", center: true);
            return;
        }
        moduleMap.SwitchMap(moduleTpl.GetHomeMapId(), force: false);
        await moduleRift.CloseMap();
    }

    // ---- while a rift is open, its gate stays where it is

    public override bool CanSell => IsExit ? base.CanSell : !moduleRift.IsRiftOpen();

    public override void OnEdit()
    {
        if (IsExit || !moduleRift.IsRiftOpen()) base.OnEdit();
        else moduleView.ShowStaticTipsWithId("ui.unmovable", "ui.unmovable");
    }
}

/// <summary>The bubble over the gate: how long the prize of the open rift still waits, or that another one can be opened.
/// Over the way home it is an arrow.</summary>
public sealed class HudRiftInfo : hud_base
{
    public Node entryNode, giftNode, exitNode;
    public Text textCountdown;

    public void Refresh(bool isFinished, bool isExit)
    {
        int left = moduleRift.GetRewardRemainTime();
        bool hasGift = !isExit && left > 0, canOpen = !isExit && !hasGift && moduleRift.entryHudVisible;
        Node.SetActive(isFinished && (isExit || hasGift || canOpen));
        exitNode.SetActive(isExit);
        giftNode.SetActive(hasGift);
        entryNode.SetActive(canOpen);
        textCountdown.Node.SetActive(hasGift);
        textCountdown.Value = UtilsFunc.FormatCooldownTime(left);
    }
}
