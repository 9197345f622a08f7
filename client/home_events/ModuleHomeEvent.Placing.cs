using static Town.RespHomeEvent;

namespace Town;

// How an event comes to the map, and goes.
public partial class ModuleHomeEvent
{
    /// <summary>Seconds between the moment in which the map appears and the event.</summary>
    const float BREATH = 0.1f;

    /// <summary>Looks for a place, and lets the event happen there.</summary>
    /// <returns>Whether the player will see something of it at once; null without a place.</returns>
    bool? TryTriggerHomeEvent(Event it)
    {
        if (RowOf(it) is not { } row || PlaceFor(row) is null) return null;
        var key = (it.triggerId, it.eventId);
        TimerManager.Instance.DelayCallFunc(_ => Begin().Forget(), BREATH);
        return row.triggerStory != "" && !_failed.Contains(key);

        async Task Begin()
        {
            // Looks again, as everything on the map stands by now.
            if (PlaceFor(row) is not { } place || !await TriggerHomeEvent(it.triggerId, it.eventId, place)) _failed.Add(key);
        }
    }

    /// <summary>A place for an event that is free and at which the player doesn't look now, else the one kept for it; null if that isn't
    /// free either. Of several, it is the one that houses hide least.</summary>
    public static int? PlaceFor(TplHomeEvent row)
    {
        var map = MapManager.Instance;
        var size = new Vector2i(row.triggerSizeX, row.triggerSizeY);
        var offset = new Vector2i(row.triggerTargetOffsetX, row.triggerTargetOffsetY);
        int[] places = [.. row.GetShuffledCoordinates(Luck.Dice())
            .Select(start => map.GetCanPutPosition(ConvertCoordinates(start), start_radius: 1, size, offset, row.triggerRadius))
            .Where(found => found != -1 && !IsVisible(found) && IsOpen(map.Index2Pos(found), row))];
        if (places.Length > 0) return places.MinBy(found => MapManager.HiddenPoints(map.Index2Pos(found), size));
        if (row.forceCoordinate == "") return null;
        var forced = ConvertCoordinates(row.forceCoordinate);
        return map.GetRegistObj(forced.x, forced.y) is null && !FogManager.Instance.IsFog(forced.x / Fog.BLOCK, forced.y / Fog.BLOCK)
            ? map.Pos2Index(forced)
            : null;
    }

    /// <summary>Whether an event can stand here. Fog and pens don't count as free, although people may walk there.</summary>
    static bool IsOpen(Vector2i from, TplHomeEvent row)
    {
        for (int x = from.x; x < from.x + row.triggerSizeX; x++)
            for (int y = from.y; y < from.y + row.triggerSizeY; y++)
                if (FogManager.Instance.IsFog(x / Fog.BLOCK, y / Fog.BLOCK) || MapManager.Instance.GetRegistObj(x, y) is not null)
                    return false;
        return true;
    }

    public static Vector2i ConvertCoordinates(string coordinate) =>
        coordinate.Split(';') is [var x, var y] ? new(x.ToInt(), y.ToInt()) : Vector2i.zero;

    /// <summary>Whether the player looks at this cell.</summary>
    public static bool IsVisible(int index)
    {
        var at = MapCameraController.instance.main_camera.ToScreen(new(MapManager.Logic2WorldPos(MapManager.Instance.Index2Pos(index)), 0));
        return at.Z > 0 && at.X > 0 && at.Y > 0 && at.X < CanvasScalerEx.screenSize.X && at.Y < CanvasScalerEx.screenSize.Y;
    }

    public async Task<bool> WaitHomeEvent(string triggerId, string eventId)
    {
        if (await moduleNet.SendOnceAsync(new ReqWaitHomeEvent(triggerId, eventId)) is not { } reply) return false;
        reply.triggerId = triggerId;
        reply.eventId = eventId;
        _initEventList?.RemoveAll(Same(reply));
        (_waitEventList ??= []).Add(reply);
        TellStory(RowOf(reply)?.initStory);
        return true;
    }

    public async Task<bool> TriggerHomeEvent(string triggerId, string eventId, int posId)
    {
        var row = moduleTpl.GetHomeEventTpl(eventId);
        // The story will be told there.
        if (row is { triggerStory: not "" }) moduleUser.SetConfig($"homeEventStory_{row.triggerStory}", posId);
        if (await moduleNet.SendOnceAsync(new ReqTriggerHomeEvent(triggerId, eventId, posId)) is not { } reply) return false;
        reply.triggerId = triggerId;
        reply.eventId = eventId;
        var from = row is { waitTime: < 1 } ? _initEventList : _waitEventList;
        if (from?.Find(Same(reply)) is { } known)
        {
            known.itemId = reply.itemId;
            known.endTime = reply.endTime;
            (_triggerEventList ??= []).Add(known);
            from.Remove(known);
        }
        if (!moduleMap.IsAtHome) return true;
        TellStory(row?.triggerStory);
        PointTo(reply);
        return true;
    }

    public async Task<bool> HomeEventEnd(string triggerId, string eventId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqHomeEventEnd(triggerId, eventId)))
        {
            _failed.Add((triggerId, eventId)); // its last story was told already
            return false;
        }
        if (_triggerEventList?.Find(it => it.triggerId == triggerId && it.eventId == eventId) is not { } over) return true;
        if (!moduleMap.IsHomeMap() && !moduleOtherUser.Viewing && RowOf(over) is { logic: QMConfig.HOMEEVENT_LOGIC_MINIGAME })
            _waitingDeleteList.Add(over.itemId.ToInt());
        _triggerEventList.Remove(over);
        return true;
    }
}
