namespace Town;

/// <summary>Where the platform's answers come in, from whatever thread. Each goes to whoever asked last for one of that name,
/// on the game's thread.</summary>
public sealed class AndroidVexaPlatformCallBack
{
    /// <summary>The player has opened the game through a link: nobody asked for it.</summary>
    const string LINK = "deepLinkResponse";

    /// <summary>Their values are tickets.</summary>
    static readonly string[] Secret = ["sdkLoginResponse", "sdkSwitchAccountResponse"];

    readonly Dictionary<string, PlatformSDK.Callback> _dict = [];

    public void SetCallback(string name, PlatformSDK.Callback callback)
    {
        lock (_dict) _dict[name] = callback;
    }

    public void _Call(string name, params object?[] args)
    {
        Log.Info($"Android SDK answers: {name}({(Secret.Contains(name) ? args.FirstOrDefault() : string.Join(",", args))})");
        if (name == LINK) ZOZire.moduleSDK.ProcessDeepLink($"{args.FirstOrDefault()}");
        else if (TaskManager.instance.OrNull() is { } queue) queue.AddMainThreadTasks(Answer);
        else
        {
            Log.Warning($"{name} is answered at once: the action queue is missing");
            Answer();
        }

        void Answer()
        {
            PlatformSDK.Callback? callback;
            lock (_dict) callback = _dict.GetValueOrDefault(name);
            callback?.Invoke(args);
            AdNetwork.Hear(name, args);
        }
    }
}
