using System.Collections;

namespace Town;

/// <summary>A speech bubble: it pops up over somebody on the map and stays with him.</summary>
public class NpcTalkHudEx : Component
{
    const string BUNDLE = "layout", ASSET = "npc_talk_ui_ex";
    const float TIME = 2, PATIENCE = 3, MARGIN = 16;

    /// <summary>What the buttons of the menu take at the foot and at the sides of the screen.</summary>
    const float BUTTONS = 176, SIDES = 144;

    /// <summary>Until one has found where somebody speaks.</summary>
    const float NOTICED = 0.5f;

    /// <summary>How high the middle of a bubble stands over the point that it speaks from.</summary>
    const float MIDDLE = 74;

    /// <summary>What the tail leaves free of each end.</summary>
    const float CORNER = 46;

    public Text lbl_text;
    public Node spr_bg;

    /// <summary>Who speaks; null when it is nobody who could walk away.</summary>
    public ActorGameObject? npc_obj { get; private set; }

    /// <summary>Whether a line can be read now: whoever says it is in the picture, and no finger leads the player elsewhere.</summary>
    public static bool IsListenedTo(BaseGameObjectData speaker) =>
        !GuideArrow.IsLeading && speaker.mBaseGameObject.OrNull() is { } live && ModuleMap.IsInSight(live);

    /// <summary>Somebody is speaking: whoever only chats waits.</summary>
    public static bool IsHeard => GUIManager.Instance.HUDController?.TalkPanel.GetBelow<NpcTalkHudEx>() is not null;

    /// <summary>Shows a line, a long one breath by breath, until it is said, a window opens or a story begins. It also ends when no bubble
    /// comes.</summary>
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
                hud.Hide3DTips(); // who answers needs no name
                made.SetParent(hud.TalkPanel, keepPlace: false);
                var said = made.Get<NpcTalkHudEx>()!;
                said.SetData(resource_id, talk_text, animType);
                float end = 0;
                foreach (string breath in Reading.Breaths(UtilsFunc.I18n(talk_text), TIME))
                {
                    After(end, () => said.lbl_text.Value = breath);
                    end += MathF.Max(TIME, NOTICED + Reading.Seconds(breath));
                }
                After(end, End); // whoever asked may be gone by then
            }
        }, is_ui: true);
        for (float waited = 0; !isOver && (bubble is not null || !hasCome && waited < PATIENCE) && !GUIManager.Instance.IsWindowOpen
                && !StoryDataManager.Instance.IsCurrentStoryPlaying(); waited += Clock.Delta)
            yield return null;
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
        else Log.Error($"找不到地图数据， resource_id 是 {resource_id}");
        npc_obj?.StartNpcTalk(animType);
        lbl_text.Value = UtilsFunc.I18n(talk_text);
        Mark(null);
        Tweens.Kill(Node);
        Node.LocalScale = Vector3.Zero;
        Node.Scale(1, 0.2f).SetEase(Ease.OutBack);
        Node.LocalAngles = new(0, 0, 3);
        Node.LocalRotate(Vector3.Zero, 0.04f).SetLoops(5, LoopKind.BackAndForth);
    }

    /// <summary>In stories several talk in turns, and each line waits for a tap: it says whose it is, and a sign hops.</summary>
    /// <param name="name">Null: somebody only chats.</param>
    public void Mark(string? name)
    {
        if (spr_bg.Parent is not { } bubble) return;
        bubble.Find("speaker")?.Get<Text>()?.Value = name ?? "";
        bubble.Find("speaker")?.SetActive(name is not (null or ""));
        bubble.Find("more")?.SetActive(name is not null);
    }

    /// <summary>Where the bubble of somebody belongs, in points of the screen.</summary>
    public static Vector3 Above(BaseGameObject live) =>
        live.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);

    static bool HasMenu => ZOZire.moduleView.GetLayout(GUIManager.Instance.MainMenuType) is not null;

    /// <summary>Whoever is in sight can be read, also at the edge of the screen. Of whoever isn't, nobody sees half a line.</summary>
    /// <param name="hangs">There is no room above him: the bubble hangs from his feet.</param>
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

    /// <summary>The tail stays with him where an edge holds the bubble back.</summary>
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

/// <summary>The same for those who only chat.</summary>
public sealed class NpcGossipHud : NpcTalkHudEx;
