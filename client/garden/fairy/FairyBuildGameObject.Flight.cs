/*
 * Moves a fairy in two modes that share one flight. At leisure, SetAIStart begins a round of
 * random hops near init_pos and waits in CheckAI. MoveToTarget sends it on an errand and sets
 * force_moving, which keeps that round from going on until the flag is cleared. Either way Fly
 * works out direction and duration, and FixedUpdate advances the position until arrival, which
 * leads to SetIdleAI or to Land and the errand's callback.
 */
using System.Collections;

namespace Town;

// Short hops around its home, and straight flights to where it is called.
public partial class FairyBuildGameObject
{
    const float LANDING = 0.3f;
    const int HOPS_AT_FIRST = 80, HOPS_LATER = 60; // per cent

    Animator? animator;

    /// <summary>Whether it is flying somewhere, and whether it was sent: then it does nothing of its own accord.</summary>
    bool is_moving, force_moving;
    Vector2i _to;
    float move_speed = 2, _left;
    Vector2 _dir, _place;
    Action? on_finish_moving;

    static MapManager Map => MapManager.Instance;

    bool IsFree => animator.Exists() && !force_moving;

    // ---- at leisure

    void SetAIStart()
    {
        if (!IsFree) return;
        Pose(isMoving: false);
        if (Luck.Dice().Next(100) < HOPS_AT_FIRST) SetMoveAI();
        else SetIdleAI();
    }

    void SetMoveAI()
    {
        if (!IsFree || init_pos == Vector2i.zero) return;
        int range = ModuleGarden.FairyMoveRange;
        move_speed = ModuleGarden.FairyNormalSpeed;
        Fly(init_pos + new Vector2i(Luck.Dice().Next(-range, range), Luck.Dice().Next(-range, range)));
    }

    void SetIdleAI()
    {
        if (!IsFree) return;
        Pose(isMoving: false);
        // Ends a wait still running, so that two of them can't both choose a next step.
        StopAllRoutines();
        if (Node.Active) StartRoutine(CheckAI());
    }

    IEnumerator CheckAI()
    {
        yield return Wait.Seconds(Luck.Dice().Next(2, 5));
        if (Luck.Dice().Next(100) < HOPS_LATER) SetMoveAI();
        else SetIdleAI();
    }

    void Pose(bool isMoving)
    {
        is_moving = isMoving;
        animator?.SetBool("Movement", isMoving);
        animator?.SetBool("Eat", false);
        CheckDir();
    }

    // ---- on an errand

    /// <param name="on_finish">Runs once, as soon as it is there.</param>
    public void MoveToTarget(Vector2i target_pos, Action on_finish)
    {
        // During a collection the call is dropped and on_finish never runs; FinishCollect
        // therefore clears isCollect before it sends the fairy home.
        if (isCollect) return;
        StopAllRoutines();
        on_finish_moving = on_finish;
        force_moving = true;
        move_speed = ModuleGarden.FairyGoCollectSpeed; // before the way is measured
        Fly(target_pos);
    }

    public void StopAllAI()
    {
        is_moving = false;
        _left = 0;
        Map.UpdateAllUnitSortingOrder();
    }

    /// <summary>
    /// Drops an errand without running its callback and starts nothing new; callers go on with
    /// BackToField or GoHome.
    /// </summary>
    public void ResetAllSettings()
    {
        is_moving = force_moving = false;
        _left = 0;
        move_speed = ModuleGarden.FairyNormalSpeed;
        on_finish_moving = null;
    }

    // ---- the way

    void Fly(Vector2i to)
    {
        _to = to;
        _place = Node.Position.xy();
        // _left is in seconds: a way of length 6 at speed 2 takes 3. A way of almost no length
        // gets 0, which avoids the division and arrives on the next step.
        var way = MapManager.Logic2WorldPos(to) - _place;
        (_dir, _left) = way.Length() is > 0.001f and var length ? (way / length, length / move_speed) : (Vector2.Zero, 0);
        var cells = to - m_data.logic_pos;
        float steps = cells.vector2.Length();
        if (steps > 0)
        {
            animator?.SetFloat("DirX", cells.x / steps);
            animator?.SetFloat("DirY", cells.y / steps);
        }
        // Comes after DirX and DirY are set, because CheckDir reads them.
        Pose(isMoving: true);
    }

    protected override void FixedUpdate()
    {
        if (!_isVisible || !is_moving || !animator.Exists()) return;
        _left -= Clock.FixedDelta;
        _place += _dir * (move_speed * Clock.FixedDelta);
        bool isThere = _left <= 0;
        if (isThere) _place = MapManager.Logic2WorldPos(_to);
        Node.Position = new(_place, 0);
        StandOn(isThere ? _to : MapManager.World2LogicPos(_place));
        // A sent fairy has arrived once its logic_pos is the target cell; Land covers the rest of
        // the way.
        if (!isThere && !(force_moving && m_data.logic_pos == _to)) return;
        is_moving = false;
        if (!force_moving) SetIdleAI();
        else Land();
    }

    void Land()
    {
        Node.Move(new(MapManager.Logic2WorldPos(_to), 0), LANDING);
        var done = on_finish_moving;
        // Cleared before the call, so that a callback may start another errand without losing its
        // on_finish.
        on_finish_moving = null;
        done?.Invoke();
    }

    /// <summary>Decides to which side it looks while it stays where it is.</summary>
    void CheckDir()
    {
        if (animator is not { } model) return;
        float right = MapManager.Logic2WorldPos(model.GetFloat("DirX"), model.GetFloat("DirY")).X;
        model.SetFloat("ScreenX", right > 0 ? 1 : -1);
        if (right == 0) model.SetFloat("DirX", -1);
    }
}
