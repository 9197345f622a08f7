using System.Collections;

namespace Town;

/// <summary>The camera glides to where the player and the thing of the story can both be seen.</summary>
public sealed class RiftCameraMoveTrigger : CameraGlide
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        Glide(MapCamera.main_camera.Node.Position.xy(), moduleRift.cameraEndPos);
    }
}

/// <summary>The player walks to the thing of the story.</summary>
public sealed class RiftNPCMoveTrigger : StoryTrigger
{
    public bool end_on_enter, force_move;

    /// <summary>Cells a second.</summary>
    public float speed = 5;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (MapManager.Instance.CurPlayerGameobject.OrNull() is { } player) StartRoutine(Walk(player));
        if (end_on_enter || MapManager.Instance.CurPlayerGameobject.OrNull() is null) OnEndTrigger();
    }

    IEnumerator Walk(ActorGameObject player)
    {
        const float FAR = 15; // beyond this the player fades out and is there at once
        yield return WaitFor(() => !player.Exists() || player.mAnimator is not null, "the player's model");
        yield return Walks.Walk(player, new(-1, -1), moduleRift.moveEndPos, speed, force_move, FAR, force_flash: false);
        if (!end_on_enter) OnEndTrigger();
    }
}

/// <summary>A line in a bubble over the thing of the story, or over the player, who turns to it.</summary>
public sealed class RiftNPCTalkTriggerEx : BubbleTrigger
{
    public enum TalkerType { CurPlayer, EventTarget }

    public TalkerType talker;

    protected override void Say(Node bubble)
    {
        var target = MapManager.Instance.GetGameObjectData(moduleRift.eventTargetId.ToInt());
        var player = MapManager.Instance.CurPlayerGameobject.OrNull();
        if (target is null || (talker == TalkerType.CurPlayer && player is null))
        {
            Log.Error("触发了RiftNPCTalkingTriggerEx但秘境事件目标对象Id为空");
            OnEndTrigger();
            return;
        }
        var way = target.mBaseGameObject is { } live && player is not null
            ? (live.GetCenterWorldPos() - player.GetCenterWorldPos()).xy()
            : default;
        bool isThing = talker == TalkerType.EventTarget;
        var pose = !isThing ? NPCTalkTriggerEx.Towards(way)
            : target.type == OBJECT_TYPE.ACTOR ? NPCTalkTriggerEx.Towards(-way)
            : NPCTalkAnimationType.Empty;
        Say(bubble, isThing ? target.resource_id : player!.m_data.resource_id, pose);
    }
}

/// <summary>The light narrows around the thing of the story.</summary>
public sealed class RiftSpotlightFadeinTrigger : DarknessTrigger
{
    /// <summary>A share of the screen.</summary>
    public float radius = 0.4f;
    public float duration = 0.5f;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        var middle = Camera.Main.OrNull() is { } camera
            ? camera.ToScreen(new(moduleRift.cameraEndPos, 0)).xy() / new Vector2(Screen.Width, Screen.Height)
            : new(0.5f);
        StoryMask.FadeIn(radius, middle.X, middle.Y, duration, over_ui: false);
        EndAfter(MathF.Max(1, duration));
    }
}

/// <summary>The light is back.</summary>
public sealed class RiftSpotlightFadeoutTrigger : SpotlightFadeoutTrigger;
