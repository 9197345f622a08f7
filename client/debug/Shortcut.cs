using System.Collections;

namespace Town;

/// <summary>Ways for scripted players that nobody else can go.</summary>
[OnlyPatched]
static class Shortcut
{
    /// <summary>Whoever has agreed before goes from the title straight into the game.</summary>
    public static void ThroughTheTitle() => Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1);

    /// <summary>The panel for testers, and a key that the server takes: both read it from this file.</summary>
    public static void ToTheTools()
    {
        string file = FileManager.Instance.GetWriteablePath() + "debug.json";
        if (!File.Exists(file))
            File.WriteAllText(file,
                Json.Write(new QMDebugData.DebugSettingData { gmKey = Luck.Dice.GetHexString(TesterSign.KEY_LENGTH, lowercase: true) }));
        if (!CoroutineManager.instance.Exists()) return; // the start will find it
        ZOZire.isDebugVersion = QMDebugData.InitData();
        csGMLayout.Create().Forget();
    }

    /// <summary>Onto a map, from wherever the player is.</summary>
    public static IEnumerator ToMap(int id)
    {
        bool isThere = false;
        void Arrive(string name, object?[] param) => isThere = true;
        yield return Wait.Until(static () => ZOZire.moduleMap is not null);
        ZOZire.moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
        if (!ZOZire.moduleMap.hasEntered) yield return Wait.Until(() => isThere);
        if (ZOZire.moduleMap.curMapId != $"{id}")
        {
            isThere = false;
            ZOZire.moduleMap.SwitchMap($"{id}", force: true);
            yield return Wait.Until(() => isThere);
        }
        ZOZire.moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
    }

    /// <summary>Quits, sleeps, and comes back into town the next day.</summary>
    public static IEnumerator Sleep()
    {
        yield return Later(DAY).AsEnum();
        var yesterday = ZOZire.moduleMap;
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        yield return Wait.Until(() => ZOZire.moduleMap is { hasEntered: true } today && today != yesterday);
    }

    /// <summary>Lets that many seconds pass at once, and the game goes on.</summary>
    public static async Task Later(int seconds) => await ZOZire.moduleNet.PostsAsync(QMConfig.URLS_DEBUG("ahead"), new { seconds });

    /// <summary>The connection ends with the next request, when it has been carried out.</summary>
    public static async Task CutTheLine() => await ZOZire.moduleNet.PostsAsync(QMConfig.URLS_DEBUG("cut"), new { });

    /// <summary>The camera over an object of the map.</summary>
    public static IEnumerator ToObject(int id)
    {
        if (MapManager.Instance.GetGameObjectData(id)?.mBaseGameObject is { } live)
        {
            var eye = live.GetCenterWorldPos();
            MapCameraController.instance.SetCameraXYPosition(eye.X, eye.Y);
        }
        yield return null;
    }
}
