using System.Collections;

namespace Town;

/// <summary>Takes the player to another map.</summary>
public sealed class GotoMapTrigger : StoryTrigger
{
    /// <summary>Seconds after which the map should be there, even over a slow connection.</summary>
    const float LONGEST_WAY = 60;

    public string mapId = "";

    /// <summary>Whether the next step begins at once, on the old map.</summary>
    public bool end_on_enter;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (moduleMap.curMapId == mapId)
        {
            OnEndTrigger();
            return;
        }
        if (end_on_enter) OnEndTrigger();
        else moduleMap.RegistListener(ModuleMap.EVENT_MAP_INIT_FINISH, _OnEnterMap);
        if (RequestGotoMap()) StartRoutine(GiveUpLater());
        else OnEndTrigger();
    }

    /// <summary>Sets out, and returns whether the player may go there. If the map is locked or finished, or needs a higher level, a message
    /// says so.</summary>
    bool RequestGotoMap()
    {
        int id = mapId.ToInt();
        var row = moduleTpl.GetMapTpl(mapId);
        int status = MapChapterDataManager.Instance.GetMapStatusByID(id);
        switch (row?.type)
        {
            case QMConfig.MAP_TYPE_NORMAL when status == QMConfig.MAP_STATUS_LOCKED:
                ShowTip("ui.unavailable.2", "map_locked_tips");
                return false;
            case QMConfig.MAP_TYPE_NORMAL when status == QMConfig.MAP_STATUS_DONE:
                ShowTip("map.finish.tips", "map_finish_tips");
                return false;
            case QMConfig.MAP_TYPE_LIMIT when moduleUser.GetLevel() < row.unlockLevel:
                ShowTip("ui.requires.level", "stage_unlock_level", row.unlockLevel);
                return false;
            case QMConfig.MAP_TYPE_NORMAL when status != QMConfig.MAP_STATUS_UNLOCK:
            case QMConfig.MAP_TYPE_EVENT when ModuleMap.IsAwaited(mapId):
                return false;
            case QMConfig.MAP_TYPE_HOME or QMConfig.MAP_TYPE_NORMAL or QMConfig.MAP_TYPE_LIMIT or QMConfig.MAP_TYPE_EVENT
                    or QMConfig.MAP_TYPE_NPC_LIMIT:
                MapChapterDataManager.Instance.RequestSwitchMap(id);
                GUIManager.Instance.HideLayout(LayoutType.ChapterView);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Shows a message that stays while the main menu comes back.</summary>
    static void ShowTip(string text, string key, params object[] values)
    {
        SoundManager.Instance.PlayEffect("cant_use");
        GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n(text, values), key, "FFFFFF");
    }

    IEnumerator GiveUpLater()
    {
        yield return Wait.Seconds(LONGEST_WAY);
        OnEndTrigger();
    }

    void _OnEnterMap(string name, object?[] args)
    {
        if (args is [var map, ..] && $"{map}" == mapId) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        moduleMap.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, _OnEnterMap);
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => moduleMap?.RemoveListener(ModuleMap.EVENT_MAP_INIT_FINISH, _OnEnterMap);
}
