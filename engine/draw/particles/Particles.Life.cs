/*
 * Gives birth to particles, moves them and removes those whose lifetime is over. Advance is the
 * way in, called by LateUpdate and, to prewarm, many times over by Play. It first ages what
 * exists, then, while playing, adds bursts and the steady stream through Emit. Only the first
 * _count entries of _particles are alive; whatever lies behind them is left over and gets
 * overwritten.
 */
using System.Numerics;

namespace Town.Engine;

public sealed partial class Particles
{
    struct Particle
    {
        public Vector2 Position, Speed;
        /// <summary>
        /// Phase is a random number from 0 to 1 that keeps flutter, sway and picture frames of
        /// different particles out of step.
        /// </summary>
        public float Age, Lifetime, Size, Angle, Spin, Phase;
        public Color Color;
        public Sprite? Sprite;
    }

    Particle[] _particles = [];
    int _count;
    Vector2 _min, _max; // around all of them, their sizes included

    void Advance(float seconds)
    {
        // Ageing comes before births, because Emit already moves a new particle on by its age. It
        // also runs after a stop, so that the rest can live out their time.
        Age(seconds);
        if (!_playing) return;
        double before = _time;
        _time += seconds;
        if (_time < 0) return;
        if (Emits)
        {
            EmitBursts(before);
            _due += Rate * RateFactor * seconds;
            // The fraction left in _due waits for the next frame. At 30 a second, a step of 0.05 s
            // from 0 makes 1.5 due: one is born with age 1.5 / 30 = 0.05, and 0.5 remains.
            for (; _due >= 1; _due--) Emit(Luck.Dice().NextSingle(), _due / Math.Max(Rate * RateFactor, 1e-3f));
        }
        if (Loops || _time < Duration) return;
        _playing = false;
    }

    void EmitBursts(double before)
    {
        if (Burst <= 0) return;
        // Start of the cycle in which this step began: with a duration of 2, a step from 5.5 gives
        // 4. A burst counts if it falls from before up to, but not including, _time, so that
        // adjoining steps don't repeat it.
        double cycle = Loops ? Math.Floor(Math.Max(before, 0) / Duration) * Duration : 0;
        foreach (float at in BurstAt)
            for (double when = cycle + at; when < _time && (Loops || when == at); when += Math.Max(Duration, 0.01f))
                if (when >= before)
                    for (int i = 0; i < Burst; i++) Emit((i + Luck.Dice().NextSingle()) / Burst); // chance alone leaves gaps
    }

    /// <param name="way">Where in the cone it flies, 0 to 1.</param>
    /// <param name="age">How many seconds ago it should have been born: this keeps a stream even at any frame rate.</param>
    void Emit(float way, float age = 0)
    {
        if (_count >= Most) return;
        if (_count == _particles.Length) Array.Resize(ref _particles, Math.Clamp(_count * 2, 16, Math.Max(16, Most)));
        var random = Luck.Dice();
        var (sine, cosine) = MathF.SinCos((Direction + (way - 0.5f) * Spread) * MathF.PI / 180);
        var (up, right) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        // The square root spreads births evenly over the circle; without it they would crowd
        // around the middle.
        var position = Area * (new Vector2(random.NextSingle(), random.NextSingle()) - new Vector2(0.5f))
            + new Vector2(right, up) * (Radius * MathF.Sqrt(random.NextSingle()));
        var speed = new Vector2(cosine, sine * Flat) * Pick(Speed);
        position.Y *= Flat;
        if (Places.Length > 1)
        {
            int index = 2 * random.Next(Places.Length / 2);
            position += new Vector2(Places[index], Places[index + 1]);
        }
        float size = Pick(Size);
        if (Loose)
        {
            // Loose particles leave the node's space at birth. Speed is a direction, so it must
            // not take on the node's position.
            var world = Node.World;
            position = Vector2.Transform(position, world);
            speed = Vector2.TransformNormal(speed, world);
            size *= MathF.Abs(Node.WorldScale.Y);
        }
        _particles[_count++] = new()
        {
            Position = position + speed * age,
            Speed = speed,
            Age = age,
            Lifetime = Math.Max(Pick(Lifetime), 0.01f),
            Size = size,
            Angle = Pick(Angle),
            Spin = Pick(Spin),
            Phase = random.NextSingle(),
            Color = StartColor * (Tints.Length > 0 ? Tints[random.Next(Tints.Length)] : Color.White),
            Sprite = Sprites.Length > 0 ? Sprites[random.Next(Sprites.Length)] : null,
        };
    }

    void Age(float seconds)
    {
        // The power makes drag independent of the frame rate: a drag of 0.75 leaves a quarter of
        // the speed after one second and half after half a second. The largest size factor keeps
        // the bounds wide enough for a whole life.
        float slower = MathF.Pow(1 - Math.Clamp(Drag, 0, 0.999f), seconds), grown = Sizes.Length == 0 ? 1 : Sizes.Max();
        (_min, _max) = (new(float.PositiveInfinity), new(float.NegativeInfinity));
        for (int i = 0; i < _count; i++)
        {
            ref var one = ref _particles[i];
            one.Age += seconds;
            if (one.Age >= one.Lifetime)
            {
                Array.Copy(_particles, i + 1, _particles, i, --_count - i); // they keep their order: no flicker where they overlap
                i--;
                continue;
            }
            one.Speed = (one.Speed + Gravity * seconds) * slower;
            one.Position += one.Speed * seconds;
            one.Angle += one.Spin * seconds;
            var reach = new Vector2(one.Size * grown + MathF.Abs(Sway));
            (_min, _max) = (Vector2.Min(_min, one.Position - reach), Vector2.Max(_max, one.Position + reach));
        }
    }
}
