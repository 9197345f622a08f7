using System.Collections;

namespace Town;

// Walking from cell to cell. If there is no way, or the goal is too far off, the character fades out while walking and appears there.
public partial class ActorGameObject
{
    public const float WORK_SPEED = 7;
    const float FLASH_DISTANCE = 15;
    const int FOLLOWERS_WAIT = 200; // milliseconds

    bool is_moving;

    /// <summary>Where the character stands, also between cells. The record holds the cell on which they are registered.</summary>
    Vector2 f_logic_pos;

    public bool isMoving => is_moving;

    /// <summary>Whether the character is about to appear in a place that is too far to walk to.</summary>
    public bool IsFadingOut => is_moving && mRenderer.Any(static sprite => sprite.Color.A < 1);

    static MapManager Map => MapManager.Instance;

    public void SetMoveLogicPos(Vector2i pos) => f_logic_pos = pos.vector2;

    // ---- orders: each replaces the one before, but none interrupts work

    public void Move(Vector2i end_pos, float speed) => Order(() => MoveQuickCoroutine(f_logic_pos, end_pos.vector2, speed));

    public void Move(Vector2 start_pos, Vector2 end_pos, float speed, bool force_move, ActorAnimWalkTypeEnum walk_type) =>
        Order(() => MoveQuickCoroutine(start_pos, end_pos, speed, force_move, walk_type));

    [ForScripts] public void SimpleMove(Vector2 start_pos, Vector2 end_pos, float speed) =>
        Order(() => MoveCoroutine(start_pos, end_pos, speed, simple: true));

    public void FollowToPosition(Vector2i end_pos, float speed) =>
        Order(() => FollowQuickCoroutine(f_logic_pos, end_pos.vector2, speed, force_move: false));

    void Order(Func<IEnumerator> walk)
    {
        if (is_mine_ing || !this.Exists()) return;
        StopEverything();
        this.SafeStartCoroutine(walk());
    }

    void StopEverything()
    {
        MinionBehaviorTree?.Interrupt(); // or the character would glide on
        StopAllRoutines();
        ClearFadeAnimation();
    }

    // ---- the routines behind the orders, for callers that want to wait

    public IEnumerator MoveQuickCoroutine(Vector2 start_pos, Vector2 end_pos, float speed, bool force_move = false,
        ActorAnimWalkTypeEnum walk_type = ActorAnimWalkTypeEnum.Walk, Action? callback = null, float flash_distance = FLASH_DISTANCE,
        bool force_flash = false)
    {
        if (!force_flash && IsWalkable(start_pos, end_pos, force_move, flash_distance))
            yield return MoveCoroutine(start_pos, end_pos, speed, simple: false, walk_type, force_move);
        else yield return StopMoveCoroutine(end_pos, StartRoutine(MoveCoroutine(start_pos, end_pos, speed, simple: true, walk_type)));
        callback?.Invoke();
    }

    static bool IsWalkable(Vector2 start, Vector2 end, bool force, float farthest) =>
        (force || Vector2.DistanceSquared(start, end) <= farthest * farthest) && (start == end || FindPath(start, end, force) is not null);

    static List<Vector2>? FindPath(Vector2 start, Vector2 end, bool force)
    {
        if (!Map.IsInMap(start) || !Map.IsInMap(end)) return null;
        var from = start * 2 + Vector2.One;
        var to = end * 2 + Vector2.One;
        return Map.AStar_Grid.FindPath((int)from.X, (int)from.Y, (int)to.X, (int)to.Y, force)
            ?.ConvertAll(static node => new Vector2(node._x - 1, node._y - 1) * 0.5f);
    }

    public IEnumerator MoveCoroutine(Vector2 start_pos, Vector2 end_pos, float speed, bool simple,
        ActorAnimWalkTypeEnum walk_type = ActorAnimWalkTypeEnum.Walk, bool force_move = false)
    {
        is_moving = true;
        yield return Walk(WayBetween(start_pos, end_pos, simple, force_move), speed, walk_type);
        is_moving = false;
        Map.UpdateAllUnitSortingOrder();
    }

    static List<Vector2> WayBetween(Vector2 start, Vector2 end, bool simple, bool force)
    {
        if (start == end) return [];
        if (simple || FindPath(start, end, force) is not { } way) return MapGrid.FindPathSimple(start, end);
        return way.Count > 1 ? way[1..] : way;
    }

    /// <summary>Walks along some points. What a frame's step leaves over at one point is used on the way to the next,
    /// or the walk would falter after each half cell.</summary>
    IEnumerator Walk(List<Vector2> points, float speed, ActorAnimWalkTypeEnum walk_type)
    {
        foreach (var sprite in mRenderer) sprite.Color = Color.White;
        SetActorAnim(ActorAnimEnum.Walk);
        SetActorWalkType(walk_type);
        var facing = Vector2.Zero;
        float step = 0; // an order comes in the middle of a frame, so the first step follows in the next
        foreach (var point in points)
        {
            var way = point - f_logic_pos;
            if (way == Vector2.Zero) continue;
            Face(Vector2.Normalize(way), ref facing);
            for (float left = way.Length(); left > 0;)
            {
                if (left > step)
                {
                    Stand(f_logic_pos + way * (step / way.Length()));
                    Tread();
                    left -= step;
                    yield return null;
                    step = speed * Clock.Delta;
                    continue;
                }
                step -= left;
                left = 0;
                Stand(point);
                RecordCurActorPos();
            }
        }
        SetActorAnim(ActorAnimEnum.None);
    }

    double _treadsAgain;

    /// <summary>Plays the footsteps of the player's own character while they are on the screen.</summary>
    void Tread()
    {
        const float PACE = 0.34f;
        if (this != Map.CurPlayerGameobject || Clock.Time < _treadsAgain) return;
        _treadsAgain = Clock.Time + PACE;
        if (Camera.Main.OrNull()?.ToScreen(Node.Position).xy() / CanvasScalerEx.screenSize is { X: > 0 and < 1, Y: > 0 and < 1 })
            SoundManager.Instance.PlayEffect("step_grass");
    }

    /// <summary>Turns the character to where they walk. Straight up or down the screen, they keep the side to which they look.</summary>
    void Face(Vector2 direction, ref Vector2 facing)
    {
        var world = MapManager.Logic2WorldPos(direction);
        const float NOTHING = 1e-4f;
        if (MathF.Abs(world.X) > NOTHING) facing.X = MathF.Sign(world.X);
        else if (facing.X == 0) facing.X = world.Y > 0 ? -1 : 1;
        if (MathF.Abs(world.Y) > NOTHING) facing.Y = MathF.Sign(world.Y);
        else if (facing.Y == 0) facing.Y = world.X > 0 ? -1 : 1;
        mAnimator?.SetFloat("f_x_axis", facing.X);
        mAnimator?.SetFloat("f_y_axis", facing.Y);
    }

    void Stand(Vector2 pos, bool isGuest = false)
    {
        f_logic_pos = pos;
        Occupy(new(pos), isGuest);
        Node.Position = new(MapManager.Logic2WorldPos(pos), 0);
    }

    /// <summary>Registers the character on a cell or, if that is taken, on the next one to the lower left.</summary>
    [ForScripts] public void UpdateRegisterPos(Vector2i new_pos) => Occupy(new_pos, isGuest: false);

    /// <param name="isGuest">Whether the character may share a cell that is taken.</param>
    void Occupy(Vector2i new_pos, bool isGuest)
    {
        bool isLeaving = Map.GetGameObjectData(m_data.id) != m_data; // they fade out while they walk on
        if (isLeaving || (!isGuest && _wantedCell == new_pos && m_data.logic_pos == _givenCell)) return;
        Map.UnRegisterObject(m_data);
        _wantedCell = new_pos;
        if (!isGuest && Map.GetRegistObj(new_pos.x, new_pos.y) is not null) new_pos.x = Math.Max(0, new_pos.x - 1);
        _givenCell = m_data.logic_pos = new_pos;
        Map.RegisterObject(m_data);
        Map.UpdateAllUnitSortingOrder();
    }

    Vector2i? _wantedCell;
    Vector2i _givenCell;

    // ---- the flash: fading out here and in at the end of the way

    public IEnumerator StopMoveCoroutine(Vector2 end_pos, Routine stop_target)
    {
        yield return TweenSpriteAlphaCoroutine(1, 0, FADE);
        stop_target.Stop();
        Stand(end_pos, isGuest: true);
        RecordCurActorPos();
        SetActorAnim(ActorAnimEnum.None);
        is_moving = false;
        StartRoutine(TweenSpriteAlphaCoroutine(0, 1, FADE));
    }

    public IEnumerator TweenSpriteAlphaCoroutine(float alpha_begin, float alpha_end, float during)
    {
        for (float elapsed = 0; elapsed < during;)
        {
            elapsed = MathF.Min(elapsed + Clock.Delta, during);
            foreach (var sprite in mRenderer) sprite.Color = Color.White with { A = float.Lerp(alpha_begin, alpha_end, elapsed / during) };
            yield return null;
        }
    }

    // ---- following: the character stops short of where the other one goes

    public IEnumerator FollowQuickCoroutine(Vector2 start_pos, Vector2 end_pos, float speed, bool force_move)
    {
        bool isNear = force_move || Vector2.DistanceSquared(start_pos, end_pos) <= FLASH_DISTANCE * FLASH_DISTANCE;
        if (isNear
                && (start_pos == end_pos || !Map.IsInMap(start_pos) || !Map.IsInMap(end_pos)
                    || FindPath(start_pos, end_pos, force_move) is not null))
            yield return FollowCoroutine(start_pos, end_pos, speed, simple: false);
        else
        {
            var end = _GetFollowEndPos(new(end_pos)).vector2;
            yield return StopMoveCoroutine(end, StartRoutine(MoveCoroutine(start_pos, end, speed, simple: true)));
        }
    }

    public IEnumerator FollowCoroutine(Vector2 start_pos, Vector2 end_pos, float speed, bool simple)
    {
        var way = WayBetween(start_pos, end_pos, simple, force: false);
        if (way.Count >= 3) way = way[..Math.Max(way.Count - 3, 2)];
        yield return Walk(way, speed, ActorAnimWalkTypeEnum.Walk);
    }

    static Vector2i _GetFollowEndPos(Vector2i end_pos)
    {
        for (int dx = 2; dx >= -2; dx--)
            for (int dy = 2; dy >= -2; dy--)
            {
                var cell = end_pos + new Vector2i(dx, dy);
                if (cell != end_pos && Map.IsWalkable(cell, building_walkable: false)) return cell;
            }
        return end_pos;
    }

    /// <summary>Brings the character near another one, if they are too close or too far away.</summary>
    /// <param name="distance">Cells between the character and the other one's footprint at the end.</param>
    public IEnumerator FollowTarget(ActorGameObject target, int distance, int minDistance, int maxDistance, Action? callback)
    {
        var current = GetLogicPosition();
        int away = (target.GetLogicPosition() - current).sqrMagnitude;
        if (away < minDistance * minDistance || away > maxDistance * maxDistance)
        {
            var end = MapManager.Instance.GetFreeCellBeside(target.m_data, distance, current);
            while (IsModelLoading) yield return null;
            PlayAction("walk");
            yield return MoveQuickCoroutine(f_logic_pos, end.vector2, WORK_SPEED);
            Map.UpdateAllUnitSortingOrder();
        }
        callback?.Invoke();
        SetActorAnim(ActorAnimEnum.None);
        is_moving = false;
    }

    /// <summary>Sends the followers to a cell, a little later.</summary>
    public IEnumerator SetFollowActorsMove(Vector2i position)
    {
        yield return Wait.Seconds(FOLLOWERS_WAIT / 1000f);
        Map.SetFollowActorsMove(position);
    }

    /// <summary>Remembers the cell of the player's character, where the next visit begins.</summary>
    public void RecordCurActorPos()
    {
        if (Map.CurPlayerGameobject == this && m_data.logic_pos != Vector2i.zero) MapManager.RememberCell(m_data.logic_pos);
    }
}
