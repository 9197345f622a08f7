namespace Town;

/// <summary>The event bus: sends events to anybody in the client who listens, so that sender and listener needn't know each other. The
/// names are in <see cref="EventConfig"/>.</summary>
public sealed class EventManager
{
    public delegate void EventHandler(object?[] all_params);

    readonly Dictionary<string, List<EventHandler>> event_handlers = [];

    public static EventManager Instance { get; } = new();

    /// <summary>A handler registered twice is called twice.</summary>
    public void RegisterEvent(string event_name, EventHandler event_handler)
    {
        event_handlers.GetOrAdd(event_name).Add(event_handler);
    }

    /// <summary>Removes the first handler with the same object and method.</summary>
    public void UnRegisterEvent(string event_name, EventHandler event_hander)
    {
        if (event_handlers.TryGetValue(event_name, out var handlers)) handlers.Remove(event_hander);
    }

    /// <summary>
    /// Calls all handlers of an event. A handler that is registered meanwhile is called, too; if one is removed meanwhile,
    /// the next one may be skipped.
    /// </summary>
    public void PostEvent(string event_name, params object?[] all_params)
    {
        if (!event_handlers.TryGetValue(event_name, out var handlers)) return;
        for (int i = 0; i < handlers.Count; i++) handlers[i](all_params);
    }

    public void Destroy() => event_handlers.Clear();
}
