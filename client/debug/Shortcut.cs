using System.Collections;

namespace Town;

/// <summary>Ways for scripted players that nobody else can go.</summary>
[OnlyPatched]
static class Shortcut
{
    /// <summary>Whoever has agreed before goes from the title straight into the game.</summary>
    public static void ThroughTheTitle() => Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1);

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

    /// <summary>Quits, sleeps, and comes back the next day.</summary>
    public static async Task Sleep()
    {
        const int A_DAY = 86400;
        await ZOZire.moduleNet.PostsAsync(QMConfig.URLS_DEBUG("ahead"), new { seconds = A_DAY });
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
    }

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
