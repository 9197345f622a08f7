namespace Town;

/// <summary>Receives the platform's answers on any thread. On the game's thread, each goes to the last caller who asked for it.</summary>
public sealed class AndroidVexaPlatformCallBack
{
    /// <summary>An answer without a question: the player has opened the game through a link.</summary>
    const string LINK = "deepLinkResponse";

    /// <summary>Answers whose values aren't logged, as they contain tickets.</summary>
    static readonly string[] Secret = ["sdkLoginResponse", "sdkSwitchAccountResponse"];

    readonly Dictionary<string, PlatformSDK.Callback> _dict = [];

    public void SetCallback(string name, PlatformSDK.Callback callback)
    {
        lock (_dict) _dict[name] = callback;
    }

    /// <param name="args">Null, like an empty list, is an answer without a value.</param>
    public void _Call(string name, params object?[]? args)
    {
        args ??= [];
        Log.Info($"Android SDK answers: {name}({(Secret.Contains(name) ? args.FirstOrDefault() : string.Join(",", args))})");
        if (name == LINK) moduleSDK.ProcessDeepLink($"{args.FirstOrDefault()}");
        else if (TaskManager.instance.OrNull() is { } queue) queue.AddMainThreadTasks(Answer);
        else
        {
            Log.Warning($"{name} is handled at once because there is no TaskManager");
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
