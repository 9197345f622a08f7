using System.Collections;

namespace Town;

/// <summary>Ways for scripted players that nobody else can go.</summary>
static class Shortcut
{
    static LoginView? Title => ZOZire.moduleView?.GetLayout(LayoutType.LoginView) as LoginView;

    /// <summary>Onto a map, from wherever the player is; from the title as if its button had been tapped.</summary>
    public static IEnumerator ToMap(int id)
    {
        bool isThere = false;
        void Arrive(string name, object?[] param) => isThere = true;
        yield return Wait.Until(() => Title is not null || ZOZire.moduleMap?.hasEntered == true);
        ZOZire.moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
        if (Title is { } title)
        {
            title.RequestQMLogin($"{AppContext.GetData(QMConfig.ACCOUNT) ?? "new"}", 0).Forget();
            yield return Wait.Until(() => isThere);
        }
        if (ZOZire.moduleMap.curMapId != $"{id}")
        {
            isThere = false;
            MapManager.Instance.LoadMap(id, force: true);
            yield return Wait.Until(() => isThere);
        }
        ZOZire.moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, Arrive);
    }
}
