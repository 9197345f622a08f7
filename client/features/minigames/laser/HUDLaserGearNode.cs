/*
 * Shows which front sides of a gear are closed, and turns the gear on a tap. The normal lamps
 * follow the gear's position and the other four pulse while a beam reaches it; both read the gear
 * handed to SetData, which has to come first. ClickColumn asks the server, puts out the light from
 * the gear onwards, spins it and has the beam traced again. The flags isRequesting and isSpinning
 * hold off further taps and ModuleLaser's own tracing meanwhile.
 */
namespace Town;

/// <summary>The lamps on the two front sides of a gear, red where it is closed, and the quarter turn that a tap gives it.</summary>
public sealed class HUDLaserGearNode : Component
{
    /// <summary>Seconds that each fade takes.</summary>
    public const float INDICATOR_LIGHT_ANIM_DURATION = 0.6f;

    const float HALF_A_SPIN = 0.32f;

    public Node red_light_f, red_light_r, blue_light_f, blue_light_r, red_normal_light_f, red_normal_light_r;

    BuildLaserGearGameObject? mLaserGameObject;

    public void SetData(BuildLaserGearGameObject gear) => mLaserGameObject = gear;

    // ---- lamps

    /// <summary>Makes the lamps on both sides pulse while the beam runs through the gear.</summary>
    public void ColumnRefreshAddIndicatorLight()
    {
        // Darkening all four first also ends pulses left over from an earlier position.
        foreach (var lamp in (Node[])[red_light_f, red_light_r, blue_light_f, blue_light_r]) Set(lamp, 0);
        if (mLaserGameObject is not { isActive: true } gear) return;
        foreach (var lamp in gear.direct switch
        {
            LaserDirect.Back => (Node[])[red_light_f, red_light_r],
            LaserDirect.Left => [blue_light_f, red_light_r],
            LaserDirect.Forward => [blue_light_f, blue_light_r],
            _ => [red_light_f, blue_light_r]
        })
            Fade(lamp, 1).OnComplete(() => Fade(lamp, 0).SetLoops(-1, LoopKind.BackAndForth));
    }

    public void ColumnRefreshNormalIndicatorLight()
    {
        Set(red_normal_light_f, 0);
        Set(red_normal_light_r, 0);
        // Back lights both lamps, while Forward matches neither test and leaves both dark.
        if (mLaserGameObject?.direct is LaserDirect.Back or LaserDirect.Right) Fade(red_normal_light_f, 1);
        if (mLaserGameObject?.direct is LaserDirect.Back or LaserDirect.Left) Fade(red_normal_light_r, 1);
    }

    public void ColumnHideNormalIndicatorLight()
    {
        foreach (var lamp in (Node[])[red_normal_light_f, red_normal_light_r]) Fade(lamp, 0);
    }

    public void ColumnHideAddIndicatorLight()
    {
        foreach (var lamp in (Node[])[red_light_f, red_light_r, blue_light_f, blue_light_r]) Fade(lamp, 0);
    }

    static void Set(Node lamp, float alpha)
    {
        // A pulse loops without end, so unless it is killed it would write over the new alpha.
        Tweens.Kill(lamp);
        lamp.Get<SpriteRenderer>()!.Color = Color.White with { A = alpha };
    }

    static Tween Fade(Node lamp, float alpha)
    {
        Tweens.Kill(lamp);
        var picture = lamp.Get<SpriteRenderer>()!;
        return Tweens.Value(lamp, INDICATOR_LIGHT_ANIM_DURATION, () => picture.Color.A,
            value => picture.Color = picture.Color with { A = value }, alpha);
    }

    // ---- a quarter turn

    public async Task ClickColumn()
    {
        var module = moduleLaser;
        if (mLaserGameObject is not { isSpinning: false } gear || module.isRequesting || module.IsSolved) return;
        var data = gear.m_data;
        // The cell number counts row by row: on a map 100 wide, x 3 and y 2 give 203. The style
        // wraps to 0 after TURNS - 1.
        int next = (data.style + 1) % LaserPath.TURNS, posId = data.logic_pos.x + data.logic_pos.y * MapManager.Instance.GetMapWidth();
        bool isTurned;
        using (Meanwhile.On(on => module.isRequesting = on)) isTurned = await ModuleLaser.RotatingLaser(posId, data.id, next);
        if (!isTurned) return;
        // gear.direct is computed from the style, so a refused turn leaves the beam's path as it
        // was.
        data.style = next;
        CsNetworkHandler.CheckEnengyChange(false);
        if (!gear.Exists()) return;
        gear.isSpinning = true;
        OnStartSpin(gear);
        SoundManager.Instance.PlayEffect("place");
        await gear.Spin(static () => { }, HALF_A_SPIN);
        OnSpinEnd(gear);
    }

    static void OnStartSpin(BuildLaserGearGameObject gear)
    {
        gear.ClearParticle();
        moduleLaser.ClearEffectFromNode(gear.m_data);
        gear.laserGearNode?.ColumnHideNormalIndicatorLight();
        gear.laserGearNode?.ColumnHideAddIndicatorLight();
        // The beam that comes in is still there, as only those from the gear onwards were cleared,
        // so sparks show where it strikes the turning gear.
        if (moduleLaser.LineEffects.Exists(line => line.next_node == gear.m_data)) moduleLaser.CreateSpark(gear.m_data, gear.in_direct);
    }

    static void OnSpinEnd(BuildLaserGearGameObject gear)
    {
        gear.isSpinning = false;
        if (!gear.Exists()) return;
        // UpdateLaser first waits in its solved step, after setting isActive on the pieces, so the
        // lamps can be refreshed without awaiting it.
        moduleLaser.UpdateLaser().Forget();
        moduleLaser.RefreshAllAddIndicatorLight();
    }
}
