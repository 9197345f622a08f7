using System.Collections;

namespace Town;

/// <summary>The hand of simulated players: it finds things on the screen, taps and drags them.</summary>
public static class Hand
{
    /// <summary>Picks something up and puts it down elsewhere.</summary>
    public static IEnumerator Hold(Vector2 from, Vector2 way)
    {
        const float PICKED = 0.5f;
        const int STEPS = 30;
        Input.Feed(TouchPhase.Moved, from);
        yield return null;
        Input.Feed(TouchPhase.Began, from);
        yield return Wait.Seconds(PICKED);
        for (int i = 1; i <= STEPS; i++)
        {
            Input.Feed(TouchPhase.Moved, from + way * i / STEPS);
            yield return null;
        }
        Input.Feed(TouchPhase.Ended, from + way);
        yield return null;
    }

    /// <summary>Picks something up and draws it through several places in one stroke.</summary>
    public static IEnumerator Stroke(Vector2 from, IEnumerable<Vector2> through)
    {
        const float PACE = 1400; // pixels a second on a screen 1080 high
        Input.Feed(TouchPhase.Moved, from);
        yield return null;
        Input.Feed(TouchPhase.Began, from);
        yield return Wait.Seconds(0.15f);
        var at = from;
        foreach (var place in through)
            while (at != place)
            {
                float step = PACE * Clock.Delta * Screen.Scale, left = Vector2.Distance(at, place);
                at = left <= step ? place : Vector2.Lerp(at, place, step / left);
                Input.Feed(TouchPhase.Moved, at);
                yield return null;
            }
        Input.Feed(TouchPhase.Ended, at);
        yield return null;
    }

    public static IEnumerator Press(Vector2 from, Vector2 to)
    {
        const int STEPS = 20;
        Input.Feed(TouchPhase.Moved, from);
        yield return null;
        while (QuickTaps.IsNewPrice(from)) yield return null;
        Input.Feed(TouchPhase.Began, from);
        yield return null;
        for (int i = 1; i <= STEPS && from != to; i++)
        {
            Input.Feed(TouchPhase.Moved, Vector2.Lerp(from, to, i / (float)STEPS));
            yield return null;
        }
        yield return null;
        Input.Feed(TouchPhase.Ended, to);
        yield return null;
        yield return null;
    }

    /// <summary>The pixel in the middle of a node; null if no camera shows it.</summary>
    public static Vector2? PlaceOf(Node node)
    {
        if (Camera.All.LastOrDefault(camera => (camera.Mask & (1 << node.Layer)) != 0) is not { } camera) return null;
        var middle = node.Get<BaseGameObject>()?.GetBaseWorldPos() ?? node.Position;
        if (node.HasRect)
        {
            var (min, max) = node.Rect.Area;
            middle = node.ToWorld(new((min + max) / 2, 0));
        }
        return camera.ToScreen(middle).xy();
    }

    /// <summary>Brings a thing of the map into view.</summary>
    public static IEnumerator Reach(BaseGameObject thing)
    {
        MapCameraController.instance!.MoveToScreenPosLerp(
            MapCameraController.instance.GetCameraPositionByWorldPos(thing.GetCenterWorldPos()).xy(), open_building: false);
        yield return Wait.Seconds(1.5f);
    }

    /// <summary>The pixel at which to tap something on the map, whether it is flat or tall.</summary>
    public static Vector2 PlaceOf(BaseGameObject thing) =>
        Camera.Main!.ToScreen((thing.GetCenterWorldPos() + thing.GetHUDWorldPosition(false)) / 2).xy();

    /// <summary>The places of things on the screen, so that each is followed by the nearest of those left.
    /// What is dragged over fields begins with the one for which it is offered.</summary>
    public static List<Vector2> WayThrough(Vector2 from, IEnumerable<BaseGameObjectData> things)
    {
        var left = things.Select(static data => data.mBaseGameObject).OfType<BaseGameObject>()
            .Select(static thing => Camera.Main!.ToScreen(thing.GetCenterWorldPos()).xy())
            .Where(static place => place.X > 0 && place.Y > 0 && place.X < Screen.Width && place.Y < Screen.Height).ToList();
        if (FieldToolView.Source is { } field) from = Camera.Main!.ToScreen(field.GetCenterWorldPos()).xy();
        var way = new List<Vector2>();
        while (left.Count > 0)
        {
            from = left.MinBy(place => Vector2.DistanceSquared(place, from));
            left.Remove(from);
            way.Add(from);
        }
        return way;
    }
}
