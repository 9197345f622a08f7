using System.Numerics;

namespace Town.Engine;

/// <summary>
/// A particle system for smoke, sparks and leaves: many small pictures that are born, move and fade. It starts whenever its node appears,
/// so switching the node off and on restarts it. Settings may change at any time and count for what is born from then on. Sizes and
/// distances are in units of the node; where two numbers are given, each particle gets one between them.
/// <code>&lt;Particles rate="6" loops="yes" lifetime="2 3" speed="0.4 0.7" spread="30" size="0.3" sizes="0.5 1.6"
/// colors="FFFFFF00 FFFFFFA0 FFFFFF00"/></code>
/// </summary>
public sealed partial class Particles : Renderer
{
    /// <summary>The two ways to paint them. Their names are known to code that fades whole effects.</summary>
    public const string AdditiveShader = "Legacy Shaders/Particles/Additive", SmokeShader = "Shader Forge/smoke";

    // ---- how many

    /// <summary>How many are born per second, times the factor.</summary>
    public float Rate, RateFactor = 1;

    /// <summary>How many are born at once, at each second of a cycle that BurstAt lists.</summary>
    public int Burst;
    public float[] BurstAt = [0];

    /// <summary>How many there may be at a time.</summary>
    public int Most = 1000;

    /// <summary>Seconds of a cycle. Without loops there is only one cycle.</summary>
    public float Duration = 1;
    public bool Loops;
    public float Delay;

    /// <summary>Whether it starts as if it had run for a cycle already.</summary>
    public bool Prewarm;

    /// <summary>Whether it waits for code to start it.</summary>
    public bool Waits;

    /// <summary>Whether new ones are born while it runs.</summary>
    public bool Emits = true;

    // ---- where

    /// <summary>They are born in a box around the node, in a circle, or both.</summary>
    public Vector2 Area;
    public float Radius;

    /// <summary>Places to be born at, instead of the node's own: x and y in turns.</summary>
    public float[] Places = [];

    /// <summary>Where they fly, in degrees: 0 right, 90 up; and how wide the cone is.</summary>
    public float Direction = 90, Spread = 360;

    /// <summary>For effects that lie on the ground: how high a circle looks there, as a share of its width. 0.53 in the town.</summary>
    public float Flat = 1;

    /// <summary>Whether they stay behind when the node moves.</summary>
    public bool Loose;

    // ---- how they live

    public float[] Lifetime = [1], Speed = [1], Size = [0.2f], Angle = [0];

    /// <summary>Degrees a second.</summary>
    public float[] Spin = [0];

    /// <summary>How the size changes over a life: factors, evenly spread.</summary>
    public float[] Sizes = [1];

    public Color StartColor = Color.White;

    /// <summary>Each particle gets one of these at random.</summary>
    public Color[] Tints = [];

    /// <summary>How the colour changes over a life, evenly spread.</summary>
    public Color[] Colors = [];

    /// <summary>Units per second, gained every second.</summary>
    public Vector2 Gravity;

    /// <summary>Share of the speed that air takes in a second.</summary>
    public float Drag;

    /// <summary>Swings to the sides as it goes: how far, and how often a second.</summary>
    public float Sway, SwayRate = 0.5f;

    /// <summary>How many times a second it turns over in the air.</summary>
    public float Flutter;

    /// <summary>Each particle shows one of these at random; without any it is a soft dot.</summary>
    public Sprite[] Sprites = [];

    /// <summary>Above 0, each particle shows all sprites in turn, this many a second.</summary>
    public float FrameRate;

    /// <summary>Whether they add their light to what lies behind them.</summary>
    public bool Additive;

    double _time;
    float _due;
    bool _playing;

    /// <summary>How many there are now.</summary>
    public int Count => _count;

    public bool IsPlaying => _playing;

    /// <summary>Whether it has finished and nothing is left of it. One that loops never finishes by itself.</summary>
    public bool IsStopped => !_playing && _count == 0;

    public void Play()
    {
        if (_playing) return;
        _playing = true;
        _time = -Delay;
        _due = 0;
        if (!Prewarm || !Loops) return;
        const float step = 1 / 15f;
        for (float time = 0; time < Duration; time += step) Advance(step);
    }

    /// <summary>No more are born; those that exist live on to their end.</summary>
    public void Stop() => _playing = false;

    /// <summary>Removes all that exist at once.</summary>
    public void Clear() => _count = 0;

    /// <summary>Stops and removes everything, so that the next play starts from nothing.</summary>
    public void Rewind()
    {
        Stop();
        Clear();
    }

    protected override void OnCreated()
    {
        if (Material is not null) return;
        // 0.5 is normal brightness here, so that an effect can also be made brighter.
        Material = new(Additive ? AdditiveShader : SmokeShader);
        if (Additive) Material.SetColor("_TintColor", Color.White * 0.5f);
        else Material.SetFloat("_Opaciy", 1);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!Waits) Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Rewind();
    }

    protected override void LateUpdate()
    {
        if (IsStopped) return;
        Advance(Clock.Delta);
        Changed();
    }

    /// <summary>Returns a single number as it is, or a random one between two.</summary>
    static float Pick(float[] range) =>
        range switch { [] => 0, [var one] => one, [var from, var to, ..] => float.Lerp(from, to, Luck.Dice().NextSingle()) };
}
