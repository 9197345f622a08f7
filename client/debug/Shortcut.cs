using System.Collections;

namespace Town;

/// <summary>Shortcuts that only scripted players can take.</summary>
[OnlyPatched]
static class Shortcut
{
    /// <summary>Accepts the agreement, so that the title screen leads straight into the game.</summary>
    public static void ThroughTheTitle() => Preferences.Set(UserAgreementView.ANSWER, 1);

    /// <summary>Opens the panel for testers. The panel and the server read the key that they share from the file
    /// that this writes.</summary>
    public static void ToTheTools()
    {
        string file = FileManager.Instance.GetWriteablePath() + "debug.json";
        if (!File.Exists(file))
            File.WriteAllText(file,
                Json.Write(new QMDebugData.DebugSettingData { gmKey = Luck.Dice().GetHexString(TesterSign.KEY_LENGTH, lowercase: true) }));
        if (!CoroutineManager.instance.Exists()) return; // the start will find it
        isDebugVersion = QMDebugData.InitData();
        csGMLayout.Create().Forget();
    }

    /// <summary>Takes the player to a map from wherever they are.</summary>
    public static IEnumerator ToMap(int id)
    {
        bool isThere = false;
        void Arrive(string name, object?[] param) => isThere = true;
        yield return Wait.Until(static () => moduleMap is not null);
        moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
        if (!moduleMap.hasEntered) yield return Wait.Until(() => isThere);
        if (moduleMap.curMapId != $"{id}")
        {
            isThere = false;
            moduleMap.SwitchMap($"{id}", force: true);
            yield return Wait.Until(() => isThere);
        }
        moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
    }

    /// <summary>Restarts the client a day later, as if the player had quit and come back.</summary>
    public static IEnumerator Sleep()
    {
        yield return Later(DAY).AsEnum();
        var yesterday = moduleMap;
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        yield return Wait.Until(() => moduleMap is { hasEntered: true } today && today != yesterday);
    }

    /// <summary>Lets this many seconds pass at once, while the game goes on.</summary>
    public static async Task Later(int seconds) => await moduleNet.PostsAsync(QMConfig.URLS_DEBUG("ahead"), new { seconds });

    /// <summary>Makes the server close the connection after it has carried out the next request.</summary>
    public static async Task CutTheLine() => await moduleNet.PostsAsync(QMConfig.URLS_DEBUG("cut"), new { });

    /// <summary>Moves the camera over an object on the map.</summary>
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
