namespace Town;

// Which model shows the object now.
public partial class BaseGameObjectData
{
    const string CARD_BACK = "m_b_pfb2101005";

    /// <summary>What people call it; empty for people themselves.</summary>
    public string DisplayName => UtilsFunc.I18n(type switch
    {
        OBJECT_TYPE.RESOURCE => ZOZire.moduleTpl.GetMapResourceTpl(resource_id)?.nameId,
        OBJECT_TYPE.BUILD => ZOZire.moduleTpl.GetMapBuildingTpl(resource_id)?.nameId,
        OBJECT_TYPE.CHEST => ZOZire.moduleTpl.GetMapChestTpl(resource_id)?.nameId,
        _ => null
    } ?? "");

    public string GetResName() => type switch
    {
        OBJECT_TYPE.RESOURCE => ResourceResName(),
        OBJECT_TYPE.BUILD => BuildingResName(),
        OBJECT_TYPE.CHEST => Appearance?.resName ?? "",
        OBJECT_TYPE.ACTOR => ZOZire.moduleDressUp.GetResNameByNPCId($"{resource_id}"),
        _ => ""
    };

    string ResourceResName()
    {
        if (ZOZire.moduleTpl.GetMapResourceTpl(resource_id) is not { } row) return "";
        string name = is_simple && row.simpleResName != "" ? row.simpleResName : row.resName;
        if (style != 0) name += $"_style{style}";
        return ZOZire.moduleNet.sysTime < cd_time ? name + "_1" : name;
    }

    string BuildingResName()
    {
        if (MapBuildingConfig.GetRow(resource_id) is not { } row) return "";
        var kind = (BuildType)row.type;
        if (kind == BuildType.PlantCultivation && status != 0 && ZOZire.moduleTpl.GetMapBuildingAppearanceListById($"{resource_id}") is [var first, ..]) return $"{first.resName}_{status}";
        if (is_simple && kind != BuildType.AirshipBomb)
        {
            if (style == 0 && row.simple_res_name != "") return row.simple_res_name;
            if (row.simple_mirror_res_name != "") return row.simple_mirror_res_name;
        }

        string name = LookOfTheMoment(kind) is { Length: > 0 } look ? look : row.res_name;
        if (status > 0 && (row.stage_cost_1.Length > 0 || kind == BuildType.Picture && Param is { para1: not "" })) name += $"_{status}";
        if (status == 0) name += Grown(kind);
        if (style != 0 && kind is not (BuildType.Poultry or BuildType.Livestock or BuildType.Fairy or BuildType.LaserGear)) name += $"_style{style}";
        return name + State(kind);
    }

    TplMapBuildingParam? Param => ZOZire.moduleTpl.GetMapBuildingParamTpl(resource_id);

    /// <summary>Some kinds look different from time to time; empty when there is nothing special.</summary>
    string LookOfTheMoment(BuildType kind) => kind switch
    {
        BuildType.StaminaPot => ZOZire.moduleStaminaPot.GetStaminaPotResName(),
        BuildType.LotteryTurntable => ZOZire.moduleLotteryTurntable.GetResName(),
        BuildType.CardBack => ZOZire.moduleMap.GetTurnOverCardByItemId($"{id}") switch
        {
            null or { status: 2 } => CARD_BACK,
            { status: 1 } card => card.resName,
            _ => ""
        },
        _ => ""
    };

    /// <summary>How far a finished building has come since.</summary>
    string Grown(BuildType kind)
    {
        return kind switch
        {
            BuildType.UnionBuild => Numbered("_stage", ZOZire.moduleUnionBuild.GetUnionBuildStage($"{resource_id}")),
            BuildType.GuildLevelShow => Numbered("_level", ZOZire.moduleOtherUser.Viewing ? ZOZire.moduleOtherUser.account?.guildLevel ?? 0 : ZOZire.moduleGuild.GetGuildLevel()),
            BuildType.GMineAltar => Numbered("_stage", ZOZire.moduleGuildMine.GetGuildMineAltarStage($"{resource_id}")),
            BuildType.Lumber => Numbered("_", LumberStage()),
            _ => ""
        };

        static string Numbered(string word, int number) => number > 0 ? word + number : "";
    }

    /// <summary>The last of the falling thresholds that it has not passed.</summary>
    int LumberStage()
    {
        string[] segments = Param?.GetParam("lumberHPSegments")?.Split('|') ?? [];
        return 1 + Array.FindLastIndex(segments, segment => segment.ToInt() is not 0 and var hitPoints && hitPoints >= LeftCost);
    }

    string State(BuildType kind) => mBaseGameObject switch
    {
        BuildPlantCultivationGameObject { field_data.hasBramble: 1 } when kind == BuildType.PlantCultivation => "_bramble",
        BuildGuildMinePensieveGameObject when status < 0 => "_unused",
        BuildBaseIceFloesGameObject floe when floe.IsIceFloesPass() => "_pass",
        _ => AnimalDataManager.Instance.GetAnimalData(id) is {} animal && animal.IsGoldChest() ? "_gold" : ""
    };

    public bool IsSimpleShow() => is_simple;

    /// <summary>Changes between its full and its plain model.</summary>
    public void SetSimpleShow(bool simple)
    {
        if (simple == is_simple || mBaseGameObject is not { } live) return;
        is_simple = simple;
        bool isBuilding = type == OBJECT_TYPE.BUILD && !live.IsBomb();
        if (isBuilding && simple) KeepAnimations(live, true);
        var fog = GetFogGridType();
        if (fog != FogGridType.Full) live.SetModelName(GetResName(), Arrived);

        void Arrived(BaseGameObject? shown)
        {
            if (shown is null) return;
            if (isBuilding && !simple) KeepAnimations(shown, false);
            shown.SetHideModel(shown.IsHideModel());
            shown.SetRenderStyle(fog == FogGridType.Half && resource_id != BagDataManager.BOMB_BUILD_ID ? OBJ_RENDER_STYLE.TRANSPARENT : OBJ_RENDER_STYLE.NORMAL);
        }

        // What works goes on working where it stopped, once it is seen again.
        static void KeepAnimations(BaseGameObject live, bool keeps)
        {
            foreach (var animator in live.current_child_obj.OrNull()?.All<Animator>(inactiveToo: true) ?? []) animator.KeepState = keeps;
        }
    }
}
