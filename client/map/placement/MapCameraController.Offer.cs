namespace Town;

// Where something new stands first, and where it settles when the player lets go of it.
public partial class MapCameraController
{
    /// <summary>Pixels of a screen 1080 high: what the bar with yes and no covers below,
    /// and how far a thing must be carried for its place to count as chosen.</summary>
    const float BAR = 280, CHOSEN = 200;

    /// <summary>How many cells at most lie between two that stand together.</summary>
    const int TOGETHER = 8;

    /// <summary>Fewer than this many cells from where it was let go, a thing still stands where the player meant it to.</summary>
    const int NUDGE = 3;

    /// <summary>How many of its middle and corners may be hidden behind something where the player has put it.</summary>
    const int COVERABLE = 2;

    const int HENS = 1, CATTLE = 2;

    static readonly BuildType[][] Families = [[BuildType.Field], [BuildType.Poultry, BuildType.Poultryfood, BuildType.Poultryhouse],
        [BuildType.Livestock, BuildType.Livestockfood]];

    /// <summary>Moves the new thing to where it may stand and can be seen:
    /// beside what it belongs to, or as near as possible to where the player looks.</summary>
    /// <param name="isChosen">Whether the player has picked the place. Then it only moves if it can't stand there,
    /// can hardly be seen, or is an animal or feed far from all others.</param>
    public void MoveToFreePlace(bool isChosen = false)
    {
        if (CurEditingObj is not { } created) return;
        var (cell, size) = (created.GetLogicPosition(), created.GetSize());
        var family = !isChosen
                || TypeOf(created.m_data) is BuildType.Poultry or BuildType.Livestock or BuildType.Poultryfood or BuildType.Livestockfood
            ? FamilyOf(created.m_data)
            : null;
        var (hidden, reach) = isChosen ? (COVERABLE, 2 * TOGETHER) : (0, TOGETHER);
        bool fits = created.SetLogicPosition(cell)
            && (isChosen ? MapManager.HiddenPoints(cell, size) <= hidden : Map.IsGoodPlace(cell, size))
            && (family is null || (family.logic_pos - cell).sqrMagnitude <= reach * reach);
        int free = fits ? -1 : Map.GetCanPutPosition(family?.logic_pos ?? cell, start_radius: 1, size, Vector2i.zero,
            forBuilding: true, coverable: hidden / 2);
        if (free >= 0) created.PreviewLogicPos(Map.Index2Pos(free));
        BringIntoView(created, isChosen);
    }

    void Drop(BaseGameObject dropped)
    {
        if (input_status != MapInputStatus.Bomb) Nudge(dropped);
        BringIntoView(dropped, isChosen: true);
    }

    /// <summary>Moves a thing that was let go with an edge on something else to the place beside that.
    /// If it could hardly be seen there it stays, in red.</summary>
    static void Nudge(BaseGameObject dropped)
    {
        var (cell, size) = (dropped.GetLogicPosition(), dropped.GetSize());
        if (!dropped.SetLogicPosition(cell)
                && Map.GetCanPutPosition(cell, start_radius: 1, size, Vector2i.zero, NUDGE, forBuilding: true,
                    coverable: COVERABLE / 2) is >= 0 and var free
                && MapManager.HiddenPoints(Map.Index2Pos(free), size) <= COVERABLE)
            dropped.PreviewLogicPos(Map.Index2Pos(free));
    }

    /// <summary>The nearest thing beside which it belongs: fields by fields, feed by the animals that eat it,
    /// the first cow by the hens. Its row in the table may name a neighbour.</summary>
    static BaseGameObjectData? FamilyOf(BaseGameObjectData created)
    {
        if (ZOZire.moduleTpl.GetMapBuildingParamTpl(created.resource_id)?.GetParam("standsBy") is { Length: > 0 } neighbour)
            return Map.GetObjectDataByResourceID(neighbour.ToInt(), find_in_fog: false, find_fog_first: false);
        int family = Array.FindIndex(Families, family => family.Contains(TypeOf(created)));
        return family < 0 ? null : Nearest(Families[family]) ?? (family == CATTLE ? Nearest(Families[HENS]) : null);

        BaseGameObjectData? Nearest(BuildType[] types) =>
            Map.GetGameObjectDict().Values
                .Where(data => data != created && data.type == OBJECT_TYPE.BUILD && !data.IsInFog() && types.Contains(TypeOf(data)))
                .MinBy(data => (data.logic_pos - created.logic_pos).sqrMagnitude);
    }

    static BuildType TypeOf(BaseGameObjectData data) => (BuildType)(MapBuildingConfig.GetRow(data.resource_id)?.type ?? 0);

    /// <summary>Whether it is there for its looks: then the player's own place counts, not the next best.</summary>
    static bool IsPretty(BaseGameObjectData data) =>
        MapBuildingConfig.GetRow(data.resource_id)?.tag is QMConfig.BUILD_TAG_DECORATE or QMConfig.BUILD_TAG_FENCE
            or QMConfig.BUILD_TAG_EVENT;

    static bool IsFence(BaseGameObjectData data) => MapBuildingConfig.GetRow(data.resource_id)?.tag == QMConfig.BUILD_TAG_FENCE;

    /// <summary>Moves the view until the new thing is neither under the bar nor at an edge, and no further.</summary>
    /// <param name="isChosen">Whether the player has put it there, and so sees it unless the bar covers it.</param>
    void BringIntoView(BaseGameObject created, bool isChosen = false)
    {
        const float EDGE = 0.12f, BUBBLE = 0.12f; // for what it will say over its head
        var (middle, screen) = (main_camera.ToScreen(created.GetCenterWorldPos()).xy(), new Vector2(Screen.Width, Screen.Height));
        if (isChosen && !IsUnderBar && middle == Vector2.Clamp(middle, Vector2.Zero, screen)) return;
        var seen = Vector2.Clamp(middle, new(screen.X * EDGE, LowestFor(MathF.Abs(GetObjSize().Y) / 2)),
            screen * new Vector2(1 - EDGE, 1 - EDGE - BUBBLE));
        if (middle != seen) TweenCameraPos(main_camera.Node.Position + new Vector3((middle - seen) * MoveSpeed, 0), null, ZoomType.Stay);
    }

    /// <summary>Whether the bar with yes and no covers some of what is in hand.</summary>
    public bool IsUnderBar
    {
        get
        {
            if (CurEditingObj is not { } held || csConsoleLayout.Instance is not { Node.Active: true } bar) return false;
            var (at, size) = ModuleView.GetScreenRect(bar.Node);
            var (middle, half) = (main_camera.ToScreen(held.GetCenterWorldPos()), GetObjSize() / 2);
            return middle.Y + 1 < LowestFor(half.Y) && middle.X + half.X > at.X && middle.X - half.X < at.X + size.X;
        }
    }

    /// <summary>How low the middle of something may lie.</summary>
    /// <param name="height">Half its height.</param>
    static float LowestFor(float height) => MathF.Min(height + BAR * Screen.Scale, Screen.Height / 2f);
}
