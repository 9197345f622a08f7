namespace Town;

// Putting new things on the map, moving and turning those that stand there.
public partial class MapCameraController
{
    const float BAR_DELAY = 0.3f;

    bool is_prize_create;
    string prize_id = "";
    BaseGameObject? last_editing_obj;
    Vector3 objSize;

    /// <summary>Whether the current placement began with a new object.</summary>
    bool isCreate;

    public bool IsPrizeCreate { get => is_prize_create; set => is_prize_create = value; }

    [ForScripts] public string PrizeID => prize_id;

    static MapManager Map => MapManager.Instance;

    public void PreCreatBuilding(int create_id, Vector3 screen_pos) =>
        PreCreatBuilding($"{create_id}", MapManager.GetLogicPosByScreenPos(screen_pos), isPrize: false);

    public void PreCreatePrizeBuilding(string create_id, Vector3 screen_pos) =>
        PreCreatBuilding(create_id, MapManager.GetLogicPosByScreenPos(screen_pos), isPrize: true);

    /// <summary>Shows a new building, a bomb or a prize on a cell. Nothing is paid before the player confirms.</summary>
    /// <param name="create_id">The building, or the prize.</param>
    public void PreCreatBuilding(string create_id, Vector2i logic_pos, bool isPrize)
    {
        AnimalDataManager.Instance.SetAIStop(true);
        IsPrizeCreate = isPrize;
        InputStatus = MapInputStatus.Creating;
        var data = new BaseGameObjectData
        {
            id = Map.GetUniqueID(), type = OBJECT_TYPE.BUILD, resource_id = create_id.ToInt(), status = 1, isOffered = true
        };
        if (isPrize)
        {
            prize_id = create_id;
            var prize = moduleGift.GetPrizeDataByGid(create_id);
            data.type = (OBJECT_TYPE)(prize?.type ?? 0);
            data.resource_id = prize?.tplId.ToInt() ?? 0;
            data.status = Construction.FINISHED;
        }
        if (MapBuildingConfig.GetRow(data.resource_id) is { type: (int)BuildType.Bomb or (int)BuildType.MiniBomb }
            || data.resource_id == GuildMineBomb)
        {
            InputStatus = MapInputStatus.Bomb;
            data.status = Construction.FINISHED;
        }
        Map.CreateMapGameObject(data, null);
        if (data.mBaseGameObject is not { } created)
        {
            Map.RemoveGameObject(data.id);
            EndPlacing();
            return;
        }
        created.SetModelName(data.GetResName(), force_load: true);
        isCreate = true;
        _wasInside = false;
        CurEditingObj = created;
        created.PreviewLogicPos(logic_pos);
        csConsoleLayout.Instance?.SetData(created, is_create: true, IsPrizeCreate);
    }

    /// <summary>Picks something up that stands on the map.</summary>
    public void EditorBuilding(BaseGameObjectData build_data)
    {
        if (Map.isBombing || !moduleMap.CheckPackUpOrSellBuild($"{build_data.id}") || InputStatus == MapInputStatus.MovingPlant) return;
        GUIManager.Instance.Hide(LayoutType.CropsInfoView, LayoutType.CropsHarvestView, LayoutType.CropsPlantView);
        AnimalDataManager.Instance.SetAIStop(true);
        isCreate = false;
        SoundManager.Instance.PlayEffect("pick_up");
        InputStatus = MapInputStatus.Editing;
        CurEditingObj = build_data.mBaseGameObject;
        var edited = CurEditingObj;
        if (last_editing_obj.OrNull() is { } last && last.GetID() != edited?.GetID()) last.OnEditEnd(false);
        last_editing_obj = edited;
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            if (edited is null || CurEditingObj != edited || InputStatus != MapInputStatus.Editing) return;
            csConsoleLayout.Instance?.SetData(edited, is_create: false, is_prize: false);
            if (!IsDragging) BringIntoView(edited, isChosen: true); // the bar may have opened over it
            GUIManager.Instance.HUDController?.HideWorkerInfo();
        }, BAR_DELAY);
    }

    /// <summary>Confirms the place that the player has chosen.</summary>
    public void CreateOrMoveBuilding()
    {
        if (CurEditingObj is not { } edited) return;
        if (!IsOnScreen(edited)) BringIntoView(edited); // the player has looked elsewhere meanwhile
        edited.OnEditEnd(false);
        moduleView.PlayParticleEffect(BaseGameObject.DUST, Map.MapRoot, edited.GetCenterWorldPos().xy(), DrawingOrder.EFFECTS);
        if (InputStatus != MapInputStatus.Bomb) SoundManager.Instance.PlayEffect("place");
        if (InputStatus is MapInputStatus.Creating or MapInputStatus.Bomb)
        {
            RequestBuildBuilding().Forget();
            return;
        }
        if (InputStatus != MapInputStatus.Editing) return;
        if (moduleBuildingAppearance.isPreview) moduleBuildingAppearance.UseBuildingAppearance($"{edited.GetConfigID()}").Forget();
        CurEditingObj = null; // commits the move
        EndPlacing();
    }

    /// <summary>Calls off placing or moving. Everything is as it was before.</summary>
    public void CancelBuilding(Action? callback = null)
    {
        var edited = CurEditingObj;
        edited?.OnEditEnd(true);
        if (edited is not null && moduleBuildingAppearance.isPreview)
        {
            callback?.Invoke();
            moduleBuildingAppearance.CancelPreview($"{edited.GetConfigID()}");
        }
        AnimalDataManager.Instance.SetAIStop(false);
        if (edited is not null && InputStatus is MapInputStatus.Creating or MapInputStatus.Bomb)
        {
            CurEditingObj = null;
            Map.DeleteMapGameObject(edited!.GetID(), now: true);
        }
        else if (edited is not null && InputStatus == MapInputStatus.Editing)
        {
            ReturnToServerPlace(edited);
            CurEditingObj = null; // nothing has changed, so nothing is sent
            Map.UpdateAllUnitSortingOrder();
        }
        InputStatus = MapInputStatus.Normal;
    }

    /// <summary>Moves what is in hand to where the player has tapped: its middle goes there.</summary>
    public void PutAt(Vector2i cell)
    {
        if (CurEditingObj is not { } held) return;
        var size = held.GetSize();
        held.PreviewLogicPos(cell - new Vector2i(size.x / 2, size.y / 2));
    }

    void EndPlacing()
    {
        InputStatus = MapInputStatus.Normal;
        csConsoleLayout.Instance?.HideConsole();
        AnimalDataManager.Instance.SetAIStop(false);
    }

    static void ReturnToServerPlace(BaseGameObject moved)
    {
        moved.SetLogicPosition(moved.ServerLogicPos);
        moved.SetStyle(moved.ServerLogicStyle);
    }

    public void ChangeBuildingStyle()
    {
        if (CurEditingObj is { } edited && moduleTpl.GetMapBuildingTpl(edited.GetConfigID()) is { styleCount: > 0 and var count })
        {
            bool fits = edited.SetStyle((edited.GetStyle() + 1) % count);
            csConsoleLayout.Instance?.SetOkEnable(fits);
        }
    }

    /// <summary>Tells the server where the edited object stands now.
    /// If it may not stand there it goes back, even if only the server says so.</summary>
    public async Task RequestMoveBuilding()
    {
        if (CurEditingObj is not { } moved) return;
        var cell = moved.GetLogicPosition();
        int style = moved.GetStyle();
        bool fits = moved.SetLogicPosition(cell);
        if ((cell == moved.ServerLogicPos && style == moved.ServerLogicStyle) || Map.GetGameObjectData(moved.GetID()) is null) return;
        if (!fits)
        {
            ReturnToServerPlace(moved);
            return;
        }
        bool isMoved = await moduleMap.BuildMove(Map.Pos2Index(cell), moved.GetID(), style);
        if (!moved.Exists()) return;
        if (!isMoved && CurEditingObj != moved) ReturnToServerPlace(moved);
        (moved as BuildIceFloesEnterGameObject)?.StartCheckPass();
        Map.UpdateAllRegisterObject();
        Map.UpdateAllUnitSortingOrder();
    }

    // ---- while it is dragged

    /// <summary>How many pixels the footprint takes.</summary>
    public Vector3 GetObjSize()
    {
        // As it is authored, not as it is turned.
        if (CurEditingObj is { m_data: { type: OBJECT_TYPE.RESOURCE or OBJECT_TYPE.CHEST or OBJECT_TYPE.BUILD } data })
            objSize = new(MapManager.Logic2WorldSize(SizeOf(data).x, SizeOf(data).y) / MoveSpeed, 0);
        return objSize;
    }

    static Vector2i SizeOf(BaseGameObjectData data) => data.style == 1 ? data.GetSize().perp : data.GetSize();

    /// <summary>Moves the map along while something is held at the edge of the screen.</summary>
    public void MoveCameraXYByCurEditingObj(Vector3 touch_position)
    {
        float width = MathF.Abs(objSize.X), height = MathF.Abs(objSize.Y) / 2;
        int x = (touch_position.X >= Screen.Width - width - 1 ? 1 : 0) - (touch_position.X <= 0 ? 1 : 0);
        int y = (touch_position.Y >= Screen.Height - height - 1 ? 1 : 0) - (touch_position.Y <= height ? 1 : 0);
        float way = 60 * Clock.Delta; // one world unit for each sixtieth of a second
        if (x == 0 && y == 0) _wasInside = true;
        else if (_wasInside) MoveCameraXY(x * way, y * way);
    }

    /// <summary>Whether it has been away from the edges since it was taken:
    /// a player who picks it up at an edge doesn't want to move the map.</summary>
    bool _wasInside;

    /// <summary>Says what is in the way below the building, when the tick is dark.</summary>
    public void SayWhyNotHere()
    {
        if (CurEditingObj is not { } held) return;
        var size = held.GetSize();
        Vector2i[] cells = [.. from x in Enumerable.Range(0, size.x)
            from y in Enumerable.Range(0, size.y)
            select held.GetLogicPosition() + new Vector2i(x, y)];
        BlockType[] below = [.. cells.Select(Map.GetBlockType)];
        var inTheWay = cells.Select(Map.GetGameObjectByPos).OfType<BaseGameObjectData>()
            .Where(thing => thing != held.m_data && thing.DisplayName != "")
            .MinBy(static thing => thing.type == OBJECT_TYPE.ACTOR); // people go away by themselves
        string reason = below.Contains(BlockType.Fog) ? "fog"
            : held.IsBomb() ? "ground" // nothing else is in its way
            : inTheWay is { type: not OBJECT_TYPE.ACTOR } ? HowItStands(inTheWay)
            : below.Contains(BlockType.SoftBlock) ? "street" // also when those who walk there have gone
            : inTheWay is not null ? "taken"
            : "ground";
        BringIntoView(held, isChosen: true);
        string text = UtilsFunc.I18n($"ui.place.{reason}", inTheWay?.DisplayName ?? "");
        held.Tell(text, text, held.GetHUDWorldPosition(false)); // the next place may have another reason
    }

    static string HowItStands(BaseGameObjectData thing) =>
        thing.type != OBJECT_TYPE.RESOURCE ? "taken" : thing.cd_time > Now ? "regrows" : "clear";
}
