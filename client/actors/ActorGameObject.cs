namespace Town;

/// <summary>Somebody who walks on the map.</summary>
public sealed partial class ActorGameObject : BaseGameObject
{
    /// <summary>What the character does by itself; null when it only takes orders.</summary>
    public Component? MinionBehaviorTree;

    public bool IsMining => false;

    public void InitAI() { }

    public void Move(Vector2i pos, float speed) { }

    public void FollowToPosition(Vector2i pos, float speed) { }

    public void Mine(BaseGameObjectData target) { }

    public void CancelMineHandler() { }
}
