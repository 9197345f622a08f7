/*
 * Looks after the trader, the shadow and the fading of the pictures around a balloon building.
 * Init stores the owner and starts a routine that waits for the map, finds or creates the trader,
 * places it, and then starts the balloon's arrival or a fade. From then on LateUpdate decides in
 * each frame whether the advert bubble shows, with a running story taking precedence. Clear undoes
 * all this and also runs on destruction.
 */
using System.Collections;

namespace Town;

/// <summary>Shows the balloon: how it flies in and away, the trader who stands beside it, and the bombs that it sends out.</summary>
public sealed partial class BuildAirShipBombRenderer : Component
{
    const float APPEAR_SPEED = 10, GOTO_BOMB_SPEED = 5, FLY_AWAY_SPEED = 15, HEIGHT = 3, FADE = 0.5f, TRADER_SPEED = 7;

    /// <summary>The balloon's scale while the map shows plain models. It also takes taps on a smaller area then.</summary>
    const float SIMPLE_SCALE = 0.6f;
    const string ROCKET = "firework";
    static readonly Vector3 FAR = new(-36, 48, 0), NEAR = new(-10, 16, 0);

    readonly PooledHud npc_ad_ui = new("npc_ad_ui");
    BuildAirShipBomb? build_obj;
    ActorGameObject? npc_obj;
    /// <summary>
    /// _isLoadingNpc is true from the start of _InitNpcObj until the trader is placed, so that a
    /// second Init in between doesn't start another load.
    /// </summary>
    bool _isLoadingNpc, _is_simple;
    SoftShadow? _shadow;

    /// <summary>Where the trader stands: one cell in front.</summary>
    Vector2i appearPos;

    static string bombTraderId => Settings.BombTraderId;

    public static bool IsAnotherStory =>
        StoryDataManager.Instance.GetCurrentStoryConfig() is { } story && story.id.ToInt() != ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB;

    static bool HasFreeDropForAdvert => PlayerDataManager.Instance.CurrentAirshipBombTimes == 0 && moduleUser.IsAdOpen();

    /// <summary>
    /// May be called again for the same balloon: the owner, the cell and the shadow are then
    /// updated, but fadesOut and arrivesAt count only if this call starts loading the trader.
    /// </summary>
    public void Init(BuildAirShipBomb owner, bool fadesOut, Vector2i? arrivesAt)
    {
        build_obj = owner;
        appearPos = owner.GetLogicPosition() - Vector2i.one;
        Node.LocalPosition = Vector3.Zero;
        if (!_shadow.Exists()) _shadow = new Node("shadow", Node) { Layer = Node.Layer }.Add<SoftShadow>();
        _shadow.Place = MapManager.Logic2WorldPos(owner.GetSize().vector2 / 2);
        if (!_isLoadingNpc && npc_obj is null) StartRoutine(_InitNpcObj(fadesOut, arrivesAt));
    }

    IEnumerator _InitNpcObj(bool fadesOut, Vector2i? arrivesAt)
    {
        var map = MapManager.Instance;
        _isLoadingNpc = true;
        while (map.isCreateObjs) yield return null;
        int trader = bombTraderId.ToInt();
        // A trader that the map already has is used again; only without one is a new object made,
        // on appearPos.
        if (map.GetActorObjectData(trader) is not { } data)
        {
            data = new() { id = map.GetUniqueID(), type = OBJECT_TYPE.ACTOR, resource_id = trader, logic_pos = appearPos };
            map.CreateMapGameObject(data, null);
        }
        while (data.mBaseGameObject is not { IsModelLoading: false }) yield return null;
        npc_obj = data.mBaseGameObject as ActorGameObject;
        PlaceNpc();
        _isLoadingNpc = false;
        // An arrival takes precedence: with a cell given, fadesOut has no effect.
        if (build_obj is { } owner && arrivesAt is { } cell) owner.SafeStartCoroutine(Appear(cell));
        else if (fadesOut) FadeOut();
    }

    void PlaceNpc()
    {
        if (!npc_obj.Exists()) return;
        npc_obj.SetLogicPosition(appearPos);
        npc_obj.SetHideModel(false);
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    void RemoveNpc(bool now)
    {
        if (npc_obj.Exists()) MapManager.Instance.DeleteMapGameObject(npc_obj.GetID(), now);
        npc_obj = null;
        npc_ad_ui.Hide();
    }

    /// <summary>
    /// Stopping the routines can cut _InitNpcObj off halfway, before it resets its flag. The flag
    /// is therefore reset here, or a later Init would never load a trader.
    /// </summary>
    public void Clear()
    {
        RemoveNpc(now: true);
        StopAllRoutines();
        ReturnRocket();
        _isLoadingNpc = IsGoingOff = false;
    }

    protected override void OnDestroyed() => Clear();

    public void SetRenderSortingOrder(int order)
    {
        _shadow.OrNull()?.Get<MeshRenderer>()?.Order = order - 1;
        _RefreshBombOrder();
    }

    /// <summary>Called every frame, as the map may have switched to plain models while this one was being loaded.</summary>
    public void SetSimpleShow(bool simple)
    {
        // Without this check the call in each frame would start the scaling anew.
        if (simple == _is_simple) return;
        _is_simple = simple;
        Node.Scale(simple ? SIMPLE_SCALE : 1, FADE);
    }

    public void OnEditEnd(bool cancel)
    {
        if (cancel || !npc_obj.Exists() || build_obj is not { } owner) return;
        // With the balloon on (10, 10) the trader belongs on (9, 9), and walks there unless
        // already on that cell.
        appearPos = owner.GetLogicPosition() - Vector2i.one;
        if (npc_obj.GetLogicPosition() == appearPos) return;
        npc_obj.SetMoveLogicPos(npc_obj.GetLogicPosition());
        npc_obj.Move(appearPos, TRADER_SPEED);
    }

    // ---- out of sight during stories

    IEnumerable<SpriteRenderer> Pictures =>
        Node.All<SpriteRenderer>(inactiveToo: true).Concat(npc_obj.OrNull()?.Node.All<SpriteRenderer>(inactiveToo: true) ?? []);

    public void FadeIn() => Fade(1, Ease.InQuint);

    public void FadeOut() => Fade(0, Ease.OutQuint);

    /// <summary>
    /// The shadow is a mesh and not among Pictures, so it doesn't fade: it goes on or off at once.
    /// </summary>
    void Fade(float alpha, Ease ease)
    {
        foreach (var picture in Pictures) picture.Fade(alpha, FADE).SetEase(ease);
        _shadow.OrNull()?.Node.SetActive(alpha > 0);
    }

    /// <summary>
    /// Works without a tween, as LateUpdate repeats it during another story. LateUpdate doesn't
    /// bring the pictures back afterwards; that takes a call such as FadeIn.
    /// </summary>
    public void HideInStory()
    {
        foreach (var picture in Pictures)
            if (picture.Color.A != 0) picture.Color = picture.Color with { A = 0 };
        _shadow.OrNull()?.Node.SetActive(false);
        npc_ad_ui.Hide();
    }

    protected override void LateUpdate()
    {
        if (IsAnotherStory) HideInStory();
        else if (npc_obj.Exists() && HasFreeDropForAdvert)
            npc_ad_ui.Show(npc_obj, piece => piece.OnTap(() => MapManager.Instance.OnClickSceneObj(build_obj)));
        else npc_ad_ui.Hide();
    }
}
