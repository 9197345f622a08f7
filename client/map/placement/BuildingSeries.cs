namespace Town;

/// <summary>Buildings put up one after another, and which way their row goes. The series ends when the bar with yes and no hides.</summary>
public sealed class BuildingSeries
{
    BaseGameObjectData? _last;

    /// <summary>The step of the first row, after the player has begun another one beside it: that one goes the same way.</summary>
    Vector2i _rowBefore;

    /// <summary>Where the game has put the next one, and how the row goes on if it stays there.</summary>
    Vector2i _offered, _stepFromThere;

    /// <summary>The way from one to the next; (0, 0) while it isn't known.</summary>
    public Vector2i Step { get; private set; }

    /// <summary>Where the last one stands; (0, 0) if there is none.</summary>
    public Vector2i Last => _last?.logic_pos ?? Vector2i.zero;

    /// <summary>Adds a building. Two that stand close together show where the player wants the next.</summary>
    public void Add(BaseGameObjectData placed)
    {
        if (_last is { } last)
        {
            var (step, size) = (placed.logic_pos - last.logic_pos, placed.GetSize());
            if (placed.logic_pos == _offered) Step = _stepFromThere;
            else if (step != Step && Math.Abs(step.x) <= size.x + 1 && Math.Abs(step.y) <= size.y + 1) (_rowBefore, Step) = (Step, step);
            if (placed.style != last.style) (Step, _rowBefore) = (Vector2i.zero, Vector2i.zero); // the row turns a corner
        }
        _last = placed;
    }

    /// <summary>Chooses the way to the next one.</summary>
    /// <param name="fits">Whether it may stand at this distance from the last.</param>
    public void Aim(Vector2i size, Func<Vector2i, bool> fits)
    {
        if (Step == Vector2i.zero && size.x != size.y)
        {
            // Fences go on at one of their ends, never beside themselves.
            var along = size.x > size.y ? new Vector2i(size.x, 0) : new Vector2i(0, size.y);
            Step = fits(along) || !fits(along * -1) ? along : along * -1;
        }
        if (_rowBefore != Vector2i.zero && !fits(Step) && fits(_rowBefore)) Step = _rowBefore;
    }

    /// <summary>Notes where the game has put the next one.</summary>
    /// <param name="way">The way there from the last one. It may lead to the other end of the row.</param>
    public void Offer(Vector2i cell, Vector2i way, Vector2i size)
    {
        if (Step == Vector2i.zero) Step = way.x == 0 || way.y == 0 ? way : new(size.x, 0);
        (_offered, _stepFromThere) = (cell, way.direction == Step.direction * -1 ? Step * -1 : Step);
    }
}
