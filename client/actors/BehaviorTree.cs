namespace Town;

/// <summary>Decides, over and over, what a character does by himself.</summary>
public sealed class BehaviorTree : Component
{
    public void Set(string name, object value) { }
}
