namespace Town;

// Where something new stands that no finger has put down.
public partial class MapCameraController
{
    /// <summary>Pixels of a screen 1080 high that the bar with yes and no covers below.</summary>
    const float BAR = 280;

    /// <summary>Moves the new thing to where it may stand and can be seen, as near as possible to where it is.</summary>
    public void MoveToFreePlace()
    {
        if (CurEditingObj is not { } created) return;
        var cell = created.GetLogicPosition();
        var size = created.GetSize();
        bool fits = created.SetLogicPosition(cell) && Map.IsGoodPlace(cell, size);
        int free = fits ? -1 : Map.GetCanPutPosition(cell, start_radius: 1, size, Vector2i.zero, forBuilding: true);
        if (free >= 0) created.PreviewLogicPos(Map.Index2Pos(free));
        BringIntoView(created);
    }

    /// <summary>Lets a lesson go on: what the player has put where it can't stand moves to where it can.</summary>
    public void MakeFit()
    {
        if (input_status == MapInputStatus.Creating && CurEditingObj is { } created && !created.SetLogicPosition(created.GetLogicPosition()))
            MoveToFreePlace();
    }

    /// <summary>Moves the view until the new thing is neither under the bar nor at an edge, and no further.</summary>
    /// <param name="isChosen">Whether the player has put it there, and so sees it unless the bar covers it.</param>
    void BringIntoView(BaseGameObject created, bool isChosen = false)
    {
        const float EDGE = 0.12f, BUBBLE = 0.12f; // for what it will say over its head
        var middle = main_camera.ToScreen(created.GetCenterWorldPos()).xy();
        if (isChosen && !IsUnderBar && IsOnScreen(created)) return;
        var seen = Vector2.Clamp(middle, new(Screen.Width * EDGE, LowestFor(MathF.Abs(GetObjSize().Y) / 2)),
            new Vector2(Screen.Width, Screen.Height) * new Vector2(1 - EDGE, 1 - EDGE - BUBBLE));
        if (middle != seen) TweenCameraPos(main_camera.Node.Position + new Vector3((middle - seen) * MoveSpeed, 0), null, ZoomType.Stay);
    }

    bool IsOnScreen(BaseGameObject thing)
    {
        var middle = main_camera.ToScreen(thing.GetCenterWorldPos()).xy();
        return middle == Vector2.Clamp(middle, Vector2.Zero, new(Screen.Width, Screen.Height));
    }

    /// <summary>Whether the bar with yes and no covers some of what is in hand.</summary>
    public bool IsUnderBar
    {
        get
        {
            if (CurEditingObj is not { } held || csConsoleLayout.Instance is not { Node.Active: true } bar) return false;
            return HiddenBy(bar.Node, main_camera.ToScreen(held.GetCenterWorldPos()).xy(), GetObjSize().xy() / 2) > 1;
        }
    }

    /// <summary>How many pixels higher something must lie so that a bar doesn't cover it.</summary>
    static float HiddenBy(Node bar, Vector2 middle, Vector2 half)
    {
        var (at, size) = ModuleView.GetScreenRect(bar);
        return middle.X + half.X > at.X && middle.X - half.X < at.X + size.X ? MathF.Max(0, LowestFor(half.Y) - middle.Y) : 0;
    }

    /// <summary>How low the middle of something may lie.</summary>
    /// <param name="height">Half its height.</param>
    static float LowestFor(float height) => MathF.Min(height + BAR * Screen.Scale, Screen.Height / 2f);
}
