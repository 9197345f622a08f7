namespace Town;

/// <summary>A building on the map, and the base class of all kinds that do something of their own.</summary>
[ForBuildings(BuildType.Poultryfood, BuildType.Livestockfood)]
public partial class BuildGameObject : BaseGameObject
{
    /// <summary>Shared with all buildings of this template; never changed.</summary>
    public MapBuildingConfig build_config;

    /// <summary>Whether something waits to be collected.</summary>
    protected bool hasOutput;

    public int GetBuildType() => build_config.type;

    bool Is(BuildType type) => GetBuildType() == (int)type;

    public bool IsCanPlant() => Is(BuildType.Field);

    public bool IsPoultry() => Is(BuildType.Poultry);

    public bool IsLiveStock() => Is(BuildType.Livestock);

    [ForScripts] public bool IsAutoOutput() => Is(BuildType.Stamina);

    public bool IsStarStoneEntrance() => Is(BuildType.DeepWellEntrance);

    public int[] GetOutPutID() => build_config.compose_item_id;

    public int[] GetOutputNum() => build_config.compose_item_num;

    public int GetTotalDurability() => build_config.total_cost;

    /// <summary>Whether it is unfinished and keeps the fog shut until it is done.</summary>
    public bool IsUnlockFog() => build_config.unlock_fog != 0 && !m_data.IsFinished;

    /// <summary>The level that the player needs for it.</summary>
    public int GetLevelLimited() => build_config.unlock.FirstOrDefault();

    public bool IsLevelLimited() =>
        PlayerDataManager.Instance.Player is not { } player || (build_config.unlock is [var level, ..] && player.Level < level);

    public void TellLevelNeeded() => Tell(UtilsFunc.I18n("tips.levellimited", GetLevelLimited()), "tips.levellimited");

    /// <summary>Whether the player is placing it. Its tips are hidden meanwhile.</summary>
    /// <param name="editEnd">Whether that ends at this moment.</param>
    public bool IsEditing(bool editEnd) => !editEnd && IsInHand;

    public override void Init(BaseGameObjectData data)
    {
        build_config = MapBuildingConfig.GetRow(data.resource_id)!; // nobody makes a building without a row
        base.Init(data);
        RefreshTaskHud();
    }

    public override void InitAfter(BaseGameObjectData data)
    {
        base.InitAfter(data);
        ShowChangeTips();
    }

    public override void UpdatePerSecond()
    {
        SetAIState(IsWorking() ? BuildingAIState.Work : BuildingAIState.Idle);
        CorrectPartition();
    }

    public override void Clear()
    {
        ClearPartitions(); // before the model goes
        base.Clear();
        ClearOutputHud();
        canChange = false;
        _restore = null;
    }

    // ---- taps

    public override void CheckClick()
    {
        UIItemAnimationManager.Instance.cache_world_position = GetCenterWorldPos(); // what it gives comes from here
        base.CheckClick();
        if (MapCameraController.instance.InputStatus == MapInputStatus.Normal) setSpriteRenderColor();
    }

    /// <summary>Says what it is, or opens the building site of a partition that isn't finished.</summary>
    public override void OnClick()
    {
        if (Partitions.FirstOrDefault(static part => part is { status: > 0 }) is { } unfinished)
        {
            BuildBuildingsView.Show(unfinished);
            return;
        }
        if (moduleTpl.GetMapBuildingTpl(m_data.resource_id) is not { } row) return;
        bool isFeed = row.logic is QMConfig.LOGIC_TYPE_LIVESTOCKFOOD or QMConfig.LOGIC_TYPE_POULTRYFOOD;
        // If a tap makes the building move, the words stand above it, so as not to hide that.
        bool moves = moduleTpl.GetInteractionTpl([new(row.id)], moduleMap.curMapId) is not null;
        Tell(UtilsFunc.I18n(isFeed ? row.nameId : row.desc), "build_click_tips_" + GetID(), moves ? Above : null);
    }

    public override void OnHold() => OnEdit();

    /// <summary>Picks it up, or says why not.</summary>
    public override void OnEdit()
    {
        if (m_data.isPartition)
        {
            GetMainBuildObj()?.OnEdit();
            return;
        }
        if (MapCameraController.instance.InputStatus is MapInputStatus.Creating or MapInputStatus.Bomb) return;
        if (IsLevelLimited()) TellLevelNeeded();
        else if (!m_data.can_edit) Tell(UtilsFunc.I18n("ui.unmovable"), "ui.unmovable");
        else if (IsPartitionComposing()) Tell(UtilsFunc.I18n("item.composite.move"), "building" + GetID(), GetHUDWorldPosition(false));
        else
        {
            MapCameraController.instance.EditorBuilding(m_data);
            RefreshTips(false);
        }
    }

    public override void OnEditEnd(bool cancel)
    {
        base.OnEditEnd(cancel);
        RefreshTips(true);
    }

    // ---- what each kind of building does in its own way, beyond what every object does. The order of these methods stays.

    /// <summary>Shows the tip about a change as long as the player can pay for it and nothing waits to be collected.</summary>
    /// <param name="editEnd">Whether the building was being edited until now.</param>
    public virtual void RefreshTips(bool editEnd, params object?[] objs)
    {
        if (!canChange || hud_building_change_tips.Piece is not { } tip
                || moduleTpl.GetMapBuildingChangeTpl(m_data.resource_id) is not { } change)
            return;
        tip.SetActive(!hasOutput && !moduleOtherUser.Viewing && moduleItem.GetItemCount(change.costItemId) >= change.costNum);
    }

    public virtual bool IsWorking() => false;

    public virtual bool CanSell => build_config.sale_price != 0 && moduleUser.GetLevel() >= Settings.SellBuildingMinLevel && !HasCrops;

    public virtual bool CanStore => IsAllPartitionFinish() && build_config.storable != 0 && !HasCrops;

    public virtual bool CanRotate => IsAllPartitionFinish() && build_config.rotatable != 0 && m_data.CanRotate();

    /// <summary>Called after each update of the bubbles, for scripts to override.</summary>
    public virtual void OnUpdateCurrentOutputHudsEnd() { }

    bool HasCrops => IsCanPlant() && CropsDataManager.Instance.GetCropsData(GetID()) is not null;
}
