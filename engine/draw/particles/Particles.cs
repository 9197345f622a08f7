using System.Numerics;

namespace Town.Engine;

/// <summary>
/// Smoke, sparks, leaves: many small pictures that are born, move and fade. It starts whenever its node appears, so switching the
/// node off and on starts it anew. Settings may change at any time and count for what is born from then on. Sizes and ways are in
/// points of the node; two numbers are a range to choose from.
/// <code>&lt;Particles rate="6" loops="yes" lifetime="2 3" speed="0.4 0.7" spread="30" size="0.3" sizes="0.5 1.6"
/// colors="FFFFFF00 FFFFFFA0 FFFFFF00"/></code>
/// </summary>
public sealed partial class Particles : Renderer
{
    /// <summary>The two ways to paint them. Their names are known to code that fades whole effects.</summary>
    public const string AdditiveShader = "Legacy Shaders/Particles/Additive", SmokeShader = "Shader Forge/smoke";

    // ---- how many

    /// <summary>Born per second, times the factor.</summary>
    public float Rate, RateFactor = 1;

    /// <summary>Born at once, at each of these seconds of a cycle.</summary>
    public int Burst;
    public float[] BurstAt = [0];

    /// <summary>No more than this at a time.</summary>
    public int Most = 1000;

    /// <summary>Seconds of a cycle. Without loops there is one.</summary>
    public float Duration = 1;
    public bool Loops;
    public float Delay;

    /// <summary>Starts as if it had run for a cycle already.</summary>
    public bool Prewarm;

    /// <summary>It does not start by itself.</summary>
    public bool Waits;

    /// <summary>False: it runs on, but nothing is born.</summary>
    public bool Emits = true;

    // ---- where

    /// <summary>They are born in a box around the node, in a circle, or both.</summary>
    public Vector2 Area;
    public float Radius;

    /// <summary>Instead of one node's place, any of these: x and y in turns.</summary>
    public float[] Places = [];

    /// <summary>Where they fly, in degrees: 0 right, 90 up; and how wide the cone is.</summary>
    public float Direction = 90, Spread = 360;

    /// <summary>How tall things are that lie on the ground: 0.53 in the town, where a circle looks like that from above.</summary>
    public float Flat = 1;

    /// <summary>They stay behind when the node moves.</summary>
    public bool Loose;

    // ---- how they live

    public float[] Lifetime = [1], Speed = [1], Size = [0.2f], Angle = [0];

    /// <summary>Degrees a second.</summary>
    public float[] Spin = [0];

    /// <summary>How the size changes over a life: factors, evenly spread.</summary>
    public float[] Sizes = [1];

    public Color StartColor = Color.White;

    /// <summary>Each takes one of these by chance.</summary>
    public Color[] Tints = [];

    /// <summary>How the colour changes over a life, evenly spread.</summary>
    public Color[] Colors = [];

    /// <summary>Units per second, gained every second.</summary>
    public Vector2 Gravity;

    /// <summary>Share of the speed that air takes in a second.</summary>
    public float Drag;

    /// <summary>Swings to the sides as it goes: how far, and how often a second.</summary>
    public float Sway, SwayRate = 0.5f;

    /// <summary>Turns over in the air, so many times a second.</summary>
    public float Flutter;

    /// <summary>Each shows one of these by chance; none is a soft dot.</summary>
    public Sprite[] Sprites = [];

    /// <summary>Each shows all of them in turn, so many a second.</summary>
    public float FrameRate;

    /// <summary>Light adds up.</summary>
    public bool Additive;

    double _time;
    float _due;
    bool _playing;

    /// <summary>Alive now.</summary>
    public int Count => _count;

    public bool IsPlaying => _playing;

    /// <summary>It has finished and nothing is left of it. One that loops never is.</summary>
    public bool IsStopped => !_playing && _count == 0;

    public void Play()
    {
        if (_playing) return;
        (_playing, _time, _due) = (true, -Delay, 0);
        if (!Prewarm || !Loops) return;
        const float step = 1 / 15f;
        for (float time = 0; time < Duration; time += step) Advance(step);
    }

    /// <summary>Nothing more is born; what lives runs out.</summary>
    public void Stop() => _playing = false;

    /// <summary>What lives is gone at once.</summary>
    public void Clear() => _count = 0;

    /// <summary>Stopped and empty: the next play begins anew.</summary>
    public void Rewind()
    {
        Stop();
        Clear();
    }

    protected override void OnCreated()
    {
        if (Material is not null) return;
        // Half of everything is plain light, so that an effect can also be made brighter than it is.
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

    /// <summary>One number is always that, two are a range.</summary>
    static float Pick(float[] range) =>
        range switch { [] => 0, [var one] => one, [var from, var to, ..] => float.Lerp(from, to, Luck.Dice.NextSingle()) };
}
