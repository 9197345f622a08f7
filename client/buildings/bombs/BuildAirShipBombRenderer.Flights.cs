/*
 * Plays the balloon's arrival, departure and bombs as coroutines. The owner's Node moves along the
 * ground, while the height is this Node's local Y. GotoBomb picks one of two routines: a small
 * bomb travels as a pooled rocket, the last one is the balloon itself. Both go through
 * CountDownAndAsk, which sends the request and waits, then through Bang, and then open
 * AirshipBombView unless the player is away. They share MapManager's isBombing, raised near their
 * start and lowered by CountDownAndAsk once its wait is over.
 */
using System.Collections;

namespace Town;

// The flights of the balloon and its bombs.
public partial class BuildAirShipBombRenderer
{
    const int IN_FRONT = 15001, BEHIND = -1;

    /// <summary>The bomb in the air.</summary>
    Node? _rocket;

    /// <summary>The height on the screen of the ground to which it falls; null while it flies there.</summary>
    float? _fallsTo;

    public IEnumerator Appear(Vector2i cell)
    {
        if (build_obj is not { } owner) yield break;
        appearPos = cell - Vector2i.one;
        var end = new Vector3(MapManager.Logic2WorldPos(cell), 0);
        var way = StoryDataManager.Instance.IsStoryFinish(ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB) ? FAR : NEAR;
        owner.Node.Position = end + way;
        Node.LocalPosition = new(0, HEIGHT, 0);
        yield return End(owner.Node.Move(end, way.Length() / APPEAR_SPEED).SetEase(Ease.OutQuad));
        yield return End(Node.LocalMoveY(0, 3).SetEase(Ease.Linear));
        yield return Wait.Seconds(0.5f);
        while (_isLoadingNpc) yield return null;
        PlaceNpc();
        // It takes taps from here on, after the landing and once the NPC has loaded and been
        // placed.
        owner.can_edit = true;
        MapManager.Instance.RegisterObject(owner.m_data);
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    public IEnumerator FlyAway()
    {
        if (build_obj is not { } owner) yield break;
        RemoveNpc(now: false);
        var map = MapManager.Instance;
        var end = new Vector3(MapManager.Logic2WorldPos(map.GetMapWidth() + 10, map.GetMapHeight()), 0);
        // The time follows from the distance, for the same average speed on any map. With 6
        // seconds, the balloon reaches its height after 3, fades from 5 to 6 and is then
        // destroyed.
        float time = (end - owner.Node.Position).Length() / FLY_AWAY_SPEED;
        Node.LocalMoveY(HEIGHT, time / 2).SetEase(Ease.InOutQuad);
        owner.Node.Move(end, time).SetEase(Ease.InQuad);
        yield return Wait.Seconds(time - 1);
        foreach (var picture in Pictures) picture.Fade(0, 1);
        yield return Wait.Seconds(1);
        map.DestroyGameObject(owner.GetID(), now: true);
    }

    static IEnumerator End(Tween move)
    {
        while (move.IsAlive) yield return null;
    }

    // ---- bombs

    /// <param name="number">Which bomb of the visit it is, counted from 1.</param>
    public void GotoBomb(Vector2i cell, bool is_last, int number, bool is_ad) =>
        StartRoutine(is_last ? _AirshipBombAnimation(cell) : _SmallBombAnimation(cell, number, is_ad));

    IEnumerator _SmallBombAnimation(Vector2i cell, int number, bool is_ad)
    {
        // Set before the first wait, because the view hides right after asking for the bomb, and
        // its OnHide may send the balloon away when no bomb is falling.
        MapManager.Instance.isBombing = true;
        bool hasCome = false;
        ObjectPoolManager.Instance.GetObject(ROCKET, ROCKET, rocket =>
        {
            // Noted apart from the rocket, so that the wait ends even if the pool delivers
            // nothing; the flight is then skipped, but the countdown and the request still run.
            hasCome = true;
            _rocket = rocket;
        });
        while (!hasCome) yield return null;
        var ground = new Vector3(MapManager.Logic2WorldPos(cell), 0);
        if (_rocket.Exists())
        {
            _rocket.SetParent(MapManager.Instance.m_map_root_obj);
            Layers.SetDeep(_rocket, Layers.MapUnit);
            _rocket.Position = Node.Position + new Vector3(0, 1, 0);
            _fallsTo = null;
            var above = ground + new Vector3(0, HEIGHT, 0);
            var order = Repeat(_RefreshBombOrder, 0, 0.1f);
            yield return End(_rocket.Move(above, (above - _rocket.Position).Length() / GOTO_BOMB_SPEED).SetEase(Ease.OutQuad));
            // From here on the rocket sinks, so its own height no longer tells where the ground
            // is; the drawing order now goes by the target.
            _fallsTo = ground.Y;
            yield return End(_rocket.Move(ground, 2).SetEase(Ease.OutQuad));
            order.Stop();
        }
        yield return CountDownAndAsk(cell, BuildAirShipBomb.Drops.ElementAtOrDefault(number - 1) ?? "", is_ad);
        Bang(cell);
        ReturnRocket();
        yield return Wait.Seconds(2);
        if (!moduleView.IsAway) AirshipBombView.Show(is_fly_away: false);
    }

    /// <summary>Whether the balloon itself is going off. The server takes it off the map before the animation ends.</summary>
    public bool IsGoingOff { get; private set; }

    /// <summary>Lets the balloon itself go off, as the last bomb.</summary>
    IEnumerator _AirshipBombAnimation(Vector2i cell)
    {
        if (build_obj is not { } owner) yield break;
        MapManager.Instance.isBombing = IsGoingOff = true;
        RemoveNpc(now: false);
        yield return CountDownAndAsk(cell, BuildAirShipBomb.Drops.LastOrDefault() ?? "", is_ad: false);
        Bang(cell);
        foreach (var picture in Pictures) picture.Fade(0, 1);
        yield return Wait.Seconds(2);
        // The owner's DestoryGameObjectCo waits while this is set, so it has to be cleared for the
        // object to go.
        IsGoingOff = false;
        if (!moduleView.IsAway) AirshipBombView.Show(is_fly_away: true);
        MapManager.Instance.DeleteMapGameObject(owner.GetID(), now: true);
    }

    /// <summary>Counts down and asks the server. The bang waits for the answer, but not for ever: an unsent request gets none.</summary>
    IEnumerator CountDownAndAsk(Vector2i cell, string bombId, bool is_ad)
    {
        const float PATIENCE = 15;
        if (build_obj is not { } owner) yield break;
        owner.SetBombAreaRenderer();
        var place = new Vector3(MapManager.Logic2WorldPos(cell), 0);
        for (int left = 3; left > 0; left--)
        {
            owner.Tell($"{left}", $"{owner.GetID()}{left}", place);
            yield return Wait.Seconds(1);
        }
        var request = MapManager.Instance.RequestBomb(bombId.ToInt(), cell, 0, 0, null, is_ad, is_mini: false, owner.bombResult);
        // Checks once a frame and gives up after 15 seconds; a request still open then isn't
        // cancelled, and the bang and the clean-up go on without its answer.
        for (float waited = 0; !request.IsCompleted && waited < PATIENCE; waited += Clock.Delta) yield return null;
        MapManager.Instance.isBombing = false;
        owner.RemoveBombAreaRenderer();
    }

    static void Bang(Vector2i cell)
    {
        SoundManager.Instance.PlayEffect("bomb_explode");
        foreach (string effect in (string[])[BaseGameObject.DUST, BombBase.BURST])
            moduleView.PlayParticleEffect(effect, MapManager.Instance.m_map_root_obj, MapManager.Logic2WorldPos(cell),
                DrawingOrder.EFFECTS);
    }

    void ReturnRocket()
    {
        if (_rocket.Exists()) ObjectPoolManager.Instance.ReturnObject(ROCKET, ROCKET, _rocket);
        // Forgotten once returned, so that nothing here sorts a rocket that the pool may hand out
        // again.
        _rocket = null;
    }

    /// <summary>Draws the bomb behind the balloon while the ground below it lies behind the balloon,
    /// and otherwise in front of the whole map.</summary>
    void _RefreshBombOrder()
    {
        if (!_rocket.Exists() || build_obj is not { } owner) return;
        // A higher Y lies further back. With the owner at render order 40, the bomb is drawn at 39
        // when the ground below it lies behind the balloon's centre, and at 15041 otherwise.
        float below = _fallsTo ?? _rocket.Position.Y - HEIGHT;
        int order = owner.render_order + (below > owner.GetCenterWorldPos().Y ? BEHIND : IN_FRONT);
        foreach (var picture in _rocket.All<SpriteRenderer>(inactiveToo: true)) picture.Order = order;
    }
}
