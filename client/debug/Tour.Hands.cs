using System.Collections;

namespace Town;

// Steps that tap, drag and hold.
public sealed partial class Tour
{
    /// <summary>Taps a node as soon as it is there and nothing lies over it.</summary>
    IEnumerator Tap(string path)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point, mustBeFree: true);
        if (HasFailed) yield break;
        yield return Hand.Press(at, at);
    }

    static Index PlaceIn(string[] which) => which switch
    {
        ["last"] => ^1, // one that the player has placed
        [var number] => number.ToInt(),
        _ => 0
    };

    /// <summary>Brings an object of the map into view and taps it. <paramref name="which"/> chooses one of several in the
    /// order of their ids.</summary>
    IEnumerator TapObject(int kind, Index which, bool isHeld)
    {
        BaseGameObject? thing = null;
        yield return Until(() => (thing = MapManager.Instance
            .GetObjectDataListByResourceID(kind, find_in_fog: true, find_fog_first: false, out _)
            .OrderBy(static data => data.id).ElementAtOrDefault(which)?.mBaseGameObject).Exists() || IsHindered("it isn't on this map"));
        if (HasFailed) yield break;
        yield return Hand.Reach(thing!);
        Vector2 middle = Hand.PlaceOf(thing!), up = new(0, 12 * Screen.Scale);
        var seen = Enumerable.Range(0, 9).Select(step => middle + (step % 2 == 0 ? step : -step) * up)
            .Where(place => MapManager.Instance.GetObjectByScreenPos(new(place, 0)) == thing!.GetSelectableObj())
            .OrderBy(place => isHeld && PointerEvents.Hit(place) is not null).ToArray(); // a bubble over it would catch the touch
        if (seen is []) Console.WriteLine("tour: something stands in front of it; to tap it anyway, use \"touch\"");
        var at = seen is [var free, ..] ? free : middle;
        yield return isHeld ? Hand.Hold(at, Vector2.Zero) : Hand.Press(at, at);
    }

    /// <summary>Takes a building out of the shop, by the name or number on its card, and puts it where there is room.</summary>
    IEnumerator Buy(string building)
    {
        int id = moduleTpl.mapBuildings.FirstOrDefault(row => building == row.id || building == UtilsFunc.I18n(row.nameId))
            ?.id.ToInt() ?? 0;
        MarketView.Show(id);
        yield return Wait.Seconds(1);
        MarketDragDropItem? card = null;
        yield return Until(() =>
            (card = MarketView.Current?.Node.All<MarketDragDropItem>().Find(card => card.building_id == id)) is not null
            || IsHindered(id == 0 ? "no building has that name" : "the shop doesn't show it"));
        if (HasFailed) yield break;
        yield return Hand.Hold(Hand.PlaceOf(card!.Node)!.Value, new Vector2(700, 0) * Screen.Scale);
        yield return Until(() => MapCameraController.instance is { InputStatus: MapInputStatus.Creating, IsCarrying: false }
            || IsHindered("it can't be taken out of the shop"));
        if (HasFailed) yield break;
        var held = MapCameraController.instance.CurEditingObj;
        MapCameraController.instance.MoveToFreePlace();
        yield return Tap("btn_ok");
        yield return Until(() => MapCameraController.instance.CurEditingObj != held || IsHindered("the purchase didn't go through"));
        yield return Wait.Seconds(1);
        // The next of its kind is offered at once.
        if (MapCameraController.instance.InputStatus == MapInputStatus.Creating) yield return Tap("btn_cancel");
    }

    /// <summary>Drags something out of a window across all buildings of a kind that are on the screen,
    /// such as a seed across fields.</summary>
    IEnumerator Stroke(string path, int kind)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point);
        if (!HasFailed)
            yield return Hand.Stroke(at, Hand.WayThrough(at,
                MapManager.Instance.GetGameObjectDict().Values.Where(data => data.resource_id == kind && !data.IsInFog())));
    }

    IEnumerator Drag(string path, Vector2 way, bool isHeld)
    {
        var at = Vector2.Zero;
        yield return Seek(path, point => at = point);
        if (HasFailed) yield break;
        yield return isHeld ? Hand.Hold(at, way) : Hand.Press(at, at + way);
    }

    /// <summary>Converts a point on a screen of 1920 x 1080, counted from the lower left. Screens of other shapes show that area in their
    /// middle, as windows do.</summary>
    static Vector2 OnScreen(string x, string y)
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        return Vector2.Clamp(screen / 2 + Way(x, y) - CanvasScaler.DefaultReference / 2 * Scale, Vector2.One, screen - Vector2.One);
    }

    static Vector2 Way(string right, string up) => new Vector2(Number(right), Number(up)) * Scale;

    static float Scale => Math.Min(Screen.Width / CanvasScaler.DefaultReference.X, Screen.Height / CanvasScaler.DefaultReference.Y);

    /// <param name="mustBeFree">Whether a tap has to reach the node. Of several with that name the first one that it
    /// can reach is chosen.</param>
    IEnumerator Seek(string path, Action<Vector2> found, bool mustBeFree = false) => Until(() =>
    {
        if (Scene.Find(path) is not { } node) return IsHindered("there is no such node");
        if (mustBeFree && Over(node) is not null) node = Scene.FindAll(path).FirstOrDefault(static other => Over(other) is null) ?? node;
        if (Hand.PlaceOf(node) is not { } at) return IsHindered("no camera shows it");
        if (mustBeFree && Uncover(node, at)) return IsHindered("it lies beyond the edge of its list");
        if (mustBeFree && Over(node) is { } cover) return IsHindered($"{cover.Path} covers it");
        if (mustBeFree && GUIManager.Instance.IsBusy && node.Get<EventListener>() is not { answersWhileBusy: true })
            return IsHindered("a window is opening or closing, and taps are ignored");
        found(at);
        return true;
    });

    /// <summary>Scrolls a list if its edge hides the node, as players do: news may have pushed it there. Returns whether that was so.</summary>
    static bool Uncover(Node node, Vector2 at)
    {
        if (!node.HasRect || node.GetAbove<ScrollArea>() is not { Content: { } content } list) return false;
        var (min, max) = list.Node.Rect.Area;
        var place = Canvas.ToLocal(list.Node, at);
        if (Vector2.Clamp(place, min, max) == place) return false;
        var half = Vector2.Min(node.Rect.Size, max - min) / 2;
        content.Rect.AnchoredPosition += Vector2.Clamp(place, min + half, max - half) - place;
        return true;
    }

    /// <summary>What would catch a tap on a node in its place.</summary>
    static Node? Over(Node node) =>
        node.HasRect && Hand.PlaceOf(node) is { } at && PointerEvents.Hit(at) is { } hit && hit != node && !hit.IsBelow(node) ? hit : null;

    /// <summary>Does what the finger shows, one thing at a time, and reads on where somebody talks.</summary>
    bool Follow()
    {
        if (_following is { IsOver: false }) return IsHindered("the player is busy with what the finger showed last");
        _following = StartRoutine(FingerFollower.Act());
        return IsHindered("no finger has pointed there yet");
    }

    /// <summary>Goes to the first building of a kind on this map and taps it.</summary>
    static void Touch(int building) =>
        MapManager.Instance.OnClickSceneObj(
            MapManager.Instance.GetGameObjectDict().Values.First(data => data.resource_id == building).mBaseGameObject, show_nearby: true);
}
