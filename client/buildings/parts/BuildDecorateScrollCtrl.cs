using System.Collections;

namespace Town;

/// <summary>An endless wheel with the parts for one place. It has momentum and always comes to rest on one of them.</summary>
public sealed class BuildDecorateScrollCtrl : Component, IWheel
{
    const float SHORTEST = 0.001f, LONGEST = 0.05f; // seconds of a step, whatever the frames do
    const float SLOWEST = 60; // units a second; below that it settles on a cell

    public string placeId = "";

    /// <summary>The visible area, which also takes drags, and what moves inside it.</summary>
    public Node scrollRoot, content;

    /// <summary>The first one is copied when more are needed.</summary>
    public BuildDecorateScrollItem[] items;

    /// <summary>The share of the speed that is left after a second, and the seconds of the move onto a cell.</summary>
    public float decelerationRate = 0.1f, elasticity = 0.1f;

    public event Action? selectChangeEvent, scrollChangeEvent;

    /// <summary>Called with the place and the chosen part, which is empty for none.</summary>
    [NonSerialized] public Action<string, string>? onPartSelectChange;

    readonly List<BuildDecorateScrollItem> _itemPool = [];

    /// <summary>The parts on the wheel. The first entry is null and stands for no part.</summary>
    TplMapBuildingPart?[] _tpls = [null];
    TplMapBuildingPart? _selectedTpl;
    float _viewHeight, _itemHeight, _offsetY, _speedY, _filledAt = float.NaN;
    bool _isDragging, _isScroll;
    Routine? _scrollRoutine;

    static float Step => Math.Clamp(Clock.RealDelta, SHORTEST, LONGEST);

    protected override void OnCreated()
    {
        scrollRoot.Add<Mask>();
        _itemPool.AddRange(items);
        foreach (var cell in items) cell.Node.SetActive(false);
        var touch = EventListener.Get(scrollRoot);
        touch.onBeginDrag = _ => BeginDrag();
        touch.onDrag = (_, movement) => Drag(movement.Y * GUIManager.CanvasHeight / Screen.Height);
        touch.onEndDrag = _ => EndDrag();
    }

    /// <summary>Fills the wheel and stops it at the part that stands at this place, or at the given one if that belongs here.</summary>
    public void SetData(string buildId, TplMapBuildingPart? partTpl)
    {
        Layouts.Run(); // a window that opens has no sizes yet
        _itemHeight = items[0].Node.Rect.Height;
        _viewHeight = scrollRoot.Rect.Height;
        _tpls = [null, .. moduleMapBuilding.GetAllPartTplsByPlace(buildId, placeId)];
        string part = partTpl is not null && partTpl.buildingId == buildId && partTpl.placeId == placeId
            ? partTpl.id
            : moduleMapBuilding.GetPartByPlace(buildId, placeId);
        Stop();
        SetIsScroll(false);
        int index = part == "" ? 0 : Math.Max(0, Array.FindIndex(_tpls, row => row?.id == part));
        _offsetY = -_itemHeight * index;
        _FillCells();
        SetSelectedData(_tpls[index]);
    }

    public void SetSelectedData(TplMapBuildingPart? data)
    {
        if (data != _selectedTpl)
        {
            _selectedTpl = data;
            selectChangeEvent?.Invoke();
            onPartSelectChange?.Invoke(placeId, data?.id ?? "");
        }
        if (data is not null) moduleMapBuilding.ClearNewUnlockFlag(data.id);
    }

    public TplMapBuildingPart? GetSelectedData() => _selectedTpl;

    public bool IsScrolling() => _isScroll;

    public void SetIsScroll(bool flag)
    {
        if (flag == _isScroll) return;
        _isScroll = flag;
        scrollChangeEvent?.Invoke();
    }

    /// <summary>Brings a cell to the middle.</summary>
    public void ScrollToItem(Node target)
    {
        if (_isScroll) return;
        SetIsScroll(true);
        Run(_MoveToCell((int)MathF.Round(target.LocalPosition.Y / _itemHeight)));
    }

    public void Refresh()
    {
        foreach (var cell in _itemPool) cell.Refresh();
    }

    // ---- cells: cell i stands at i times its height and shows entry i modulo their number

    public static int _Mod(int a, int b) => b <= 0 ? a : (a % b + b) % b;

    void _FillCells()
    {
        _filledAt = _offsetY;
        int first = (int)MathF.Floor((-0.5f * _viewHeight - _offsetY) / _itemHeight),
            last = (int)MathF.Ceiling((0.5f * _viewHeight - _offsetY) / _itemHeight);
        while (_itemPool.Count < last - first + 1) _itemPool.Add(_itemPool[0].Node.Copy(content).Get<BuildDecorateScrollItem>()!);
        for (int i = first; i <= last; i++)
        {
            var cell = _itemPool[_Mod(i, _itemPool.Count)];
            cell.Node.LocalPosition = new(0, i * _itemHeight, 0);
            cell.Node.SetActive(true);
            cell.SetData(_tpls[_Mod(i, _tpls.Length)], this);
        }
        content.SetLocalY(_offsetY);
    }

    protected override void LateUpdate()
    {
        if (_offsetY != _filledAt) _FillCells();
    }

    // ---- drags and the mouse wheel

    /// <summary>Forgets a drag that was cut short with its window, or what is left of its momentum.</summary>
    protected override void OnDisabled() => (_isDragging, _speedY) = (false, 0);

    void BeginDrag()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        _isDragging = true;
        SetIsScroll(true);
        Run(_CheckSpeed());
    }

    void Drag(float up)
    {
        if (!_isDragging) return;
        _speedY = up / Step;
        _offsetY += up;
    }

    void EndDrag()
    {
        if (!_isDragging) return;
        _isDragging = false;
        Run(_MoveStop());
    }

    /// <summary>Moves on by one part for each notch of the mouse wheel.</summary>
    void IWheel.OnWheel(PointerEvent it, float notches)
    {
        if (_isDragging || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        SetIsScroll(true);
        _speedY -= notches * (SLOWEST - _itemHeight * MathF.Log(decelerationRate));
        Run(_MoveStop());
    }

    // ---- motion

    void Run(IEnumerator motion)
    {
        Stop();
        _scrollRoutine = StartRoutine(motion);
    }

    void Stop()
    {
        _scrollRoutine?.Stop();
        _scrollRoutine = null;
    }

    /// <summary>Takes the speed away while the finger rests.</summary>
    IEnumerator _CheckSpeed()
    {
        while (_isDragging)
        {
            _speedY *= 1 - Math.Clamp(10 * Step, 0, 1);
            yield return null;
        }
    }

    IEnumerator _MoveStop()
    {
        while (_speedY != 0)
        {
            float step = _speedY * Step;
            _speedY *= MathF.Pow(decelerationRate, Step);
            _offsetY += step;
            if (MathF.Abs(_speedY) < SLOWEST) _speedY = 0;
            yield return null;
        }
        yield return _MoveToCell((int)MathF.Round(-_offsetY / _itemHeight));
    }

    IEnumerator _MoveToCell(int cellIndex)
    {
        float target = -_itemHeight * cellIndex, speed = 0;
        while (_offsetY != target)
        {
            _offsetY = Spring.Damp(_offsetY, target, ref speed, elasticity, Step);
            if (MathF.Abs(_offsetY - target) < 1) _offsetY = target;
            yield return null;
        }
        SetSelectedData(_tpls[_Mod(cellIndex, _tpls.Length)]);
        SetIsScroll(false);
        _scrollRoutine = null;
    }
}
