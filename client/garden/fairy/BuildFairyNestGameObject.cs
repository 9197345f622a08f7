namespace Town;

/// <summary>The home of the fairies. They come one by one with the garden's levels. It breathes while any of them sleeps in it.</summary>
[ForBuildings(BuildType.FairyNest)]
public class BuildFairyNestGameObject : BuildGameObject
{
    readonly PooledHud hud_fairy_nest = new("hud_fairy_nest");

    List<FairyBuildGameObject> fairies = [];

    /// <summary>Whether the model of a new fairy is still loading.</summary>
    bool _isMaking;
    int unlockLevel;

    static int Expected => moduleOtherUser.Viewing ? moduleOtherUser.GetFairyCount() : moduleGarden.GetFairyCount();

    bool IsOpen => moduleGarden.GetGardenMaxLevel() >= unlockLevel;

    /// <summary>Where they fly in and out.</summary>
    Vector2i Door =>
        MapManager.World2LogicPos(current_child_obj.OrNull()?.GetBelow<ObjSpawnNode>(inactiveToo: true)?.Node.Position
            ?? GetCenterWorldPos());

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        unlockLevel = Settings.FairyUnlockPrestigeLevel ?? 0;
        hud_fairy_nest.Show(this, static piece => piece.Get<HudFairyNest>()?.RefreshBar());
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, (_, news) =>
        {
            if (news.Length == 0) RefreshFairyData(); // a fairy that has only set out keeps its record
        });
    }

    public override void UpdatePerSecond() =>
        SetAIState((moduleOtherUser.Viewing ? moduleOtherUser.GetFairyRestCount() : moduleGarden.GetFairyRestCount()) > 0
            ? BuildingAIState.Work
            : BuildingAIState.Idle);

    public override void Clear()
    {
        base.Clear();
        fairies = [];
    }

    public override void OnClick()
    {
        if (moduleOtherUser.Viewing) base.OnClick();
        else if (!IsOpen) Tell(UtilsFunc.I18n("ui.garden.tips.unlockbylevel", unlockLevel), "default", GetHUDWorldPosition(false));
        else if (hud_fairy_nest.Piece?.Get<HudFairyNest>() is { } panel)
        {
            panel.ShowTips();
            MapCameraController.instance.MakeRoomFor(this, HudCField.ROOM);
        }
    }

    protected override void LateUpdate()
    {
        if (!_isMaking && fairies.Count < Expected && IsOpen && current_child_obj.Exists()) UpdateFairyModels();
    }

    void UpdateFairyModels()
    {
        var map = MapManager.Instance;
        fairies = map.FindFairyData();
        if (fairies.Count >= Expected)
        {
            RefreshFairyData();
            return;
        }
        var door = Door;
        var data = new BaseGameObjectData
        {
            id = map.GetUniqueID(), type = OBJECT_TYPE.BUILD, resource_id = Settings.FairyBuildingId.ToInt(),
            logic_pos = door
        };
        _isMaking = true;
        map.CreateMapGameObject(data, null);
        if (data.mBaseGameObject is not { } fairy)
        {
            map.RemoveGameObject(data.id);
            return; // the tables know no fairy: one try is enough
        }
        fairy.SetModelName(data.GetResName(), _ => _isMaking = false, force_load: true);
        fairy.SetLogicPosition(door);
        fairies = map.FindFairyData();
        RefreshFairyData();
    }

    /// <summary>Gives every fairy its record. Tired ones go to bed, those that have slept enough come out.</summary>
    public void RefreshFairyData()
    {
        if (fairies.Count != Expected) return;
        var door = Door;
        for (int i = 0; i < fairies.Count; i++)
        {
            var fairy = fairies[i];
            if (!fairy.Exists()
                    || (moduleOtherUser.Viewing
                        ? moduleOtherUser.GetFairyDataByIndex(i + 1)
                        : moduleGarden.GetFairyDataByIndex(i + 1)) is not { } record)
                continue;
            fairy.SetFairyData(record, door);
            if (record.leftCost == 0)
            {
                if (!fairy.IsAsleep) fairy.GoHome();
            }
            else if (fairy.IsAsleep)
            {
                fairy.ResetAllSettings();
                fairy.BackToField();
            }
        }
    }
}
