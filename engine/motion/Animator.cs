namespace Town.Engine;

/// <summary>Plays the clips of a model: flags and numbers choose the state, or code plays one by name. What a machine does not know is ignored.</summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, float> _values = [];

    [Authored] float _speed = 1;

    public float Speed { get => _speed; set => _speed = value; }

    /// <summary>Keeps state and parameters while the node is switched off.</summary>
    public bool KeepState;

    public bool GetBool(string name) => GetFloat(name) != 0;
    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);
    public int GetInt(string name) => (int)GetFloat(name);
    public void SetInt(string name, int value) => SetFloat(name, value);
    public float GetFloat(string name) => _values.GetValueOrDefault(name);
    public void SetFloat(string name, float value) => _values[name] = value;
    public void SetTrigger(string name) => SetFloat(name, 1);

    /// <summary>Starts a state, also one that is running already, from a point between 0 and 1. It is the current one from the next step on.</summary>
    public void Play(string state, float at = 0) { }

    public bool IsState(string name) => false;
}

static class Animations
{
    public static void Run() { }
}
