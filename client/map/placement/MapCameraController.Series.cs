namespace Town;

// Confirmed buildings: they are paid, ordered from the server, and the next one of the same kind comes at once.
public partial class MapCameraController
{
    const int CHEAP_FENCE = 20104; // comes in turn as long as the bag has some

    /// <summary>What was placed last: the next one of a series goes on from it.</summary>
    BaseGameObjectData? next_obj_data;

    /// <summary>A free cell before it, where people look at it. Null when nothing has been placed on this map.</summary>
    public Vector2i? BesideLastBuilt => next_obj_data is { } last && _builtOn == MapManager.CurMapId ? ZOZire.moduleRift.GetNearestPos(last.logic_pos + new Vector2i(-1, last.GetSize().y), last, 1, inSight: true) : null;

    int _builtOn;

    /// <summary>It will stand there as soon as the server has said so.</summary>
    BaseGameObjectData? _ordered;

    internal bool IsOrdered(Vector2i cell) => _ordered is { } coming && cell - coming.logic_pos is { x: >= 0, y: >= 0 } at && at.x < coming.GetSize().x && at.y < coming.GetSize().y;

    public async Task RequestBuildBuilding()
    {
        if (CurEditingObj is not { } placed) return;
        if (placed.IsBomb()) LightFuse(placed);
        else if (IsPrizeCreate) await PlacePrize(placed);
        else Pay(placed, () => Build(placed));
    }

    async Task PlacePrize(BaseGameObject placed)
    {
        var data = next_obj_data = placed.m_data;
        Map.DeleteMapGameObject(data.id);
        if (await ZOZire.moduleGift.PlacingPrize(prize_id, Map.Pos2Index(data.logic_pos), data.style))
        {
            NoteStep(data);
            Map.UpdateAllRegisterObject();
            Map.UpdateAllUnitSortingOrder();
        }
        if (cur_editing_obj != placed) return; // the player has called it off, or holds something else
        CurEditingObj = null;
        InputStatus = MapInputStatus.Normal;
        GoOn(prize_id, isPrize: true);
    }

    void Build(BaseGameObject placed)
    {
        if (!placed.Exists()) return; // somebody called it off while the player thought about the gems
        var data = next_obj_data = _ordered = placed.m_data;
        Map.DeleteMapGameObject(data.id, now: true);
        Order().Forget();
        NoteStep(data);
        CurEditingObj = null;
        InputStatus = MapInputStatus.Normal;
        GoOn($"{data.resource_id}", isPrize: false);

        async Task Order()
        {
            await ZOZire.moduleMap.BuildCreate(Map.Pos2Index(data.logic_pos), $"{data.resource_id}", data.style);
            if (_ordered == data) _ordered = null;
            Map.UpdateAllRegisterObject();
            Map.UpdateAllUnitSortingOrder();
        }
    }

    /// <summary>What lies in the bag is free. Who can't pay keeps the building in his hand.</summary>
    static void Pay(BaseGameObject placed, Action build)
    {
        int id = placed.GetConfigID();
        if (BagDataManager.Instance.GetItemCountById(id) >= 1) build();
        else if (MapBuildingConfig.GetRow(id) is not { } row) { }
        else if (row.max_num.Length > 0 && MarketUIItem.GetLimitBuildingCountByResourceId(id) < 1) placed.Tell(UtilsFunc.I18n("tips.levellimited", row.unlock.FirstOrDefault()), "tips.levellimited");
        else if (row.price_type == 1) CostGemConfirmView.Show(row.price.FirstOrDefault(), build, CostGemConfirmView.Goods(id, 1));
        else if (row.price_type == 2) ZOZire.moduleUser.CostFinance(QMConfig.PRICE_TYPE_MONEY, csConsoleLayout.PriceOfNext(id), build);
    }

    // ---- in series

    readonly Admirers _admirers = new();

    /// <summary>The step from one to the next before the player began another row beside the first: that one goes the same way.</summary>
    Vector2i _rowBefore;

    int _styleBefore;

    /// <summary>Two that stand close together show where the player wants the next.</summary>
    void NoteStep(BaseGameObjectData placed)
    {
        _builtOn = MapManager.CurMapId;
        if (IsPretty(placed)) _admirers.Notice(placed).Forget();
        var series = ZOZire.moduleMap;
        var (step, size) = (placed.logic_pos - series.lastSetPos, placed.GetSize());
        if (series.lastSetPos == Vector2i.zero) _rowBefore = Vector2i.zero;
        else if (step != series.offsetPos && Math.Abs(step.x) <= size.x + 1 && Math.Abs(step.y) <= size.y + 1) (_rowBefore, series.offsetPos) = (series.offsetPos, step);
        if (placed.style != _styleBefore) (series.offsetPos, _rowBefore) = (Vector2i.zero, Vector2i.zero); // round the corner
        (series.lastSetPos, _styleBefore) = (placed.logic_pos, placed.style);
    }

    void GoOn(string create_id, bool isPrize)
    {
        if (GetCanNext() && !StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            ref var step = ref ZOZire.moduleMap.offsetPos;
            if (step == Vector2i.zero && next_obj_data!.GetSize() is var size && size.x != size.y) step = Lengthwise(size);
            if (_rowBefore != Vector2i.zero && !CheckTargetPosIsViliable(step.x, step.y) && CheckTargetPosIsViliable(_rowBefore.x, _rowBefore.y)) step = _rowBefore;
            bool isRow = step != Vector2i.zero; // it waits where something is in the way: quick ticks must not buy what stands elsewhere
            PreCreatBuilding(create_id, isRow ? next_obj_data!.logic_pos + step : GetNextPos(step), isPrize, next_obj_data!.style);
            if (CurEditingObj is not { } next) return;
            if (isRow || next.SetLogicPosition(next.GetLogicPosition())) BringIntoView(next, isChosen: true);
            else MoveToFreePlace(isChosen: true);
        }
        else
        {
            EndPlacing();
        }
    }

    /// <summary>Fences go on at one of their ends, never beside themselves.</summary>
    Vector2i Lengthwise(Vector2i size)
    {
        var along = size.x > size.y ? new Vector2i(size.x, 0) : new Vector2i(0, size.y);
        return CheckTargetPosIsViliable(along.x, along.y) || !CheckTargetPosIsViliable(-along.x, -along.y) ? along : along * -1;
    }

    public bool GetCanNext()
    {
        if (!isCreate || next_obj_data is not { } last) return false;
        if (IsPrizeCreate) return ZOZire.moduleGift.GetPrizeDataByGid(prize_id) is { num: > 0 };
        if (MapBuildingConfig.GetRow(last.resource_id) is not { create_in_turn: not 0 } row) return false;
        int owned = BagDataManager.Instance.GetItemCountById(last.resource_id);
        if (owned > 0 || last.resource_id == CHEAP_FENCE) return owned > 1;
        return row.max_num.Length == 0 || Map.GetBuildingCountByResourceId(last.resource_id) < MarketUIItem.GetLimitBuildingCountByResourceId(last.resource_id) - 1;
    }

    /// <summary>Where the next one of a series fits: the player's own last step first, then beside the last one, then around it.</summary>
    public Vector2i GetNextPos(Vector2i offsetPos)
    {
        if (next_obj_data is not { } last) return offsetPos;
        var size = last.GetSize();
        return last.logic_pos + Offsets().FirstOrDefault(offset => CheckTargetPosIsViliable(offset.x, offset.y), new(size.x, 0));

        IEnumerable<Vector2i> Offsets()
        {
            if (offsetPos != Vector2i.zero) yield return offsetPos;
            yield return new(size.x, 0);
            yield return new(0, size.y);
            yield return new(0, -size.y);
            yield return new(-size.x, 0);
            for (int y = -size.y; y <= size.y; y++)
            {
                yield return new(size.x, y);
                yield return new(-size.x, y);
            }
            for (int x = 1 - size.x; x < size.x; x++)
            {
                yield return new(x, size.y);
                yield return new(x, -size.y);
            }
        }
    }

    /// <summary>Whether another one fits so far from the last.</summary>
    public bool CheckTargetPosIsViliable(int x_offset, int y_offset)
    {
        if (next_obj_data is not { } last) return true;
        var (from, size) = (last.logic_pos + new Vector2i(x_offset, y_offset), last.GetSize());
        for (int x = from.x; x < from.x + size.x; x++)
            for (int y = from.y; y < from.y + size.y; y++)
                if (!Map.IsPosInGrid(x, y) || BlockManager.Instance.IsBlock(x, y, false, false, false) || Map.GetRegistObj(x, y) is not null) return false;
        return true;
    }
}
