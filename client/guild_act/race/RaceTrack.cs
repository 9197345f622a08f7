namespace Town;

/// <summary>How far the tracks of a race are scrolled sideways. All boats share one scale;
/// a finger drags it, with inertia and soft ends.</summary>
/// <param name="zero">Where a boat without points lies.</param>
/// <param name="centre">Where the boat that is looked at lies, as far as the track can be scrolled.</param>
public sealed class RaceTrack(float zero, float centre, float width)
{
    public const float SPEED = 1000, SCALE = 0.4f;

    const float SHORTEST_JUMP = 0.5f, ELASTICITY = 0.1f, DECELERATION = 0.135f, RUBBER = 0.55f, REST = 1;

    enum Motion { Resting, Held, Gliding, Jumping }

    Motion _motion;
    float _low, _high, _finger, _speed, _from, _to, _gone, _duration;

    public float Offset { get; private set; }

    public static float Way(int points) => SCALE * points;

    public float PositionOf(int score) => zero + Way(score);

    /// <summary>Sets how far the tracks can be scrolled: until the first or the last boat lies where one without points would.</summary>
    public void SetRange(IReadOnlyCollection<int> scores) =>
        (_low, _high) = scores.Count == 0 ? default : (-Way(scores.Max()), -Way(scores.Min()));

    public void ShowAt(int score) => (_motion, _speed, Offset) = (Motion.Resting, 0, OffsetFor(score));

    public void JumpTo(int score)
    {
        _motion = Motion.Jumping;
        _speed = _gone = 0;
        _from = Offset;
        _to = OffsetFor(score);
        _duration = MathF.Max(SHORTEST_JUMP, MathF.Abs(_to - _from) / SPEED / 2);
    }

    float OffsetFor(int score) => Math.Clamp(centre - PositionOf(score), _low, _high);

    // ---- the finger

    public void Grab()
    {
        if (_motion != Motion.Jumping)
        {
            _motion = Motion.Held;
            _speed = 0;
            _finger = Offset;
        }
    }

    /// <summary>Moves the tracks with the finger. A mostly vertical move belongs to the list.</summary>
    public void Drag(Vector2 by, float seconds)
    {
        if (_motion != Motion.Held) return;
        _speed = 0;
        if (MathF.Abs(by.X) < MathF.Abs(by.Y)) return;
        _finger += by.X;
        float end = Math.Clamp(_finger, _low, _high), over = _finger - end;
        Offset = end + MathF.Sign(over) * (1 - 1 / (MathF.Abs(over) * RUBBER / width + 1)) * width;
        if (over == 0 && seconds > 0) _speed = by.X / seconds;
    }

    public void Release()
    {
        if (_motion == Motion.Held) _motion = Motion.Gliding;
    }

    public void Step(float seconds)
    {
        switch (_motion)
        {
            case Motion.Held:
                _speed *= 1 - MathF.Min(1, 10 * seconds); // a finger that rests takes the speed away
                break;
            case Motion.Jumping:
                _gone += seconds;
                Offset = float.Lerp(_from, _to, MathF.Sin(MathF.Min(1, _gone / _duration) * MathF.PI / 2));
                if (_gone >= _duration) _motion = Motion.Resting;
                break;
            case Motion.Gliding:
                Glide(seconds);
                break;
        }
    }

    void Glide(float seconds)
    {
        float end = Math.Clamp(Offset, _low, _high);
        if (end != Offset)
        {
            Offset = Spring.Damp(Offset, end, ref _speed, ELASTICITY, seconds);
            if (MathF.Abs(Offset - end) < REST)
            {
                _motion = Motion.Resting;
                _speed = 0;
                Offset = end;
            }
            return;
        }
        float move = _speed * seconds;
        _speed *= MathF.Pow(DECELERATION, seconds);
        Offset += move;
        if (MathF.Abs(move) < REST)
        {
            _motion = Motion.Resting;
            _speed = 0;
            Offset = MathF.Round(Offset);
        }
    }
}
