using System.Numerics;

namespace Town.Engine;

/// <summary>A window onto a larger content that follows the finger, glides on and gives a little at its ends.</summary>
public sealed class ScrollArea : Component
{
    public Node? Content;
    public bool Horizontal, Vertical = true;
    public bool Glides = true;

    /// <summary>Content units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Every move of the content.</summary>
    public event Action<Vector2>? Moved;

    public void StopMovement() => Velocity = Vector2.Zero;

    internal void RaiseMoved(Vector2 at) => Moved?.Invoke(at);
}

/// <summary>Reports only real changes, those made by code too.</summary>
public sealed class Slider : Component
{
    [Authored] float _value;

    public float Min, Max = 1;
    public Node? Fill;

    public event Action<float>? Changed;

    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, Min, Max);
            if (_value == value) return;
            _value = value;
            Changed?.Invoke(value);
        }
    }
}

/// <summary>On or off. Reports only real changes, those made by code too.</summary>
public sealed class Toggle : Component
{
    [Authored] bool _on;

    /// <summary>False: a tap does not flip it, code still may.</summary>
    public bool Interactive = true;
    public ToggleGroup? Group;

    /// <summary>Shown while it is on.</summary>
    public Node? Mark;

    public event Action<bool>? Changed;

    public bool On
    {
        get => _on;
        set
        {
            if (_on == value) return;
            _on = value;
            Changed?.Invoke(value);
        }
    }
}

/// <summary>Exactly one of its toggles is on.</summary>
public sealed class ToggleGroup : Component;

/// <summary>One line to write in.</summary>
public sealed class TextInput : Component
{
    [Authored] string _text = "";

    public Text? Shown;
    public Text? Placeholder;
    public int MostLetters;

    /// <summary>Every change; the handler may set the text anew.</summary>
    public event Action<string>? Changed;
    public event Action<string>? Ended;

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value) return;
            _text = value;
            Changed?.Invoke(value);
        }
    }

    internal void RaiseEnded() => Ended?.Invoke(Text);
}
