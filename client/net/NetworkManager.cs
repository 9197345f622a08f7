namespace Town;

/// <summary>The requests of old scripts. The game itself talks through <see cref="ModuleNet"/>; here nothing is sent any more.</summary>
public sealed class NetworkManager
{
    public static NetworkManager Instance => field ??= new();

    public void Request(string action, WWWParam? param, Action<string>? success_callback, Action<string>? failed_callback) =>
        Log.Info($"<color=red>skip</color> {action}\n");
}

/// <summary>The fields of such a request.</summary>
public sealed class WWWParam
{
    public Dictionary<string, string> param => field ??= [];

    public void AddField(string fieldName, string value) => param[fieldName] = value;

    public void AddField(string fieldName, int value) => AddField(fieldName, value.ToString());
}
