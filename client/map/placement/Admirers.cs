namespace Town;

/// <summary>Lets somebody nearby come to see what the player has put up, say a word about it, and go home.</summary>
sealed class Admirers
{
    const int WICK = 25002, JUNO = 25008; // only these two and those with numbers between them have remarks
    const int REACH = 30, REMARKS = 3, MOMENT = 500; // cells, and milliseconds
    const float PAUSE = 60, PATIENCE = 30, WALK = 12, SPEED = 5; // seconds, and cells in one of them

    /// <summary>The last remark of each person. It outlasts a restart, as after a change of the language.</summary>
    static readonly Dictionary<int, int> _said = [];

    double _restsUntil;

    static bool IsToldAStory => StoryDataManager.Instance.IsCurrentStoryPlaying();

    public async Task Notice(BaseGameObjectData thing)
    {
        if (Clock.Time < _restsUntil) return;
        _restsUntil = Clock.Time + PAUSE;
        int map = MapManager.CurMapId;
        if (!await Until(static () => MapCameraController.instance.InputStatus == MapInputStatus.Normal && !GUIManager.Instance.IsWindowOpen
                && !IsToldAStory, PATIENCE))
            return;
        if (MapManager.CurMapId != map || Nearest(thing) is not { } guest) return;
        var home = guest.GetLogicPosition();
        bool isFollower = guest.MinionBehaviorTree is not null; // who is here anyway
        if (!isFollower) guest.Move(MapManager.Instance.GetFreeCellBeside(thing, 1, home, inSight: true), SPEED);
        await ZOZire.Delay(MOMENT);
        await Until(() => !guest.Exists() || !guest.isMoving && !NpcTalkHudEx.IsSpeaking, WALK);
        if (!guest.Exists() || IsToldAStory) return;
        guest.SetFacingDir(guest.GetCenterWorldPos().X > MapManager.Logic2WorldPos(thing.logic_pos + thing.GetSize() * 0.5f).X);
        int who = guest.GetConfigID(), remark = _said[who] = _said.GetValueOrDefault(who) % REMARKS + 1;
        if (CoroutineManager.instance?.StartRoutine(NpcTalkHudEx.Say(who, $"ui.admire.{who}.{remark}")) is { } line) await line.Task;
        if (guest.Exists() && !isFollower && !IsToldAStory) guest.Move(home, SPEED);
    }

    /// <summary>The nearest person who can come. Those who wait for the player stay where they are found.</summary>
    static ActorGameObject? Nearest(BaseGameObjectData thing)
    {
        return MapManager.Instance.GetGameObjectDict().Values.Select(static data => data.mBaseGameObject).OfType<ActorGameObject>()
            .Where(actor => IsAtLeisure(actor) && SquaredDistance(actor) <= REACH * REACH)
            .MinBy(actor => (actor.MinionBehaviorTree is not null, SquaredDistance(actor)));

        static bool IsAtLeisure(ActorGameObject actor) =>
            actor != MapManager.Instance.CurPlayerGameobject && !actor.m_data.IsInFog()
            && actor is { ShownBubble: null, ClickHandler: null } && actor.GetConfigID() is >= WICK and <= JUNO;

        int SquaredDistance(ActorGameObject actor) => (actor.GetLogicPosition() - thing.logic_pos).sqrMagnitude;
    }

    static async Task<bool> Until(Func<bool> isSo, float seconds)
    {
        for (double end = Clock.Time + seconds; Clock.Time < end; await ZOZire.Delay(MOMENT))
            if (isSo()) return true;
        return false;
    }
}
