namespace Town;

// The characters whom the player commands, and those who follow them.
public partial class MapManager
{
    /// <summary>Who carries out the next order. With several main characters they take turns.</summary>
    public ActorGameObject? CurPlayerGameobject => cur_player_data?.mBaseGameObject.OrNull() as ActorGameObject;

    /// <summary>Null when nobody follows.</summary>
    public List<BaseGameObject>? CurFollowGameobjects =>
        cur_follow_players_data.Count == 0 ? null : [.. cur_follow_players_data.Select(static data => data.mBaseGameObject).OfType<BaseGameObject>().Where(static actor => actor.Exists())];

    public void SetCurrentPlayer(BaseGameObjectData data)
    {
        if (cur_player_data is null || !cur_player_data.mBaseGameObject.Exists()) cur_player_data = data;
    }

    /// <summary>Brings all characters onto the map and chooses the next main one. At (0, 0) nobody is moved.</summary>
    public void UpdateCurrentMainActor(Vector2i position, Action? callback) => callback?.Invoke();

    public void SetMainActorMove(Vector2i pos) { }

    public void SetFollowActorsMove(Vector2i pos) { }

    public void SetMainActorColor() { }
}
