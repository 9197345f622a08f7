namespace Town;

// The marker over a chest that has a main character near it. This is checked about once a second.
public partial class ChestGameObject
{
    const int NEAR = 3, NOBODY = -1;

    readonly PooledHud chest_ui = new("hud_chest_info");

    /// <summary>The chest whose marker was shown last, and the one whose marker was tapped: that one doesn't come back.</summary>
    int ShowId = NOBODY, DeleteId = NOBODY;
    float _last_check_time, _next_check_delay = 1;
    bool _hide_bubble;

    static float NextDelay() => 0.8f + 0.4f * Luck.Dice().NextSingle();

    protected override void Update()
    {
        if (_hide_bubble || moduleOtherUser.Viewing || (_last_check_time += Clock.Delta) < _next_check_delay) return;
        _last_check_time = 0;
        _next_check_delay = NextDelay();
        CheckMarker();
    }

    protected override void LateUpdate()
    {
        chest_ui.Piece?.SetActive(MapCameraController.instance.InputStatus == MapInputStatus.Normal);
    }

    void CheckMarker()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying())
        {
            chest_ui.Hide();
            return;
        }
        bool wasTapped = ShowId != NOBODY && ShowId == DeleteId,
            isLocked = m_data.target_item_ids != "" || m_data.build_lock_item_ids != "";
        if (!m_data.IsActive() || wasTapped || isLocked || moduleMap.GetMapInfo(MapManager.CurMapId) is not { } map) return;
        if (!m_data.IsInFog() && Finders(map).Any(IsNear)) chest_ui.Show(this, FillMarker, keepsInSight: true);
        else chest_ui.Hide();
    }

    /// <summary>The characters that can find chests on this map.</summary>
    static IEnumerable<int> Finders(RespCommon.MapInfo map) =>
        (map.mainActors is { Length: > 0 } chosen ? chosen : moduleTpl.GetMapTpl(MapManager.CurMapId)?.playerIdList ?? [])
            .Select(static id => id.ToInt());

    bool IsNear(int actor)
    {
        var leader = MapManager.Instance.CurPlayerGameobject.OrNull()?.m_data;
        if ((leader?.resource_id == actor ? leader : MapManager.Instance.GetActorObjectData(actor)) is not { } data) return false;
        var away = data.logic_pos - GetLogicPosition();
        return Math.Abs(away.x) <= NEAR && Math.Abs(away.y) <= NEAR;
    }

    void FillMarker(Node marker)
    {
        ShowId = GetID();
        marker.Get<hud_chest_info>()?.SetData(GetConfigID());
        marker.OnTap(() =>
        {
            DeleteId = GetID();
            chest_ui.Hide();
            MapManager.Instance.OnClickSceneObj(this, show_nearby: true);
        });
    }
}
