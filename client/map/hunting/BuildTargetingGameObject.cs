namespace Town;

/// <summary>An opponent on the map (a Huff) who is worn down with a wheel. Some ask the player a few questions first.</summary>
[ForBuildings(BuildType.Animal)]
public class BuildTargetingGameObject : BuildGameObject
{
    public override void OnClick()
    {
        if (!IsFree()) return;
        if (moduleUser.account is not { huntingUnlock: > 0 }
                && moduleTpl.GetMapTpl(moduleMap.curMapId) is { type: QMConfig.MAP_TYPE_NORMAL })
            moduleView.ShowStaticTipsWithId("Module.desc.NeedUnlockHuntFunc", "hunt_need_unlock");
        else if (m_data is { question_id: not "", current_question: >= 0 }) QuestionHuntingView.Show(LookAt());
        else if (!IsAnswering() && CanAim()) TargetingView.Show(LookAt());
    }

    bool IsAnswering()
    {
        if (m_data.question_id == "") return false;
        StoryDataManager.Instance.CheckFinishQuestionStory($"{GetID()}", m_data.current_question == RespQuestion.ALL_ANSWERED);
        return StoryDataManager.Instance.IsCurrentStoryPlaying();
    }

    /// <summary>Whether it can be cheered up. Some are only there to be looked at, and the player is told so.</summary>
    protected bool IsFree()
    {
        if (moduleTpl.GetMapBuildingTpl(GetConfigID()) is not { huntingCost: < 1 }) return true;
        moduleView.ShowStaticTipsWithId("Module.desc.ForbitHunt", "hunt_forbit");
        return false;
    }

    /// <summary>Whether the player can begin here: only one at a time can be cheered up.</summary>
    protected bool CanAim()
    {
        int busy = moduleMap.huntingBuildingId;
        if (busy == 0 || busy == GetID()) return true;
        moduleView.ShowStaticTipsWithId("hunting.ishunting.other");
        return false;
    }

    protected BaseGameObjectData LookAt(bool isNear = true)
    {
        var camera = MapCameraController.instance;
        if (Node.GetBelow<ObjHuntNode>() is { } aim)
            camera.MoveToScreenPosLerp(camera.GetCameraPositionByWorldPos(aim.Node.Position + aim.offset, ignoreLimit: true).xy(), isNear);
        else camera.MoveToTarget(m_data, ZoomType.In);
        return m_data;
    }
}
