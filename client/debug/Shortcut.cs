using System.Globalization;
using System.Reflection;
using System.Collections;

namespace Town;

/// <summary>Ways for scripted players that nobody else can go.</summary>
static class Shortcut
{
    /// <summary>Onto a map, from wherever the player is; from the start through the login without its windows.</summary>
    public static IEnumerator ToMap(int id)
    {
        var login = ZOZire.moduleMap.hasEntered ? Task.CompletedTask : Login();
        yield return Wait.Until(() => login.IsCompleted);
        login.GetAwaiter().GetResult();
        bool isThere = false;
        void Arrive(string name, object?[] param) => isThere = true;
        ZOZire.moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
        MapManager.Instance.LoadMap(id, force: true);
        yield return Wait.Until(() => isThere);
        ZOZire.moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
    }

    static async Task Login()
    {
        var net = ZOZire.moduleNet;
        var auth = Json.Read<RespAuth>(await net.PostsAsync(QMConfig.URLS_AUTH, new { ticket = AppContext.GetData(QMConfig.ACCOUNT) ?? "new" }))!;
        net.serverId = auth.serverId;
        await net.Connect(auth.host, auth.randport);
        var login = await net.SendAsync<RespLogin>(new { op = "login", auth.time, auth.key, auth.passportId });
        await net.SendAsync<RespGameInit>(new { op = "gameInit", passportId = login!.passport.gId });
        await ZOZire.GameInit(null);
        Scene.Find("StartUpScreen")?.Destroy();
    }

    /// <summary>Opens a window as its feature does: by its class's own Show.</summary>
    public static void ToWindow(string name, params string[] given)
    {
        var show = AuthoredFields.TypeOf(name)?.GetMethods(BindingFlags.Static | BindingFlags.Public).FirstOrDefault(method => method.Name == "Show" && method.GetParameters().Length >= given.Length)
            ?? throw new ArgumentException($"{name} has no way to open it with that");
        show.Invoke(null, [.. show.GetParameters().Select((parameter, i) => i < given.Length ? Convert.ChangeType(given[i], parameter.ParameterType, CultureInfo.InvariantCulture) : Type.Missing)]);
    }
}
