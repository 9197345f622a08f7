namespace Town;

/// <summary>Two buttons that change a number. Held, they run faster and faster.</summary>
/// <param name="change">Gets the step, with its sign.</param>
public sealed class HeldAmount(Action<int> change)
{
    const float FIRST_REPEAT = 0.3f, NEXT_REPEAT = 0.1f;

    /// <summary>1 while the one is held, -1 for the other, 0 for none.</summary>
    int _direction;
    float _time;

    /// <summary>Steps made since it is held.</summary>
    int _count;

    public void Listen(Node add, Node reduce)
    {
        EventListener.Get(add).onPress = (_, isDown) => Press(1, isDown);
        EventListener.Get(reduce).onPress = (_, isDown) => Press(-1, isDown);
    }

    /// <summary>A hold that was cut off by the end of its window is over.</summary>
    public void LetGo() => _direction = 0;

    void Press(int direction, bool isDown)
    {
        if (_direction != 0 && _direction != direction) return;
        (_direction, _time, _count) = (isDown ? direction : 0, 0, 0);
        if (isDown) change(direction);
    }

    /// <summary>In every fixed step.</summary>
    public void Run()
    {
        if (_direction == 0 || (_time += Clock.FixedDelta) < FIRST_REPEAT) return;
        _time = FIRST_REPEAT - NEXT_REPEAT;
        change(_direction * StepAfter(_count++));
    }

    /// <summary>Ten steps of each size.</summary>
    public static int StepAfter(int count) => (count / 10) switch { 0 => 1, 1 => 10, 2 => 100, 3 => 1000, _ => 10000 };
}
