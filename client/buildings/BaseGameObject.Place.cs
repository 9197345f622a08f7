namespace Town;

// The object's place on the map, and the coloured ground while the player looks for a new one.
public partial class BaseGameObject
{
    const float GRID_DELAY = 0.3f;

    static readonly Color Fits = new(0, 0.9f, 0, 0.8f), Blocked = new(0.9f, 0, 0, 0.8f);
    static readonly BlockType[] InTheWay = [.. Enum.GetValues<BlockType>().Where(static code => !Ground.Carries(code))];

    /// <summary>The bar that fills while the player holds the object, before the coloured ground appears.</summary>
    readonly PooledHud build_ui = new("MoveBuild");

    /// <summary>Moves it to a cell and returns whether it may stand there. Parts of a building stay where they are mounted.</summary>
    public bool SetLogicPosition(Vector2i logic_pos)
    {
        if (!this.Exists() || m_data is null || m_data.isPartition || !MapManager.Instance.Exists()) return true;
        Register(logic_pos);
        Node.Position = new(MapManager.Logic2WorldPos(logic_pos), 0);
        OnPositionChanged();
        return UpdateBlockGridRender();
    }

    /// <summary>Updates its cell while it walks, so that taps find it.</summary>
    /// <returns>Whether the cell has changed.</returns>
    protected bool StandOn(Vector2i cell)
    {
        if (cell == m_data.logic_pos) return false;
        Register(cell);
        return true;
    }

    void Register(Vector2i cell)
    {
        MapManager.Instance.UnRegisterObject(m_data);
        m_data.logic_pos = cell;
        MapManager.Instance.RegisterObject(m_data);
    }

    /// <summary>Moves it there. The player can confirm only while it fits.</summary>
    public void PreviewLogicPos(Vector2i logic_pos)
    {
        bool fits = SetLogicPosition(logic_pos);
        csConsoleLayout.Instance?.SetOkEnable(fits);
    }

    /// <summary>Turns it, its footprint included, and returns whether it fits.</summary>
    public bool SetStyle(int style, Action<BaseGameObject>? call_back = null)
    {
        MapManager.Instance.UnRegisterObject(m_data);
        m_data.style = style;
        MapManager.Instance.RegisterObject(m_data);
        SetModelName(m_data.GetResName(), call_back);
        return UpdateBlockGridRender();
    }

    /// <summary>Shows or hides the coloured ground.</summary>
    /// <param name="isShowAni">Whether a bar fills first.</param>
    public void SetBlockGridVisible(bool show, bool isShowAni)
    {
        var camera = MapCameraController.instance;
        if (MapManager.Instance.GetSelectObjGridRenderer() is { } grid)
        {
            build_ui.Hide();
            if (!show)
            {
                if (IsInHand) grid.Node.SetActive(false);
            }
            else if (!grid.Node.Active && isShowAni && !camera.isPackUp && !moduleBuildingAppearance.isPreview) ShowGridSoon(grid);
            else grid.Node.SetActive(true);
        }
        if (!show) SetRenderSortingOrder(m_data.GetSortingOrder());
        else
        {
            SetRenderSortingOrder(DrawingOrder.IN_HAND);
            UpdateBlockGridRender();
        }
    }

    void ShowGridSoon(SelectObjGridRenderer grid)
    {
        build_ui.Show(this, static bar => bar.Get<MoveBuild>()?.SetProgressBar(), whileEditing: true);
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            build_ui.Hide();
            if (grid.Exists() && IsInHand) grid.Node.SetActive(true);
        }, GRID_DELAY);
    }
}
