using static Town.QMConfig;
using static Town.RespHomeEvent;
using static Town.RespHomeEvent.Event;

namespace Town.Server;

/// <summary>Random events in a player's town, such as guests and parcels (knocks at the door).
/// Each waits until the player comes home, and ends by itself if nobody cares.</summary>
public static class HomeEvents
{
    const string ANY_LEVEL = "level";
    const int PATIENCE = DAY;

    [Kept("Town.Server.HomeEvents+Notes")]
    sealed class Notes
    {
        public List<Event> initial = [], waiting = [], there = [];

        /// <summary>When the next one may come.</summary>
        public int nextTime;

        /// <summary>How often each has happened, how often nobody cared, and until when those that have not found a place yet wait
        /// for one.</summary>
        public Dictionary<string, int> times = [], missed = [], patience = [];

        public IEnumerable<Event> All => initial.Concat(waiting).Concat(there);
    }

    [Request<ReqGetHomeEventData>]
    static RespCommonUpdate<Events> Get(Account account)
    {
        var notes = account.Get<Notes>();
        return new() { data = new() { initEvents = notes.initial, waitEvents = notes.waiting, triggerEvents = notes.there } };
    }

    static TplHomeEvent RowOf(Account account, Event it) => account.Need<TplHomeEvent>(it.eventId);

    static Event Find(List<Event> list, string triggerId, string eventId) =>
        list.Find(it => it.triggerId == triggerId && it.eventId == eventId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    // ---- what happens, and when

    [EverySecond]
    static void Turn(Account account)
    {
        var notes = account.Get<Notes>();
        foreach (var it in notes.All.Where(it => account.Recall<TplHomeEvent>(it.eventId) is null).ToArray()) Drop(account, notes, it);
        foreach (var it in notes.there.ToArray())
            if (it.endTime > 0 && it.endTime <= account.Now && !IsCaredFor(account, it)) Expire(account, it);
            else if (it.status == RUNNING && IsDone(account, it)) Finish(account, it);
        foreach (var it in notes.initial.Concat(notes.waiting)
            .Where(it => IsTiredOfWaiting(account, notes, it) || !IsForHim(account, RowOf(account, it))).ToArray())
        {
            notes.initial.Remove(it);
            notes.waiting.Remove(it);
            account.Push(it, "eventTriggerFail");
        }
        Trigger(account, notes);
    }

    /// <summary>Whether an event has looked for a place for so long that there is none. It can't look while the player is away.</summary>
    static bool IsTiredOfWaiting(Account account, Notes notes, Event it) =>
        Math.Max(notes.patience.GetValueOrDefault(it.eventId), account.Record.lastLoginTime + HOUR) <= account.Now;

    /// <summary>Ends an event that is no longer part of the game. What came with it goes, too.</summary>
    static void Drop(Account account, Notes notes, Event it)
    {
        if (it.status == RUNNING && PlayerMap.Home(account).Find(it.itemId) is not null) PlayerMap.Home(account).Remove(it.itemId);
        foreach (var list in (List<Event>[])[notes.initial, notes.waiting, notes.there]) list.Remove(it);
        account.Push(it, "homeEventExpired");
    }

    static void Trigger(Account account, Notes notes)
    {
        if (Array.Find(account.Tables.Sorted<TplHomeEventTrigger>(), row => IsActive(account, row)) is not { } trigger
                || notes.All.Count(it => !IsInNoHurry(account, notes, it)) >= trigger.maxConcurrentEvents)
            return;
        if (notes.nextTime == 0) notes.nextTime = account.Now + trigger.cooldown; // no surprises in a player's first minutes
        if (account.Now < notes.nextTime) return;
        notes.nextTime = account.Now + trigger.cooldown;
        var next = account.Tables.Sorted<TplHomeEvent>().Where(row => IsPossible(account, notes, row) && IsForHim(account, row))
            .MinBy(row => notes.times.GetValueOrDefault(row.id));
        if (next is not null && account.World.Dice().Next(100) < trigger.triggerChance) Begin(account, trigger.id, next.id);
    }

    /// <summary>Whether an event may stay for weeks, and so keeps no others away: an open pot waits for others, and a guest who was promised
    /// something, or whose thanks nobody has fetched, waits for the player.</summary>
    static bool IsInNoHurry(Account account, Notes notes, Event it) =>
        SharedChests.IsShared(account, it.itemId) || (notes.there.Contains(it) && it.endTime <= account.Now);

    static bool IsActive(Account account, TplHomeEventTrigger row) =>
        row.activationCondition.Zip(row.activationParam)
            .All(rule => rule.First == ANY_LEVEL && account.Record.level >= rule.Second.ToInt());

    /// <summary>Whether an event can happen now. Nobody comes who is there already, for another event or with a wish.</summary>
    static bool IsPossible(Account account, Notes notes, TplHomeEvent row) =>
        (row.times == 0 || notes.times.GetValueOrDefault(row.id) - notes.missed.GetValueOrDefault(row.id) < row.times)
        && !Brings(account, row.resourceId)
        && NpcTasks.VisitorOf(account) != row.resourceId
        && row.beforeEventIds.Zip(row.beforeEventTimes).All(before => notes.times.GetValueOrDefault(before.First) >= before.Second);

    /// <summary>Whether an event has brought this person or thing, or is about to.</summary>
    public static bool Brings(Account account, string resourceId) =>
        account.Get<Notes>().All.Any(it => account.Tables.Row<TplHomeEvent>(it.eventId)?.resourceId == resourceId);

    /// <summary>Whether an event suits the player. A shared chest needs a guild.</summary>
    static bool IsForHim(Account account, TplHomeEvent row) => row.logic != HOMEEVENT_LOGIC_SHAREDCHEST || account.Guild is not null;

    public static void Begin(Account account, string triggerId, string eventId)
    {
        var notes = account.Get<Notes>();
        var it = new Event { triggerId = triggerId, eventId = eventId, itemId = "" };
        notes.initial.Add(it);
        notes.patience[eventId] = account.Now + PATIENCE;
        account.Push(it, "initHomeEvent");
    }

    /// <summary>Brings a chest (a parcel) to a player who needs one and may have opened all others. Does nothing if one is there.</summary>
    public static void BringChest(Account account)
    {
        var trigger = Array.Find(account.Tables.Sorted<TplHomeEventTrigger>(), row => IsActive(account, row));
        var parcel = Array.Find(account.Tables.Sorted<TplHomeEvent>(), static row => row.logic == HOMEEVENT_LOGIC_CHEST);
        if (trigger is null || parcel is null || account.Get<Notes>().All.Any(it => it.eventId == parcel.id)) return;
        Begin(account, trigger.id, parcel.id);
    }

    [Request<ReqWaitHomeEvent>]
    static Event Wait(Account account, string triggerId, string eventId)
    {
        var notes = account.Get<Notes>();
        var it = Find(notes.initial, triggerId, eventId);
        it.waitTime = account.Now + RowOf(account, it).waitTime;
        notes.patience[eventId] = it.waitTime + 2 * PATIENCE; // the player has heard of it, and may not be back before the next evening
        notes.initial.Remove(it);
        notes.waiting.Add(it);
        return it;
    }

    /// <summary>Lets an event happen at the place that the client has found. It is checked again here: it must be free,
    /// and near one of those that the row allows.</summary>
    [Request<ReqTriggerHomeEvent>]
    static Event Trigger(Account account, string triggerId, string eventId, int posId)
    {
        var notes = account.Get<Notes>();
        var row = account.Need<TplHomeEvent>(eventId);
        var from = row.waitTime < 1 ? notes.initial : notes.waiting;
        var it = Find(from, triggerId, eventId);
        if (it.waitTime > account.Now) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var map = PlayerMap.Home(account);
        if (posId < 0 || posId >= map.File.Ground.Length || !IsAllowed(map.CellOf(posId), row))
            throw new RefusedException(ErrorCodes.NO_ROOM);
        if (Coordinate(row.forceCoordinate) != map.CellOf(posId)
                && !map.IsFree(account.Tables, map.CellOf(posId), new(row.triggerSizeX, row.triggerSizeY), streetsToo: true))
            throw new RefusedException(ErrorCodes.NO_ROOM);
        var thing = map.New(row.resourceId, posId, type: row.resourceType);
        thing.status = row.resourceStatus;
        from.Remove(it);
        notes.there.Add(it);
        notes.times[eventId] = notes.times.GetValueOrDefault(eventId) + 1;
        it.itemId = thing.itemId;
        it.status = RUNNING;
        it.endTime = row.activeTime > 0 ? account.Now + row.activeTime : 0;
        if (row.logic == HOMEEVENT_LOGIC_SHAREDCHEST) SharedChests.Add(account, row.targetId, thing.itemId);
        if (row.logic == HOMEEVENT_LOGIC_NPCTASK && row.resourceStatus != NPC_STATUS_MANUAL_TASK) MainTasks.Offer(account, row.targetId);
        map.Change(thing);
        return it;
    }

    public static Vector2i? Coordinate(string text) => text.Split(';') is [var x, var y] ? new(x.ToInt(), y.ToInt()) : null;

    static bool IsAllowed(Vector2i cell, TplHomeEvent row) =>
        Coordinate(row.forceCoordinate) == cell
        || row.triggerCoordinates.Select(Coordinate).OfType<Vector2i>()
            .Any(start => Math.Abs(cell.x - row.triggerTargetOffsetX - start.x) < row.triggerRadius
                && Math.Abs(cell.y - row.triggerTargetOffsetY - start.y) < row.triggerRadius);

    // ---- how it ends

    /// <summary>Whether the player has dealt with what came: it was opened, cleared, chased away, or got what it wanted.</summary>
    static bool IsDone(Account account, Event it) => RowOf(account, it) switch
    {
        { logic: HOMEEVENT_LOGIC_NPCTASK } row => PlayerMap.Home(account).Find(it.itemId)?.status != NPC_STATUS_MANUAL_TASK
            && account.Get<TaskBook>().IsClaimed(row.targetId),
        { logic: HOMEEVENT_LOGIC_SHAREDCHEST } => false, // it lasts until its time is over, or the last reward is taken
        var row => PlayerMap.Home(account).Find(it.itemId)?.resourceId != row.resourceId
    };

    static void Finish(Account account, Event it)
    {
        it.status = FINISHED;
        account.Push(it, "homeEventFinished");
    }

    [Request<ReqHomeEventEnd>]
    static void End(Account account, string triggerId, string eventId)
    {
        var notes = account.Get<Notes>();
        // It has already ended, and the client hasn't heard.
        if (notes.All.All(known => known.triggerId != triggerId || known.eventId != eventId)) return;
        var it = Find(notes.there, triggerId, eventId);
        if (it.status != FINISHED) throw new RefusedException(ErrorCodes.TOO_EARLY);
        notes.there.Remove(it);
        TakeAway(account, it);
    }

    /// <summary>Lets a guest whose offer wasn't turned down wait as long as it takes.</summary>
    public static void Stay(Account account, string itemId)
    {
        if (account.Get<Notes>().there.Find(it => it.itemId == itemId) is not { } it) return;
        it.endTime = 0;
        account.Push(it, "updateTriggerHomeEventEndTime");
    }

    /// <summary>Whether what came may stay longer: a guest whose task is done but not claimed, or an open pot with its own time.</summary>
    static bool IsCaredFor(Account account, Event it) => RowOf(account, it) switch
    {
        { logic: HOMEEVENT_LOGIC_NPCTASK } row =>
            account.Get<TaskBook>().main.GetValueOrDefault(row.targetId) is { status: TASK_STATUS_DONE },
        { logic: HOMEEVENT_LOGIC_SHAREDCHEST } => SharedChests.IsShared(account, it.itemId),
        _ => false
    };

    static void Expire(Account account, Event it)
    {
        var notes = account.Get<Notes>();
        notes.there.Remove(it);
        notes.missed[it.eventId] = notes.missed.GetValueOrDefault(it.eventId) + 1;
        var row = RowOf(account, it);
        if (row.logic == HOMEEVENT_LOGIC_NPCTASK) MainTasks.Withdraw(account, row.targetId);
        if (row.logic == HOMEEVENT_LOGIC_SHAREDCHEST) SharedChests.CarryAway(account, it.itemId);
        TakeAway(account, it);
        account.Push(it, "homeEventExpired");
    }

    /// <summary>Removes what came. A thing that has become something else stays; a guest goes even if the row now names another.</summary>
    static void TakeAway(Account account, Event it)
    {
        var row = RowOf(account, it);
        var home = PlayerMap.Home(account);
        if (home.Find(it.itemId) is { } thing
                && (thing.resourceId == row.resourceId || thing.resourceType == MAPITEM_TYPE_ROLE))
            home.Remove(it.itemId);
    }

    /// <summary>Ends the event of a shared chest, which has its own ways of ending. Anything but such a chest stays.</summary>
    public static void Forget(Account account, string itemId)
    {
        var home = PlayerMap.Home(account);
        if (home.Find(itemId) is { } thing)
        {
            if (thing.resourceType != MAPITEM_TYPE_BUILD
                    || account.Tables.Row<TplMapBuilding>(thing.resourceId)?.logic != LOGIC_TYPE_SHARED_CHEST)
                return;
            home.Remove(itemId);
        }
        account.Get<Notes>().there.RemoveAll(it => it.itemId == itemId);
    }

    /// <summary>Something happens as soon as the player is at home. The number says which of all events it is.</summary>
    [Prepared("knocks")]
    static void Expected(Account account, int which)
    {
        account.GrowTo(12);
        PlayerMap.Home(account).LiftFog();
        account.Membership.isOpen = true;
        foreach (string food in new[] { "1102", "1403", "5320" }) account.Give(food, 12);
        var events = account.Tables.Sorted<TplHomeEvent>();
        Begin(account, account.Tables.Sorted<TplHomeEventTrigger>()[0].id, events[Math.Clamp(which - 1, 0, events.Length - 1)].id);
    }

    /// <summary>The event that brings a shared chest, and a guild for it.</summary>
    [Prepared("soup")]
    static void Cook(Account account)
    {
        Expected(account, 4);
        Neighbourhood.Settle(account.World);
        Townspeople.Neighbour(account.World, Townspeople.FERN).Guild?.Add(account);
    }
}
