namespace Town.Engine;

public enum ParameterKind { Bool, Float, Int, Trigger }

/// <summary>
/// An animation state machine, which says what clip plays when: states, what leads from one to another, and the parameters that decide it.
/// Many animators share one. <see cref="MachineReader"/> reads it from text.
/// </summary>
public sealed class Machine : EngineObject
{
    public IReadOnlyDictionary<string, (ParameterKind Kind, float Value)> Parameters { get; init; } =
        new Dictionary<string, (ParameterKind, float)>();

    /// <summary>It begins with the first.</summary>
    public State[] States { get; init; } = [];

    /// <summary>Ways out of every state but the one they lead to. They come after the state's own.</summary>
    public Way[] Ways { get; init; } = [];

    /// <summary>Clips for models that have none of that name themselves.</summary>
    public ClipSet? Clips { get; init; }

    public State? Find(string name) => States.FirstOrDefault(state => state.Name == name);
}

/// <param name="By">The parameters that choose among its poses.</param>
public sealed record State(string Name, string[] By, Pose[] Poses)
{
    public State(string name, string clip) : this(name, [], [new(clip, [])]) { }

    public float Speed { get; init; } = 1;
    public Way[] Ways { get; init; } = [];
    public StateScript[] Scripts { get; init; } = [];
}

/// <summary>A clip of a state, and the values it is meant for: the nearest one is played.</summary>
public sealed record Pose(string Clip, float[] At);

/// <summary>A transition to another state.</summary>
/// <param name="AtEnd">Not before the clip has played once.</param>
public sealed record Way(string To, Condition[] When, bool AtEnd = false);

/// <summary>Whether a parameter is less than (-1), equal to (0) or more than (1) a value; with Not, the opposite.</summary>
public sealed record Condition(string Parameter, int Order, float Value, bool Not = false)
{
    public bool Holds(float value) => (value.CompareTo(Value) == Order) != Not;
}

/// <summary>Code that runs with a state. All animators of the machine share it, so it keeps nothing but its settings.</summary>
public abstract class StateScript
{
    public virtual void OnEnter(Animator animator) { }
    public virtual void OnStep(Animator animator) { }
    public virtual void OnExit(Animator animator) { }
}
