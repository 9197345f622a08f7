namespace Town;

/// <summary>A component that listens to events, such as a window or an object on the map, and can stop listening to all
/// of them at once.</summary>
public abstract class ListeningComponent : Component
{
    Action? _ends;

    /// <summary>Listens to an event of the <see cref="EventManager"/> until the window closes, or the object leaves the map.</summary>
    protected void Listen(string name, EventManager.EventHandler heard)
    {
        EventManager.Instance.RegisterEvent(name, heard);
        _ends += () => EventManager.Instance.UnRegisterEvent(name, heard);
    }

    /// <summary>Listens to an event of a module until the window closes, or the object leaves the map.</summary>
    protected void Listen(ModuleBase module, string name, ModuleBase.Listener heard)
    {
        module.RegistListener(name, heard);
        _ends += () => module.RemoveListener(name, heard);
    }

    protected void Listen(string name, Action heard) => Listen(name, _ => heard());

    protected void Listen(ModuleBase module, string name, Action heard) => Listen(module, name, (_, _) => heard());

    internal void StopListening()
    {
        _ends?.Invoke();
        _ends = null;
    }

    protected override void OnDestroyed() => StopListening();
}
