namespace Town;

// From the order to clear something to the server's answer.
public partial class MapManager
{
    const float HALF_GONE = 0.5f;

    readonly Queue<BaseGameObjectData> _mine_wait_queue = [];
    readonly List<BaseGameObjectData> _cur_mine_ing_gameobject = [];
    readonly List<int> wait_server_gameobject_list = [];

    void EndMining()
    {
        _mine_wait_queue.Clear();
        wait_server_gameobject_list.Clear();
    }

    /// <summary>Whether the player can pay all that is left of an object's cost.</summary>
    /// <param name="value">What is owned, or how much of the cost that pays.</param>
    /// <param name="checkCost">What is paid: discounts count here.</param>
    public bool GetEnoughObjLeftCost(BaseGameObjectData data, out int value, out int checkCost)
    {
        var row = moduleTpl.GetMapResourceTpl(data.resource_id);
        if (row is { costType: QMConfig.MAPITEM_TYPE_ITEM })
        {
            value = checkCost = moduleItem.GetItemCount(row.costId);
            return value >= data.LeftCost;
        }
        bool isFinance = row is { costType: QMConfig.MAPITEM_TYPE_FINANCE };
        int owned = isFinance ? moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL) : moduleUser.GetStamina();
        checkCost = CalGuildMineRealCost(data);
        if (checkCost <= owned)
        {
            value = owned;
            return true;
        }
        float factor = moduleGuildMine.GetResRealCost(data);
        value = (int)MathF.Ceiling(owned / factor);
        checkCost = owned;
        if (!isFinance) return false;
        checkCost = Buffs.Pay(value, factor);
        while (owned >= 1 && checkCost > owned)
        {
            value -= (int)MathF.Ceiling(1 / factor);
            checkCost = Buffs.Pay(value, factor);
        }
        return false;
    }

    /// <summary>What it costs now to clear an object, discounts included.</summary>
    public int CalGuildMineRealCost(BaseGameObjectData data) => Buffs.Pay(data.LeftCost, moduleGuildMine.GetResRealCost(data));

    /// <summary>Sends the main character to clear something. Further orders wait until that is done.</summary>
    public void NoticeActorMine(BaseGameObjectData target_data)
    {
        GetEnoughObjLeftCost(target_data, out int value, out _);
        if (value <= 0)
        {
            NoticeActorCancelMine();
            OfferMore(moduleTpl.GetMapResourceTpl(target_data.resource_id));
            return;
        }
        SetOpacity(target_data, HALF_GONE);
        if (CurPlayerGameobject is not ActorGameObject actor) return;
        if (!actor.IsMining)
        {
            _cur_mine_ing_gameobject.Add(target_data);
            actor.Mine(target_data);
            UpdateCurrentMainActor(Vector2i.zero, null); // the next order goes to the next one
        }
        else if (!IsTargetMining(target_data)) _mine_wait_queue.Enqueue(target_data);
    }

    /// <summary>Ends all orders, as nothing is left to pay with. If that was stamina, the menu says so, and offers what is
    /// saved before anything that costs gems. While the player is busy elsewhere, it is hidden, and says so later.</summary>
    void StopUnpaid(BaseGameObjectData target)
    {
        NoticeActorCancelMine();
        SetOpacity(target, 1);
        var windows = GUIManager.Instance;
        var row = moduleTpl.GetMapResourceTpl(target.resource_id);
        if (row is { costType: QMConfig.MAPITEM_TYPE_ITEM or QMConfig.MAPITEM_TYPE_FINANCE })
        {
            if (!windows.IsWindowOpen) OfferMore(row);
        }
        else if (moduleView.GetLayout(windows.MainMenuType) is not { isShow: true }) windows.WhenFree(TellOfNoPep, rest: 0).Forget();
    }

    static void TellOfNoPep()
    {
        if (moduleUser.GetStamina() < 1) EventManager.Instance.PostEvent(EventConfig.PLAYER_NO_POWER);
    }

    static void OfferMore(TplMapResource? row)
    {
        if (row is { costType: QMConfig.MAPITEM_TYPE_ITEM }) moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING);
        else if (row is not { costType: QMConfig.MAPITEM_TYPE_FINANCE }) GemChargeView.Show(GemChargeView.GemCostType.power);
        else if (row.costId == QMConfig.PRICE_TYPE_SPIRITUAL) GuildMineEndView.Show(1);
    }

    static void SetOpacity(BaseGameObjectData data, float alpha)
    {
        foreach (var sprite in data.mBaseGameObject?.Node.All<SpriteRenderer>() ?? []) sprite.Color = sprite.Color with { A = alpha };
    }

    public void NoticeActorCancelMine()
    {
        foreach (var data in _cur_mine_ing_gameobject) SetOpacity(data, 1);
        foreach (var data in _mine_wait_queue)
        {
            SetOpacity(data, 1);
            if (data.mBaseGameObject is null) Log.Info("item in _mine_wait_queue is destroied");
        }
        _cur_mine_ing_gameobject.Clear();
        _mine_wait_queue.Clear();
        foreach (var somebody in Party.Select(id => GetActorObjectData(id)?.mBaseGameObject).Append(CurPlayerGameobject).Distinct())
            (somebody as ActorGameObject)?.CancelMineHandler();
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MINE_WALKING_SETTING, false);
    }

    public bool IsTargetMining(BaseGameObjectData targetdata) =>
        _cur_mine_ing_gameobject.Contains(targetdata) || _mine_wait_queue.Contains(targetdata)
        || wait_server_gameobject_list.Contains(targetdata.id) || _bombingResultList.Contains(targetdata.id);

    /// <summary>Tells the server that the work is done, what it cost and which fog has opened.</summary>
    /// <param name="map_id">Where the work began.</param>
    public async Task RequestMine(int map_id, int id)
    {
        if (moduleView.isReconnect || !moduleMap.hasEntered || isCreateObjs) return;
        if (GetGameObjectData(id) is not { LeftCost: > 0 } target)
        {
            _cur_mine_ing_gameobject.RemoveAll(data => data.id == id);
            TakeNextOrder();
            return;
        }
        var found = new TriggerParams();
        int cost = target.LeftCost;
        string? fog = null;
        bool isEnough = GetEnoughObjLeftCost(target, out int value, out int checkCost);
        if (value <= 0)
        {
            StopUnpaid(target);
            return;
        }
        if (!isEnough)
        {
            cost = value;
            found.triggered_step = "costLack";
        }
        else if (moduleTpl.GetMapResourceTpl(target.resource_id) is { unlockFog: >= 1 })
        {
            found.triggered_step = "checkedUnlock";
            FogManager.Instance.CheckUnlockFog(target, found);
            if (found.fog_changed) fog = Convert.ToBase64String(FogManager.Instance.GetFogData()!);
        }
        else found.triggered_step = "checkRes";

        UIItemAnimationManager.Instance.cache_world_position = new(Logic2WorldPos(target.logic_pos), 0);
        bool isHere = map_id > 0 && map_id == CurMapId;
        if (isHere) wait_server_gameobject_list.Add(id);
        _cur_mine_ing_gameobject.Remove(target);
        // From here on its stamina counts as spent, so nobody sets out for what can't be paid any more.
        var answer = isHere ? moduleMap.MapMine(map_id, id, cost, found, checkCost, fog) : null;
        TakeNextOrder();
        if (answer is null) return;
        if (await answer) AfterMining(target, found);
        else
        {
            FogManager.Instance.Close(found);
            ResWaitListClear(id);
            SetOpacity(target, 1);
        }
        moduleMap.DispatchEvent(ModuleMap.EVENT_REFRESH_HUD_COST);
    }

    /// <summary>Takes the next order that waits, passing over things that have gone meanwhile.</summary>
    void TakeNextOrder()
    {
        while (_mine_wait_queue.TryDequeue(out var next))
            if (GetGameObjectData(next.id) == next)
            {
                GetEnoughObjLeftCost(next, out int value, out _);
                if (value > 0) NoticeActorMine(next);
                else StopUnpaid(next);
                return;
            }
    }

    static void AfterMining(BaseGameObjectData target, TriggerParams found)
    {
        moduleUser.CountCleared();
        SoundManager.Instance.PlayEffect("mine_item_out");
        FogManager.Instance.UpdateFogEdgeEffect();
        EndMineStory(target.resource_id);
        TellFound(found);
    }

    static void EndMineStory(int resource_id)
    {
        var story = StoryDataManager.Instance;
        if (story.mine_trigger_id != resource_id) return;
        story.current_button_name = "";
        Satisfy(() => story.mine_trigger_id = -1);
    }

    /// <summary>Begins the stories that have come to light.</summary>
    internal static void TellFound(TriggerParams found)
    {
        if (found.triggered_story_id > 0)
        {
            StoryDataManager.Instance.InitStory(found.triggered_story_id);
            StoryDataManager.Instance.CheckOpenFogTriggered(found.triggered_story_id);
        }
        if (found.triggered_rift_event_list.Count > 0) moduleRift.TriggerStory(found.triggered_rift_event_list);
    }
}
