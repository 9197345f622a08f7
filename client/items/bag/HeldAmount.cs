namespace Town;

/// <summary>A stepper: two buttons that change a number, faster and faster while they are held.</summary>
/// <param name="change">Called with each step, positive or negative.</param>
public sealed class HeldAmount(Action<int> change)
{
    const float FIRST_REPEAT = 0.3f, NEXT_REPEAT = 0.1f;

    /// <summary>1 while the first button is held, -1 for the second, 0 for neither.</summary>
    int _direction;
    float _time;

    /// <summary>How often the step has been repeated since the button was pressed.</summary>
    int _count;

    public void Listen(Node add, Node reduce)
    {
        EventListener.Get(add).onPress = (_, isDown) => Press(1, isDown);
        EventListener.Get(reduce).onPress = (_, isDown) => Press(-1, isDown);
    }

    /// <summary>Ends a hold that was cut off when its window closed.</summary>
    public void LetGo() => _direction = 0;

    void Press(int direction, bool isDown)
    {
        if (_direction != 0 && _direction != direction) return;
        _direction = isDown ? direction : 0;
        _time = 0;
        _count = 0;
        if (isDown) change(direction);
    }

    /// <summary>Repeats the step while a button is held. To be called in every fixed update.</summary>
    public void Run()
    {
        if (_direction == 0 || (_time += Clock.FixedDelta) < FIRST_REPEAT) return;
        _time = FIRST_REPEAT - NEXT_REPEAT;
        change(_direction * StepAfter(_count++));
    }

    /// <summary>Returns the size of a step: 1 for the first ten, 10 for the next ten, and so on up to 10000.</summary>
    public static int StepAfter(int count) => (count / 10) switch { 0 => 1, 1 => 10, 2 => 100, 3 => 1000, _ => 10000 };
}
