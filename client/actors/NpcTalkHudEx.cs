using System.Collections;

namespace Town;

/// <summary>A speech bubble, which pops up over somebody on the map and follows them.</summary>
public class NpcTalkHudEx : Component
{
    const string BUNDLE = "layout", ASSET = "npc_talk_ui_ex";
    const float TIME = 2, PATIENCE = 3, MARGIN = 16;

    /// <summary>How much room the menu's buttons take at the bottom and at the sides of the screen.</summary>
    const float BUTTONS = 176, SIDES = 144;

    /// <summary>Seconds until the player has noticed where somebody speaks.</summary>
    const float NOTICED = 0.5f;

    /// <summary>How high the middle of a bubble is above its position.</summary>
    const float MIDDLE = 74;

    /// <summary>How far the tail keeps from each end of the bubble.</summary>
    const float CORNER = 46;

    public Text lbl_text;
    public Node spr_bg;

    /// <summary>The character who speaks; null for a building or a thing.</summary>
    public ActorGameObject? npc_obj { get; private set; }

    /// <summary>Whether a line can be read now: the speaker is on the screen, and no finger leads the player elsewhere.</summary>
    public static bool CanBeRead(BaseGameObjectData speaker) =>
        !GuideArrow.IsLeading && speaker.mBaseGameObject.OrNull() is { } live && ModuleMap.IsInSight(live);

    /// <summary>Whether somebody is speaking. Small talk waits until they have finished.</summary>
    public static bool IsSpeaking => GUIManager.Instance.HUDController?.TalkPanel.GetBelow<NpcTalkHudEx>() is not null;

    /// <summary>Whether a window or a story keeps everybody on the map from speaking.</summary>
    public static bool IsHeldBack => GUIManager.Instance.IsWindowOpen || StoryDataManager.Instance.IsCurrentStoryPlaying();

    /// <summary>Shows a line, a long one part by part. Ends early if a window opens, a story begins or no bubble can be loaded.</summary>
    public static IEnumerator Say(int resource_id, string talk_text, NPCTalkAnimationType animType = NPCTalkAnimationType.Empty)
    {
        bool hasCome = false, isOver = false;
        Node? bubble = null;
        ObjectPoolManager.Instance.GetObject(BUNDLE, ASSET, made =>
        {
            hasCome = true;
            if (made is null) return;
            if (isOver || GUIManager.Instance.HUDController is not { } hud)
                ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, made, is_ui: true);
            else
            {
                bubble = made;
                hud.Hide3DTips(); // the player may just have asked for the speaker's name
                made.SetParent(hud.TalkPanel, keepPlace: false);
                var said = made.Get<NpcTalkHudEx>()!;
                said.SetData(resource_id, talk_text, animType);
                float end = 0;
                foreach (string part in Reading.Parts(UtilsFunc.I18n(talk_text), TIME))
                {
                    After(end, () => said.lbl_text.Value = part);
                    end += MathF.Max(TIME, NOTICED + Reading.Seconds(part));
                }
                After(end, End); // the routine may have been stopped by then
            }
        }, is_ui: true);
        for (float waited = 0; !isOver; waited += Clock.Delta)
        {
            bool isThere = bubble is not null, mayCome = !hasCome && waited < PATIENCE;
            if ((!isThere && !mayCome) || IsHeldBack) break;
            yield return null;
        }
        End();

        void After(float seconds, Action next)
        {
            if (seconds == 0) next();
            else TimerManager.Instance.DelayCallFunc(_ => { if (!isOver) next(); }, seconds);
        }

        void End()
        {
            if (!isOver && bubble.Exists()) ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, bubble, is_ui: true);
            isOver = true;
        }
    }

    public void SetData(int resource_id, string talk_text, NPCTalkAnimationType animType)
    {
        var data = MapManager.Instance.GetObjectDataByResourceID(resource_id)
            ?? MapManager.Instance.GetObjectDataByResourceID(resource_id, find_in_fog: true);
        npc_obj = data?.mBaseGameObject as ActorGameObject;
        spr_bg.LocalScale = new(npc_obj?.GetFacingDir() ?? true ? 1 : -1, 1, 1);
        if (data?.mBaseGameObject is { } live) StandOver(live);
        else Log.Error($"找不到地图数据， resource_id 是 {resource_id}"); // it isn't on this map
        npc_obj?.StartNpcTalk(animType);
        lbl_text.Value = UtilsFunc.I18n(talk_text);
        Mark(null);
        Tweens.Kill(Node);
        Node.LocalScale = Vector3.Zero;
        Node.Scale(1, 0.2f).SetEase(Ease.OutBack);
        Node.LocalAngles = new(0, 0, 3);
        Node.LocalRotate(Vector3.Zero, 0.04f).SetLoops(5, LoopKind.BackAndForth);
    }

    /// <summary>Marks a line of a story with the speaker's name, and with a hopping sign, as it waits for a tap.</summary>
    /// <param name="name">Null for small talk, which has neither.</param>
    public void Mark(string? name)
    {
        if (spr_bg.Parent is not { } bubble) return;
        bubble.Find("speaker")?.Get<Text>()?.Value = name ?? "";
        bubble.Find("speaker")?.SetActive(name is not (null or ""));
        bubble.Find("more")?.SetActive(name is not null);
    }

    /// <summary>Returns the place above somebody where their bubble belongs, as a position on the canvas.</summary>
    public static Vector3 Above(BaseGameObject live) =>
        live.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);

    static bool HasMenu => moduleView.GetLayout(GUIManager.Instance.MainMenuType) is not null;

    /// <summary>Returns the place for a bubble. If the speaker is on the screen, all of the bubble is; if not, none of it is.</summary>
    /// <param name="hangs">Whether the bubble hangs from the speaker's feet, as there is no room above them.</param>
    Vector3 PlaceOver(BaseGameObject live, out bool hangs)
    {
        var place = Above(live);
        hangs = false;
        float top = GUIManager.CanvasHeight / 2, edge = top * Screen.Width / Screen.Height, half = spr_bg.Rect.Width / 2,
            room = edge - (HasMenu ? SIDES : MARGIN) - half;
        if (MathF.Abs(place.X) >= edge) return place with { X = place.X + MathF.CopySign(half, place.X) };
        if (place.Y >= top + spr_bg.Rect.Height || room <= 0) return place;
        var (above, below) = HasMenu ? (HUDController.TOP_ROWS, BUTTONS) : (MARGIN, 0);
        float lift = Math.Clamp(below - top - place.Y, 0, below), highest = top - above - spr_bg.Rect.Height, y = place.Y + lift;
        hangs = y > highest;
        if (hangs) y = MathF.Min(highest, BaseGameObject.ToCanvas(live.Node.Position).Y - 2 * MIDDLE);
        return place with { X = Math.Clamp(place.X, -room, room), Y = y };
    }

    /// <summary>Places the bubble over the speaker. Where the edge of the screen holds it back, its tail still points at them.</summary>
    void StandOver(BaseGameObject live)
    {
        Node.LocalPosition = PlaceOver(live, out bool hangs);
        spr_bg.LocalScale = spr_bg.LocalScale with { Y = hangs ? -1 : 1 };
        if (spr_bg.Children is not [.., var tail]) return;
        float reach = MathF.Max(0, spr_bg.Rect.Width / 2 - CORNER);
        float way = Math.Clamp(Above(live).X - Node.LocalPosition.X, -reach, reach);
        tail.LocalPosition = tail.LocalPosition with { X = way * spr_bg.LocalScale.X };
    }

    protected override void LateUpdate()
    {
        if (!npc_obj.Exists()) return;
        StandOver(npc_obj);
        Node.SetAsLast();
    }
}

/// <summary>The speech bubble for small talk.</summary>
[ForScripts]
public sealed class NpcGossipHud : NpcTalkHudEx;
