/*
 * Shows one line of a conversation in the talk window and hangs a sign over whoever has it on the
 * map. Entering starts a routine that puts up the sign and fills the window, and touches count
 * only once that routine is through. Until then and afterwards, each late update moves the sign
 * along with game_data, which is null whenever there is nobody to follow. A touch either completes
 * the text or ends the step, which hides sign and window before the base class is told.
 */
using System.Collections;

namespace Town;

/// <summary>A line in the talk window. A small sign hangs over the speaker, who may be anywhere on the map.</summary>
public sealed class NPCTalkTrigger : StoryTrigger
{
    const float OPENING = 0.5f, CLOSING = 0.2f;

    /// <summary>Who or what has the sign, and who speaks in the window; if the second is below 1, it is the same.</summary>
    public int resource_id, talk_npc_id;
    public NPCTalkAnimationType talk_anim_type;
    public string talk_text = "";
    public int left_npc_id, right_npc_id;

    readonly PooledHud npc_talk_ui = new("npc_talk_ui");
    BaseGameObjectData? game_data;

    /// <summary>False while the window is still opening: touches come too early then.</summary>
    bool _takesTouches;

    /// <summary>
    /// With resource_id 7 and talk_npc_id 0, 7 speaks in the window; with talk_npc_id 9, 9 speaks
    /// there while the sign stays with 7.
    /// </summary>
    int Speaker => talk_npc_id < 1 ? resource_id : talk_npc_id;

    public override bool IsTalkTrigger() => true;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        game_data = null;
        _takesTouches = false;
        StartRoutine(EnterCo());
    }

    IEnumerator EnterCo()
    {
        npc_talk_ui.Show(static hud => hud.TalkPanel, Mark);
        bool isOpen = false;
        GUIManager.Instance.ShowLayout(LayoutType.NPCTalkView, window =>
        {
            if (window is not NPCTalkView talk) return;
            talk.SetData(left_npc_id, right_npc_id, Speaker, talk_text);
            GUIManager.Instance.HideLayouts([LayoutType.NPCTalkView], immediately: true);
            isOpen = true;
        });
        yield return Wait.Seconds(OPENING);
        // Both waits must pass: opening takes at least OPENING seconds, and longer if the window
        // hasn't been given its text by then.
        yield return WaitFor(() => isOpen, "the talk window");
        _takesTouches = true;
    }

    void Mark(Node sign)
    {
        var map = MapManager.Instance;
        game_data = map.GetObjectDataByResourceID(resource_id) ?? map.GetObjectDataByResourceID(resource_id, find_in_fog: true);
        sign.SetActive(game_data is not null);
        if (game_data is null)
        {
            Log.Error($"找不到地图数据， resource_id 是 {resource_id}"); // it isn't on this map
            return;
        }
        Follow();
        // Mirrors the sign by the stored style; for a live actor, the facing direction replaces
        // this below.
        sign.LocalScale = new(game_data.style == 0 ? 1 : -1, 1, 1);
        if (!game_data.mBaseGameObject.Exists()) return;
        if (game_data.type != OBJECT_TYPE.ACTOR) return;
        if (game_data.mBaseGameObject is not ActorGameObject actor)
        {
            Log.Error($"NPCTalkTrigger: {Node.Name} -->> actorObj is null, resource_id is  {resource_id}");
            return;
        }
        actor.StartNpcTalk(talk_anim_type);
        sign.LocalScale = new(actor.GetFacingDir() ? 1 : -1, 1, 1);
        if (talk_anim_type >= NPCTalkAnimationType.Forward) trigger_manager.AddTalkActorList(resource_id);
    }

    protected override void LateUpdate() => Follow();

    protected override void OnDisabled() => npc_talk_ui.Hide();

    void Follow()
    {
        // Late updates also come before the sign is there and after the step has let go of
        // game_data.
        if (npc_talk_ui.Piece is not { } sign || game_data is null) return;
        // Without a live object, the sign hangs over the cell stored in the data.
        sign.LocalPosition = game_data.mBaseGameObject.OrNull()
                ?.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false)
            ?? GUIManager.Instance.World2UIPostion(new(MapManager.Logic2WorldPos(game_data.logic_pos), 0));
    }

    /// <summary>The first touch completes the line, the next one goes on.</summary>
    public override void OnTouch()
    {
        if (is_ending || !_takesTouches) return;
        if (NPCTalkView.Instance is not { } window) OnEndTrigger();
        else if (window.GetTypewriterEffectExIsActive()) window.SetTypewriterEffectExFinish();
        else if (!window.IsJustComplete) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        // Further calls during the closing pause stop here; otherwise they would stop EndCo and
        // begin the pause anew.
        if (is_ending) return;
        is_ending = true;
        StopAllRoutines();
        npc_talk_ui.Hide();
        game_data = null;
        GUIManager.Instance.HideLayout(LayoutType.NPCTalkView);
        // Only a step that is neither cancelled nor inactive pauses for CLOSING seconds; the
        // others end within this call.
        if (is_cancel || !Node.Active) base.OnEndTrigger();
        else StartRoutine(EndCo());
    }

    IEnumerator EndCo()
    {
        yield return Wait.Seconds(CLOSING);
        base.OnEndTrigger();
    }
}
