using System.Collections;

namespace Town;

// How an animal spends its day: it stands, nibbles, and strolls around the place where it was put.
public partial class LivestockBuildGameObject
{
    const int OF_A_HUNDRED = 100, WALKS = 40, EATS = 80, WALKS_AFTER_REST = 20, RANGE = 5;
    const float MOVE_SPEED = 2, BITE = 0.5f;

    Animator? animator;
    bool is_moving, is_stop_ai;

    /// <summary>The corners of its way, which goes first along x, then along y.</summary>
    readonly Vector2i[] move_node_list = new Vector2i[3];
    int move_node_index;
    float current_node_move_time;
    Vector2 current_move_dir, current_pos;

    /// <summary>The cells where it may stroll, from min on, but not as far as max.</summary>
    Vector2i move_range_min, move_range_max;

    static MapManager Map => MapManager.Instance;

    bool IsFree => animator.Exists() && !is_stop_ai;

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        animator = current_child_obj.OrNull()?.GetBelow<Animator>(inactiveToo: true);
        if (animator is not null) CheckDir();
        SetAIStart();
    }

    /// <summary>Lets it stroll around its new place. Its own steps don't call this.</summary>
    public override void OnPositionChanged()
    {
        base.OnPositionChanged();
        var range = new Vector2i(RANGE, RANGE);
        move_range_min = GetLogicPosition() - range;
        move_range_max = GetLogicPosition() + range;
    }

    void Pose(bool isWalking, bool isEating)
    {
        is_moving = isWalking;
        animator?.SetBool("Movement", isWalking);
        animator?.SetBool("Eat", isEating);
    }

    void SetAIStart()
    {
        if (IsGoldChest() || !IsFree) return;
        int chance = Luck.Dice().Next(OF_A_HUNDRED);
        if (chance < WALKS) SetMoveAI();
        else if (chance < EATS) SetEatAI();
        else SetIdleAI();
    }

    void SetIdleAI()
    {
        if (IsGoldChest() || !IsFree) return;
        Pose(isWalking: false, isEating: false);
        CheckDir();
        Next(CheckAI());
    }

    /// <summary>Begins something else and stops what it was doing.</summary>
    void Next(IEnumerator plan)
    {
        StopAllRoutines();
        if (Node.Active) StartRoutine(plan);
    }

    IEnumerator CheckAI()
    {
        yield return Wait.Seconds(Luck.Dice().Next(5, 10));
        if (Luck.Dice().Next(OF_A_HUNDRED) < WALKS_AFTER_REST) SetMoveAI();
        else SetEatAI();
    }

    void SetEatAI()
    {
        if (!IsFree) return;
        Pose(isWalking: false, isEating: true);
        Next(StopEat());
    }

    IEnumerator StopEat()
    {
        yield return Wait.Seconds(BITE);
        SetIdleAI();
    }

    void SetMoveAI()
    {
        if (!IsFree) return;
        if (FindTarget() is not { } target)
        {
            SetIdleAI();
            return;
        }
        var from = GetLogicPosition();
        (move_node_list[0], move_node_list[1], move_node_list[2]) = (from, new(target.x, from.y), target);
        move_node_index = 0;
        current_node_move_time = 0;
        StopAllRoutines();
        Pose(isWalking: true, isEating: false);
        CheckDir();
    }

    /// <summary>Picks a place with room for it, each with the same chance.</summary>
    Vector2i? FindTarget()
    {
        Vector2i? found = null;
        int count = 0;
        for (int x = move_range_min.x; x < move_range_max.x; x++)
            for (int y = move_range_min.y; y < move_range_max.y; y++)
                if (HasRoom(new(x, y), GetSize()) && Luck.Dice().Next(++count) == 0) found = new(x, y);
        return found;
    }

    static bool HasRoom(Vector2i at, Vector2i size)
    {
        int side = Math.Max(size.x, size.y);
        for (int x = 0; x < side; x++)
            for (int y = 0; y < side; y++)
                if (!Map.IsWalkable(at + new Vector2i(x, y), building_walkable: false)) return false;
        return true;
    }

    // ---- on its way

    protected override void Update()
    {
        UpdateMoveAI();
        CheckHint();
    }

    void UpdateMoveAI()
    {
        if (!is_moving || !IsFree) return;
        if (current_node_move_time > 0)
        {
            current_node_move_time -= Clock.Delta;
            current_pos += current_move_dir * (MOVE_SPEED * Clock.Delta);
            Node.Position = new(current_pos, 0);
            if (StandOn(MapManager.World2LogicPos(current_pos))) Map.UpdateAllUnitSortingOrder();
        }
        else if (move_node_index < move_node_list.Length - 1) BeginLeg(move_node_list[move_node_index], move_node_list[++move_node_index]);
        else
        {
            StandOn(move_node_list[^1]);
            Node.Position = new(MapManager.Logic2WorldPos(move_node_list[^1]), 0);
            Map.UpdateAllUnitSortingOrder();
            SetIdleAI();
        }
    }

    void BeginLeg(Vector2i from, Vector2i to)
    {
        if (from == to) return;
        current_pos = MapManager.Logic2WorldPos(from);
        var way = MapManager.Logic2WorldPos(to) - current_pos;
        current_move_dir = Vector2.Normalize(way);
        current_node_move_time = way.Length() / MOVE_SPEED;
        var cells = Vector2.Normalize((to - from).vector2);
        animator!.SetFloat("DirX", cells.X);
        animator.SetFloat("DirY", cells.Y);
        CheckDir();
    }

    /// <summary>Makes it look to the side of the screen to which it is heading.</summary>
    void CheckDir()
    {
        if (animator is not { } model) return;
        float right = MapManager.Logic2WorldPos(model.GetFloat("DirX"), model.GetFloat("DirY")).X;
        model.SetFloat("ScreenX", right > 0 ? 1 : -1);
        if (right == 0) model.SetFloat("DirX", -1);
    }

    // ---- orders

    void StopAllAI()
    {
        current_node_move_time = 0;
        StopAllRoutines();
        Pose(isWalking: false, isEating: false);
        Map.UpdateAllUnitSortingOrder();
    }

    /// <summary>Stops it during stories and while the player is placing something, and lets it go on after that.</summary>
    public void SetStopAI(bool setting)
    {
        is_stop_ai = setting;
        StopAllAI();
        if (IsGoldChest() || is_stop_ai) return;
        if (HasRoom(GetLogicPosition(), GetSize())) SetAIStart();
        else SetMoveAI(); // somebody has built a house on it
    }

    public void ForceMoveAI()
    {
        StopAllAI();
        SetMoveAI();
    }
}
