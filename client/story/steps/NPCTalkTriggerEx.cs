namespace Town;

/// <summary>A line in a bubble over the speaker, who turns to the listener.</summary>
public sealed class NPCTalkTriggerEx : BubbleTrigger
{
    /// <summary>The room that a bubble needs to be seen whole, in units of the canvas: to each side, above and below.</summary>
    const float WIDE = 260, HIGH = 210, LOW = 60;

    static readonly NPCTalkAnimationType[] all_dirs =
        [NPCTalkAnimationType.Right, NPCTalkAnimationType.Forward, NPCTalkAnimationType.Left, NPCTalkAnimationType.Back];

    public int resource_id;
    public NPCTalkAnimationType talk_anim_type;

    /// <summary>Whom the speaker turns to; 0 to stay as they stand.</summary>
    public int faceto_resource_id;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (!is_end) StartRoutine(WaitFor(() => npc_talk_ui.Piece is not null, "the speech bubble"));
    }

    protected override void Say(Node bubble)
    {
        if (faceto_resource_id > 0 && !TurnTo()) return;
        Say(bubble, resource_id, talk_anim_type);
        BringIntoView();
    }

    bool TurnTo()
    {
        var map = MapManager.Instance;
        if (map.GetActorObjectData(resource_id) is not { mBaseGameObject: { } speaker })
            Log.Error($"npc 没有预先摆放在场景里, npc_id 是 {resource_id}, Trigger是 {Node.Name}"); // whoever speaks isn't on this map
        else if ((map.GetActorObjectData(faceto_resource_id) ?? map.GetObjectDataByResourceID(faceto_resource_id)) is not { } listener)
            Log.Error($"地图中没有找到对应的物体， 查找的faceto_resource_id是 {faceto_resource_id}");
        else
        {
            // The listener may not have come out of the door yet.
            var there = listener.mBaseGameObject.OrNull()?.GetCenterWorldPos().xy()
                ?? MapManager.Logic2WorldPos(listener.logic_pos.vector2);
            talk_anim_type = Towards(there - speaker.GetCenterWorldPos().xy());
            return true;
        }
        OnEndTrigger();
        return false;
    }

    /// <summary>The pose that looks along a way across the screen.</summary>
    public static NPCTalkAnimationType Towards(Vector2 way) =>
        all_dirs[(int)MathF.Round((MathF.Atan2(way.Y, way.X) / MathF.PI - 0.25f) * 2 + 2) % 4];

    /// <summary>Moves the map to the speaker, as the player can't do so during a talk. If possible, one view holds all who talk,
    /// so that it doesn't jump to and fro with every line.</summary>
    void BringIntoView()
    {
        if (Live(resource_id) is not { } speaker) return;
        var eye = MapCameraController.instance;
        var half = new Vector2(GUIManager.Instance.canvasScaler?.width ?? 0, GUIManager.Instance.canvasScaler?.height ?? 0) / 2;
        var bubbles = Company().Select(Live).OfType<BaseGameObject>().Prepend(speaker)
            .Select(static live => NpcTalkHudEx.Above(live).xy()).ToArray();
        if (bubbles.All(IsSeen)) return;
        Vector2 low = bubbles.Aggregate(Vector2.Min), high = bubbles.Aggregate(Vector2.Max),
            room = 2 * half - new Vector2(2 * WIDE, HIGH + LOW);
        float wider = eye.max_z_distance / eye.ZDistance;
        if (Fits(1)) Look(1, ZoomType.Stay);
        else if (IsSeen(bubbles[0])) return;
        else if (Fits(wider)) Look(wider, ZoomType.Out);
        else eye.TweenCameraPos(speaker.GetCenterWorldPos(), null, ZoomType.Stay);

        bool IsSeen(Vector2 place) => MathF.Abs(place.X) < half.X - WIDE && place.Y < half.Y - HIGH && place.Y > LOW - half.Y;

        bool Fits(float zoom) => high.X - low.X <= room.X * zoom && high.Y - low.Y <= room.Y * zoom;

        void Look(float zoom, ZoomType type)
        {
            var middle = (low + high) / 2 + new Vector2(0, (HIGH - LOW) / 2 * zoom);
            eye.TweenCameraPos(eye.main_camera.Node.Position + new Vector3(middle * eye.ZDistance / half.Y, 0), null, type);
        }
    }

    static BaseGameObject? Live(int who) => MapManager.Instance.GetObjectDataByResourceID(who, find_in_fog: true)?.mBaseGameObject.OrNull();

    /// <summary>Who speaks before and after this line, as long as the talk lasts.</summary>
    IEnumerable<int> Company() =>
        trigger_manager.triggers.Skip(trigger_manager.current_trigger_index + 1).TakeWhile(static step => step.IsTalkTrigger())
            .Concat(trigger_manager.TalkSoFar).OfType<NPCTalkTriggerEx>().Select(static line => line.resource_id);

    public override void OnEndTrigger()
    {
        StopAllRoutines();
        base.OnEndTrigger();
    }
}
