/*
 * Turns finger movement into two tilts, kept in degrees as offsets from a base angle, and springs
 * them back to zero after release. OnDrag adds to the offsets, Update lets them shrink while no
 * drag is on, and both write the result through Show. Call Reset once the node has its resting
 * angle, because the base is zero until then.
 */
namespace Town;

/// <summary>Something on show that the player tilts with a finger; let go, it swings back.</summary>
public sealed class DragRotateItem : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>How it tilts around one axis.</summary>
    [Serializable]
    public sealed class DragRotatorAxisInfo
    {
        /// <summary>Degrees for each pixel.</summary>
        public float ForceMultiplier = 0.2f;
        /// <summary>
        /// Limits of the offset from the base angle, not of the node's own angle.
        /// </summary>
        public float MinDegrees = -25, MaxDegrees = 25;

        /// <summary>Ten times the seconds that it takes to swing back.</summary>
        public float RestSeconds = 2;
    }

    [Serializable]
    public sealed class DragRotatorInfo
    {
        public DragRotatorAxisInfo PitchInfo = new(), RollInfo = new();
    }

    static readonly LayoutType[] Owners = [LayoutType.CropsPlantView, LayoutType.CropsHarvestView];

    public DragRotatorInfo info = new();

    float pitchDeg, rollDeg, pitchVel, rollVel;
    Vector3 originalAngles;
    bool _dragged;

    /// <summary>Makes its current angle the one to which it swings back.</summary>
    public void Reset()
    {
        originalAngles = Node.LocalAngles;
        pitchDeg = rollDeg = pitchVel = rollVel = 0;
    }

    public void OnBeginDrag(PointerEvent it) => _dragged = true;

    public void OnDrag(PointerEvent it)
    {
        if (it.Movement == Vector2.Zero) return;
        pitchDeg = Tilt(pitchDeg, it.Movement.Y, info.PitchInfo);
        rollDeg = Tilt(rollDeg, -it.Movement.X, info.RollInfo);
        Show();
    }

    public void OnEndDrag(PointerEvent it) => _dragged = false;

    protected override void OnEnabled() => EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIHide);

    protected override void OnDisabled() => EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIHide);

    protected override void Update()
    {
        // Rest ends on exact zeros, so once at rest the node's angle is no longer written each
        // frame.
        if (_dragged || (pitchDeg, rollDeg, pitchVel, rollVel) == default) return;
        pitchDeg = Rest(pitchDeg, ref pitchVel, info.PitchInfo);
        rollDeg = Rest(rollDeg, ref rollVel, info.RollInfo);
        Show();
    }

    /// <summary>
    /// With the defaults, 50 pixels add 10 degrees, and 200 stop at 25. The excess is dropped, so
    /// moving back takes effect at once.
    /// </summary>
    static float Tilt(float degrees, float pixels, DragRotatorAxisInfo axis) =>
        Math.Clamp(degrees + pixels * axis.ForceMultiplier, axis.MinDegrees, axis.MaxDegrees);

    static float Rest(float degrees, ref float velocity, DragRotatorAxisInfo axis)
    {
        degrees = Spring.Damp(degrees, 0, ref velocity, axis.RestSeconds * 0.1f, Clock.Delta);
        // Damping only approaches zero; without this snap Update might keep running for a
        // remainder nobody sees.
        if (MathF.Abs(degrees) > 0.01f || MathF.Abs(velocity) > 0.01f) return degrees;
        velocity = 0;
        return 0;
    }

    void Show() => Node.LocalAngles = originalAngles + new Vector3(pitchDeg, rollDeg, 0);

    /// <summary>
    /// Ends the drag if its window closes meanwhile, or Update would go on waiting for OnEndDrag.
    /// </summary>
    void OnUIHide(object?[] param)
    {
        if (_dragged && DragDropItem.IsOf(param, Node, Owners)) _dragged = false;
    }
}
