namespace Town;

/// <summary>Takes requests of old scripts, but no longer sends them. The game itself uses <see cref="ModuleNet"/>.</summary>
[ForScripts]
public sealed class NetworkManager
{
    public static NetworkManager Instance => field ??= new();

    public void Request(string action, WWWParam? param, Action<string>? success_callback, Action<string>? failed_callback) =>
        Log.Info($"<color=red>skip</color> {action}\n");
}

/// <summary>The fields of a request of old scripts.</summary>
[ForScripts]
public sealed class WWWParam
{
    public Dictionary<string, string> param => field ??= [];

    public void AddField(string fieldName, string value) => param[fieldName] = value;

    public void AddField(string fieldName, int value) => AddField(fieldName, value.ToString());
}
