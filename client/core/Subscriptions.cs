namespace Town;

/// <summary>What a window or something on the map listens to, so that it can let go of all of it at once.</summary>
public sealed class Subscriptions
{
    Action? _ends;

    public void Add(ModuleBase module, string name, ModuleBase.Listener listener)
    {
        module.RegistListener(name, listener);
        _ends += () => module.RemoveListener(name, listener);
    }

    public void Add(string name, EventManager.EventHandler listener)
    {
        EventManager.Instance.RegisterEvent(name, listener);
        _ends += () => EventManager.Instance.UnRegisterEvent(name, listener);
    }

    public void Clear()
    {
        _ends?.Invoke();
        _ends = null;
    }
}
