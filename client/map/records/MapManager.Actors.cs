namespace Town;

// The characters whom the player commands, and those who follow them.
public partial class MapManager
{
    const float WALKING_SPEED = 7;
    const int NEXT_FOLLOWER = 200; // milliseconds

    BaseGameObjectData? cur_player_data;
    List<BaseGameObjectData> cur_follow_players_data = [];
    int current_main_actor_index;

    /// <summary>The main character who carries out the next order. If there are several, they take turns.</summary>
    public ActorGameObject? CurPlayerGameobject => cur_player_data?.mBaseGameObject as ActorGameObject;

    /// <summary>Null when nobody follows.</summary>
    public List<BaseGameObject>? CurFollowGameobjects =>
        cur_follow_players_data.Count == 0
            ? null
            : [.. cur_follow_players_data.Select(static data => data.mBaseGameObject).OfType<BaseGameObject>()];

    public void SetCurrentPlayer(BaseGameObjectData data)
    {
        if (cur_player_data?.mBaseGameObject is null) cur_player_data = data;
    }

    /// <summary>Whether this is a main character or a follower who isn't waiting for a tap.</summary>
    bool IsOfPlayer(ActorGameObject somebody) =>
        somebody.ClickHandler is null && (somebody.m_data == cur_player_data || cur_follow_players_data.Contains(somebody.m_data));

    static Player.MapInfo? MapRecord => MapChapterDataManager.Instance.GetMapInfo(CurMapId);

    static int[] Ids(string? list) => string.IsNullOrEmpty(list) ? [] : [.. list.Split('|').Select(static id => id.ToInt())];

    /// <summary>Those who walk with the player.</summary>
    public static int[] Party => [.. Ids(MapRecord?.MainActors), .. Ids(MapRecord?.FollowActors)];

    /// <summary>Brings all characters onto the map, in a row from a cell, and chooses the next main one.</summary>
    /// <param name="position">(0, 0) moves nobody.</param>
    /// <param name="callback">Called once, when everybody who is new stands there.</param>
    public void UpdateCurrentMainActor(Vector2i position, Action? callback)
    {
        if (moduleOtherUser.Viewing || !moduleMap.hasEntered || moduleTpl.GetMapTpl(CurMapId) is not { playerIdList.Length: > 0 } row)
        {
            callback?.Invoke();
            return;
        }
        int[] leaders = [.. Ids(MapRecord?.MainActors).Where(id => !IsWaitingForPlayer(id))];
        var arrival = new Arrival(callback);
        if (!StoryDataManager.Instance.IsCurrentStoryPlaying()) BringFollowers(position, leaders.Length, arrival);

        int chosen = row.playerIdList[0].ToInt();
        if (leaders.Length > 0)
        {
            if (current_main_actor_index >= leaders.Length) current_main_actor_index = 0;
            chosen = leaders[current_main_actor_index];
            for (int i = 0; i < leaders.Length; i++)
                if (i != current_main_actor_index) Bring(leaders[i], position, i, arrival);
            current_main_actor_index++;
        }
        cur_player_data = Bring(chosen, position, 0, arrival,
            row.lightNameList.ElementAtOrDefault(Array.IndexOf(row.playerIdList, $"{chosen}")) ?? "");
        arrival.Leave();
        if (cur_player_data.logic_pos != Vector2i.zero) RememberCell(cur_player_data.logic_pos);
    }

    /// <summary>Whether a character wishes for something: they stay where they are found, with their bubble.</summary>
    bool IsWaitingForPlayer(int id) => GetActorObjectData(id)?.mBaseGameObject is ActorGameObject { ClickHandler: not null };

    void BringFollowers(Vector2i position, int leaders, Arrival arrival)
    {
        var former = cur_follow_players_data;
        int[] followers = Ids(MapRecord?.FollowActors);
        cur_follow_players_data =
            [.. followers.Select((id, i) => Bring(id, position, leaders + i, arrival, onStage: static actor => actor.InitAI()))];
        foreach (var data in former.Except(cur_follow_players_data)) (data.mBaseGameObject as ActorGameObject)?.EndAI();
    }

    /// <summary>Brings a character to a cell. One who is on the map already moves at once;
    /// any other is made, and comes when the model is there.</summary>
    /// <param name="distance">How many cells further along.</param>
    BaseGameObjectData Bring(int id, Vector2i position, int distance, Arrival arrival, string lightName = "",
        Action<ActorGameObject>? onStage = null)
    {
        if (GetActorObjectData(id) is { } present)
        {
            if (present.mBaseGameObject is { } live) Place(live);
            return present;
        }
        var data = new BaseGameObjectData { id = GetUniqueID(), type = OBJECT_TYPE.ACTOR, resource_id = id, light_name = lightName };
        CreateGameObject(data, Place);
        arrival.Enter();
        if (data.mBaseGameObject is { } made) made.WhenSettled(arrival.Leave);
        else arrival.Leave();
        return data;

        void Place(BaseGameObject live)
        {
            if (position != Vector2i.zero) live.SetLogicPosition(position + distance);
            UpdateAllUnitSortingOrder();
            if (live is ActorGameObject actor) onStage?.Invoke(actor);
        }
    }

    /// <summary>Counts who is still on the way. It begins with one for the code that sends them, so that it can't end too early.</summary>
    sealed class Arrival(Action? done)
    {
        int _missing = 1;

        public void Enter() => _missing++;

        public void Leave()
        {
            if (--_missing == 0) done?.Invoke();
        }
    }

    public void SetMainActorMove(Vector2i pos)
    {
        if (CurPlayerGameobject is not { } actor) return;
        actor.Move(pos, WALKING_SPEED);
        UpdateCurrentMainActor(Vector2i.zero, null);
        Follow().Forget();

        async Task Follow()
        {
            await Delay(NEXT_FOLLOWER);
            SetFollowActorsMove(pos);
        }
    }

    /// <summary>Sends the followers to a cell, one after the other. Those who have a will of their own stay where they are.</summary>
    public void SetFollowActorsMove(Vector2i pos)
    {
        if (CurFollowGameobjects is { } followers) Follow().Forget();

        async Task Follow()
        {
            foreach (var follower in followers)
            {
                if (follower.Exists() && follower is ActorGameObject { MinionBehaviorTree: null } actor)
                    actor.FollowToPosition(pos, WALKING_SPEED);
                await Delay(NEXT_FOLLOWER);
            }
        }
    }

    /// <summary>Gives all main characters their own colours back.</summary>
    public void SetMainActorColor()
    {
        foreach (int id in Ids(MapRecord?.MainActors))
            foreach (var sprite in GetActorObjectData(id)?.mBaseGameObject?.Node.All<SpriteRenderer>(inactiveToo: true) ?? [])
                sprite.Color = Color.White;
    }
}
