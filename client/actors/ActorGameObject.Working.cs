using System.Collections;

namespace Town;

// Clearing things: the character walks up to them and strikes one to three times. The last stroke sends the request to the server.
public partial class ActorGameObject
{
    const int SMALL_WORK = 25, LARGE_WORK = 50; // one stroke up to the first cost, two up to the second, else three
    const int EFFECTS = 20020;

    bool is_mine_ing;

    public bool IsMining => is_mine_ing;

    public void Mine(BaseGameObjectData obj_target)
    {
        StopEverything();
        if (moduleMap.IsGuildMineMap() && moduleGuildMine.GetTplGuildMine() is { quickMine: 1 })
        {
            if (obj_target.LeftCost < 1) return;
            Map.RequestMine(MapManager.CurMapId, obj_target.id).Forget();
            Map.NoticeActorCancelMine();
            Map.SelectResObject(null, show_nearby: true);
            Log.Info($"<color=magenta>已快速挖掘资源: </color>{obj_target.id}");
        }
        else this.SafeStartCoroutine(MineCoroutine(obj_target));
    }

    public IEnumerator MineCoroutine(BaseGameObjectData obj_target)
    {
        int map = MapManager.CurMapId;
        is_mine_ing = true;
        var stand = StandCell(obj_target);
        ShowWalking(true);
        StartRoutine(SetFollowActorsMove(stand));
        yield return MoveQuickCoroutine(f_logic_pos, stand.vector2, WORK_SPEED);
        ShowWalking(false);
        // If something else has cleared it meanwhile, Done only starts the next order.
        if (Map.GetGameObjectData(obj_target.id) == obj_target)
        {
            int strokes = obj_target.LeftCost switch { <= SMALL_WORK => 1, <= LARGE_WORK => 2, _ => 3 };
            yield return Strike(obj_target, stand, moduleTpl.GetMapResourceTpl(obj_target.resource_id)?.mineType ?? 0, strokes, Done);
        }
        else
        {
            is_mine_ing = false;
            Done();
        }

        void Done() => Map.RequestMine(map, obj_target.id).Forget();
    }

    public void CancelMineHandler()
    {
        if (is_mine_ing) ShowWalking(false);
        is_mine_ing = is_moving = false;
        StopEverything();
        RecordCurActorPos();
        SetActorAnim(ActorAnimEnum.None);
    }

    static void ShowWalking(bool walks) => EventManager.Instance.PostEvent(EventConfig.PLAYER_MINE_WALKING_SETTING, walks);

    // ---- felling a tree as a game

    /// <summary>Takes the character to a tree without a walk, even a short one. Returns the cell beside it.</summary>
    public Vector2i MoveForLumber(BaseGameObjectData obj_target)
    {
        Map.NoticeActorCancelMine();
        var stand = StandCell(obj_target);
        ShowWalking(true);
        if (stand.vector2 != f_logic_pos)
        {
            this.SafeStartCoroutine(SetFollowActorsMove(stand));
            this.SafeStartCoroutine(MoveQuickCoroutine(f_logic_pos, stand.vector2, WORK_SPEED, force_flash: true));
        }
        ShowWalking(false);
        return stand;
    }

    public void Lumber(BaseGameObjectData obj_target, int mine_type, Action? callback)
    {
        Map.NoticeActorCancelMine();
        this.SafeStartCoroutine(LumberCo(obj_target, mine_type, callback));
    }

    public IEnumerator LumberCo(BaseGameObjectData obj_target, int mine_type, Action? callback)
    {
        is_mine_ing = true;
        yield return Strike(obj_target, GetLogicPosition(), mine_type, strokes: 1, callback);
    }

    // ---- the strokes

    IEnumerator Strike(BaseGameObjectData target, Vector2i stand, int mineType, int strokes, Action? done)
    {
        var (pose, sound) = mineType switch
        {
            QMConfig.MINE_TYPE_CUT => (ActorAnimMineTypeEnum.Trees, "mine2"),
            QMConfig.MINE_TYPE_DIG => (ActorAnimMineTypeEnum.Ore, "mine3"),
            QMConfig.MINE_TYPE_COMMON when has_mine4_anim => (ActorAnimMineTypeEnum.Start, "mine4"),
            QMConfig.MINE_TYPE_DRINK when has_mine5_anim => (ActorAnimMineTypeEnum.Drink, ""),
            _ => (ActorAnimMineTypeEnum.Grass, "mine1")
        };
        bool isStaged = pose == ActorAnimMineTypeEnum.Start;
        float stroke = isStaged ? ClipTime("mine4_loop", 0.6f) : ClipTime($"mine{mineType}", 0.9f);
        SetActorMineType(pose);
        mAnimator?.SetFloat("f_x_axis", MapManager.Logic2WorldPos(stand - target.logic_pos).X > 0 ? -1 : 1);
        SetFrontBack(true);
        SetActorAnim(ActorAnimEnum.Mine);
        if (isStaged)
        {
            yield return Wait.Seconds(ClipTime("mine4_start", 0.8f));
            SetActorMineType(ActorAnimMineTypeEnum.Loop);
            PlayAction("mine");
        }
        for (; strokes > 0; strokes--)
        {
            yield return Wait.Seconds(stroke);
            Hit(target, mineType, sound);
        }
        SetActorAnim(ActorAnimEnum.None);
        is_moving = is_mine_ing = false;
        Map.UpdateAllUnitSortingOrder();
        done?.Invoke();
        if (!isStaged || is_mine_ing) yield break; // the next work has begun, so there is no time to put the tools away
        SetActorMineType(ActorAnimMineTypeEnum.End);
        PlayAction("mine");
        yield return Wait.Seconds(ClipTime("mine4_end", 0.6f));
    }

    void Hit(BaseGameObjectData target, int mineType, string sound)
    {
        if (sound == "") return;
        SoundManager.Instance.PlayEffect(sound, -1, null);
        if (Map.MapRoot is not { } root || target.mBaseGameObject is not { } live) return;
        var place = live.GetCenterWorldPos().xy();
        moduleView.PlayParticleEffect($"{mineType + EFFECTS}", root, place, DrawingOrder.EFFECTS);
        if (moduleDressUp.GetMineEffectIdByNPCId($"{GetConfigID()}") is { Length: > 0 } own)
            moduleView.PlayParticleEffect(own, root, place, DrawingOrder.EFFECTS + 1);
    }

    /// <summary>Returns how many seconds a clip of the model takes, or a default if it has no such clip.</summary>
    float ClipTime(string part, float otherwise) =>
        mAnimator?.AllClips.LastOrDefault(clip => clip.Name.Contains(part))?.Length ?? otherwise;

    // ---- where to stand for work: on the side from which the character comes

    Vector2i StandCell(BaseGameObjectData target)
    {
        var cell = _GetStandPos(target);
        return new(Math.Clamp(cell.x, 0, Map.GetMapWidth() - 1), Math.Clamp(cell.y, 0, Map.GetMapHeight() - 1));
    }

    public Vector2i _GetStandPos(BaseGameObjectData obj_target)
    {
        var pos = obj_target.logic_pos;
        var size = obj_target.GetSize();
        var way = MapManager.Logic2WorldPos(new Vector2(pos.x + size.x / 2, pos.y + size.y / 2) - f_logic_pos);
        bool forward = way.Y <= 0;
        return (way.X <= 0
            ? _CheckRightPoints(pos, size, forward) ?? _CheckLeftPoints(pos, size, forward)
            : _CheckLeftPoints(pos, size, forward) ?? _CheckRightPoints(pos, size, forward)) ?? pos;
    }

    static Vector2i? _CheckLeftPoints(Vector2i pos, Vector2i size, bool bForward) =>
        FirstFree(pos - Vector2i.one, Vector2i.up, size.y + 1, Vector2i.right, size.x + 1, bForward);

    /// <summary>Looks one cell further out than on the left, as characters stand at the left corner of their cell.</summary>
    static Vector2i? _CheckRightPoints(Vector2i pos, Vector2i size, bool bForward) =>
        FirstFree(pos + size + Vector2i.one, Vector2i.left, size.x + 2, Vector2i.down, size.y + 2, bForward);

    /// <summary>Returns the first walkable cell from a corner along both edges; null if there is none.</summary>
    static Vector2i? FirstFree(Vector2i corner, Vector2i first, int firstLength, Vector2i second, int secondLength, bool bForward)
    {
        if (!bForward)
        {
            (first, second) = (second, first);
            (firstLength, secondLength) = (secondLength, firstLength);
        }
        Vector2i[] cells = [corner, .. Enumerable.Range(1, firstLength).Select(i => corner + first * i),
            .. Enumerable.Range(1, secondLength).Select(i => corner + second * i)];
        int found = Array.FindIndex(cells, static cell => Map.IsWalkable(cell, building_walkable: false));
        return found >= 0 ? cells[found] : null;
    }
}
