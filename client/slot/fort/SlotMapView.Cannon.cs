/*
 * Plays one attack from the shot to the result. InitData calls ResetCannon, which stops old
 * animations and brings the cannon in if the fort is there to be attacked. Shoot then blocks
 * input, fires, asks the module for the outcome while the ball is in the air, and lets the ball
 * hit the room through Drop or meet the shield through ShowAttackFailedAnimation. It ends by
 * opening SlotAttackResultView, or goes back to the machine if there is no result.
 */
namespace Town;

// An attack on a fort: one shot with the cannon at a room, which a shield (a blanket) may stop.
public partial class SlotMapView
{
    const int HANGS_MS = 600, FALLS_MS = 1000;

    public Node cannon;
    public ParticleParentHelper cannon_ball, shield_explosion;

    /// <summary>Where a shot (a cushion) leaves the cannon, and where it hangs in the air.</summary>
    public Node cannon_init, cannon_mid;

    public AlphaGroup obj_shield;
    public Node shield, shield_l, shield_r;

    /// <summary>How the halves of the shield (a blanket) lie before it tears, and after.</summary>
    public Node shield_l_init, shield_l_end, shield_r_init, shield_r_end;

    void ResetCannon()
    {
        // Animations are stopped before the values below are set, since a running one would
        // overwrite them.
        foreach (var node in (Node[])[cannon, cannon_ball.Node, obj_shield.Node, shield_l, shield_r]) Tweens.Kill(node);
        Tweens.Kill(obj_shield);
        obj_shield.Alpha = 0;
        obj_shield.Node.SetActive(false);
        shield_explosion.Init();
        cannon.LocalScale = Vector3.One;
        EdgePanel.Of(cannon).Hide();
        if (ViewType == ATTACK) EdgePanel.Of(cannon).Come(1);
        cannon_ball.Init();
        cannon_ball.Node.SetActive(false);
    }

    async Task Shoot(int index)
    {
        if (ViewType != ATTACK || ModuleSlot.IsBlockingInput || moduleSlot.GetBuildingTplByIndex(index) is not { } row) return;
        // Kept to compare after the request: an answer that arrives once Visit has changed is
        // dropped.
        int visit = ModuleSlot.Visit;
        // Shoot does not clear this itself, so further taps cannot fire again; OnShow and OnHide
        // clear it.
        ModuleSlot.IsBlockingInput = true;
        foreach (var room in buildings) room.btn_attack.SetActive(false);
        GUIManager.Instance.HideLayout(LayoutType.SlotTargetInfoView);
        SoundManager.Instance.PlayEffect("slot_cannon_fire");
        cannon.PunchScale(new(0.2f), 0.3f, vibrato: 0).SetEase(Ease.InExpo);
        var ball = cannon_ball.Node;
        ball.Position = cannon_init.Position;
        ball.LocalScale = cannon_init.LocalScale;
        ball.SetActive(true);
        cannon_ball.Play();
        ball.Move(cannon_mid.Position, 1).SetEase(Ease.OutQuart);
        ball.Scale(cannon_mid.LocalScale, 1).SetEase(Ease.OutQuart);
        // The flight to cannon_mid takes 1 second and this wait 0.6, so the request goes out while
        // the ball is still slowing down.
        if (!await ModuleSlot.Pause(HANGS_MS)) return;
        EdgePanel.Of(cannon).Leave(1);
        var result =
            await Here(moduleSlot.IsPlayingGuide() ? moduleSlot.AttackSlotMachineNPC(row.id) : moduleSlot.AttackSlotMachinePlayer(row.id));
        if (visit != ModuleSlot.Visit) return;
        SoundManager.Instance.PlayEffect("slot_cannon_drop");
        if (result is null)
        {
            GoBackToMachine();
            return;
        }
        // Drop aims at btn_attack, which is hidden by now but still marks the spot. FALLS_MS
        // matches the 1 second of the fall, so what follows the wait starts as the ball lands.
        if (result.blocked != 0) ShowAttackFailedAnimation();
        else Drop(buildings[index].btn_attack.Position, buildings[index].btn_attack.Position.Y);
        if (!await Here(ModuleSlot.Pause(FALLS_MS))) return;
        if (result.blocked == 0)
        {
            buildings[index].ShowAttackAnimation();
            SoundManager.Instance.PlayEffect("slot_steal_normal");
        }
        SlotAttackResultView.Show(ATTACK, result.amount);
    }

    /// <summary>Moves the shot over a place at once, and then lets it fall.</summary>
    void Drop(Vector3 at, float ground)
    {
        var ball = cannon_ball.Node;
        // Stops the flight to cannon_mid, which may still be running and would pull the ball back.
        Tweens.Kill(ball);
        // Each animation writes only its own axis and keeps the other. The sideways move ends
        // after 0.2 seconds, when the fall with InQuart has covered just 0.2 to the fourth power,
        // or 0.0016, of its way.
        Tweens.Value(ball, 0.2f, () => ball.Position.X, x => ball.Position = ball.Position with { X = x }, at.X);
        Tweens.Value(ball, 1, () => ball.Position.Y, y => ball.Position = ball.Position with { Y = y }, ground).SetEase(Ease.InQuart)
            .OnComplete(() => ball.SetActive(false));
    }

    public void ShowAttackFailedAnimation()
    {
        var whole = obj_shield.Node;
        Tweens.Kill(whole);
        Tweens.Kill(obj_shield);
        obj_shield.Alpha = 0;
        whole.LocalScale = default;
        shield.SetActive(true);
        // An earlier tear leaves the halves at their end poses, so they go back to the start and
        // stay hidden until the shield breaks.
        foreach (var (half, pose) in (ReadOnlySpan<(Node, Node)>)[(shield_l, shield_l_init), (shield_r, shield_r_init)])
        {
            half.SetActive(false);
            half.Rect.AnchoredPosition = pose.Rect.AnchoredPosition;
            half.LocalRotation = pose.LocalRotation;
        }
        whole.SetActive(true);
        cannon_ball.Node.LocalScale = new(2);
        Drop(shield.Position, shield.Position.Y);

        // The shield grows in until 0.6 seconds and tears at 1, when the ball from Drop arrives.
        // It fades from 1.7 to 2, shrinks until 2.3 and is then switched off. Shoot does not wait
        // for this and opens the result after FALLS_MS.
        var play = Tweens.Sequence(whole);
        play.Insert(0, obj_shield.Fade(1, 0.6f));
        play.Insert(0, whole.Scale(1, 0.6f).SetEase(Ease.OutBack));
        play.InsertCall(1, () =>
        {
            SoundManager.Instance.StopEffect("slot_cannon_drop");
            SoundManager.Instance.PlayEffect("slot_shield_block");
            shield.SetActive(false);
            shield_l.SetActive(true);
            shield_r.SetActive(true);
            shield_explosion.Restart();
        });
        foreach (var (half, pose) in (ReadOnlySpan<(Node, Node)>)[(shield_l, shield_l_end), (shield_r, shield_r_end)])
        {
            play.Insert(1, half.AnchorMove(pose.Rect.AnchoredPosition, 0.1f).SetEase(Ease.OutSine));
            play.Insert(1, half.LocalRotate(pose.LocalAngles, 0.1f).SetEase(Ease.OutSine));
        }
        play.Insert(1.7f, obj_shield.Fade(0, 0.3f));
        play.Insert(2, whole.Scale(0, 0.3f).SetEase(Ease.InBack));
        play.OnComplete(() => whole.SetActive(false));
    }
}
