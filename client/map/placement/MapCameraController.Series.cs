namespace Town;

// Confirmed buildings: they are paid, ordered from the server, and the next one of the same kind comes at once.
public partial class MapCameraController
{
    /// <summary>What was placed last: the next one of a series goes on from it.</summary>
    BaseGameObjectData? next_obj_data;

    /// <summary>Buildings that will stand there as soon as the server has said so.</summary>
    readonly List<BaseGameObjectData> _ordered = [];

    internal bool IsOrdered(Vector2i cell) =>
        _ordered.Exists(coming => cell - coming.logic_pos is { x: >= 0, y: >= 0 } at && at.x < coming.GetSize().x
            && at.y < coming.GetSize().y);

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
        if (await moduleGift.PlacingPrize(prize_id, Map.Pos2Index(data.logic_pos), data.style))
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
        if (!placed.Exists()) return; // it was called off while the player thought about the gems
        var data = next_obj_data = placed.m_data;
        _ordered.Add(data);
        Map.DeleteMapGameObject(data.id, now: true);
        Order().Forget();
        NoteStep(data);
        CurEditingObj = null;
        InputStatus = MapInputStatus.Normal;
        GoOn($"{data.resource_id}", isPrize: false);

        async Task Order()
        {
            await moduleMap.BuildCreate(Map.Pos2Index(data.logic_pos), $"{data.resource_id}", style: 0);
            _ordered.Remove(data);
            Map.UpdateAllRegisterObject();
            Map.UpdateAllUnitSortingOrder();
        }
    }

    /// <summary>Pays for a building and builds it. One from the bag is free. A player who can't pay keeps it in hand.</summary>
    static void Pay(BaseGameObject placed, Action build)
    {
        int id = placed.GetConfigID();
        if (BagDataManager.Instance.GetItemCountById(id) > csConsoleLayout.Ordered(id))
        {
            build();
            return;
        }
        if (MapBuildingConfig.GetRow(id) is not { } row) return;
        if (row.max_num.Length > 0 && MarketUIItem.GetLimitBuildingCountByResourceId(id) < 1)
            placed.Tell(UtilsFunc.I18n("tips.levellimited", row.unlock.FirstOrDefault()), "tips.levellimited");
        else if (row.price_type == 1) CostGemConfirmView.Show(row.price.FirstOrDefault(), build);
        else if (row.price_type == 2)
        {
            int price = csConsoleLayout.PriceOfNext(id);
            moduleUser.CostFinance(QMConfig.PRICE_TYPE_MONEY, price, () =>
            {
                UIItemAnimationManager.Instance.PlayGoldCostAnim(price, MiddleOnCanvas(placed));
                build();
            });
        }
    }

    // ---- in series

    /// <summary>Notes the way from the last one, if this one stands close to it: the next ones go the same way.</summary>
    static void NoteStep(BaseGameObjectData placed)
    {
        var size = placed.GetSize();
        var step = placed.logic_pos - moduleMap.lastSetPos;
        if (moduleMap.lastSetPos != Vector2i.zero && Math.Abs(step.x) <= size.x + 1 && Math.Abs(step.y) <= size.y + 1)
            moduleMap.offsetPos = step;
        moduleMap.lastSetPos = placed.logic_pos;
    }

    void GoOn(string create_id, bool isPrize)
    {
        if (!GetCanNext() || StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            EndPlacing();
            return;
        }
        PreCreatBuilding(create_id, GetNextPos(moduleMap.offsetPos), isPrize);
        if (CurEditingObj is { } next) BringIntoView(next, isChosen: true);
    }

    public bool GetCanNext()
    {
        if (!isCreate || next_obj_data is not { } last) return false;
        if (IsPrizeCreate) return moduleGift.GetPrizeDataByGid(prize_id) is { num: > 0 };
        if (MapBuildingConfig.GetRow(last.resource_id) is not { create_in_turn: not 0 } row) return false;
        int owned = BagDataManager.Instance.GetItemCountById(last.resource_id);
        // Bombs come in turn as long as the bag has some.
        if (owned > 0 || last.resource_id == BagDataManager.BOMB_BUILD_ID)
            return owned > Math.Max(csConsoleLayout.Ordered(last.resource_id), 1);
        return row.max_num.Length == 0
            || Map.GetBuildingCountByResourceId(last.resource_id) < MarketUIItem.GetLimitBuildingCountByResourceId(last.resource_id) - 1;
    }

    /// <summary>Where the next one of a series fits: the player's own last step first, then around the last one.
    /// If it fits nowhere, it is offered beside that all the same.</summary>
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

    /// <summary>Whether another one fits at this distance from the last.</summary>
    public bool CheckTargetPosIsViliable(int x_offset, int y_offset) =>
        next_obj_data is not { } last || Map.IsFree(last.logic_pos + new Vector2i(x_offset, y_offset), last.GetSize(), forBuilding: true);
}
