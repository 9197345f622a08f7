/*
 * Lays out one board at a time from its grid, turns touches into a stroke over neighbouring lamps,
 * and lets the figure follow its end. ShowLevel clears the old board, looks up the new one and
 * passes it to Lay. The handlers that CellAt puts on the lamps then lead to OnTouchCell, which
 * picks the place where the stroke changes, and UpdateStroke cuts or lengthens it there and
 * reports a full stroke through NotifyLevelPassed. The places of the cells are worked out from
 * _tplLevel, so PlaceOf and its callers need a board to be laid. Lamps, lines and the figure are
 * reused between boards.
 */
namespace Town;

// The board: lamps, the wire from one to the next, and a figure that flies at its end.
public partial class OneStrokeGameView
{
    const int ENTRY = 1;
    const string SOMEBODY = "1122";
    const float COME = 0.6f, GO = 0.5f, SMALL = 0.5f, DRAW = 0.2f, FLY = 0.05f, MODEL_SCALE = 130;

    static readonly Vector2 cellSize = new(150, 136), ROOM = new(960, 680);

    /// <summary>Hidden; lamps and pieces of wire are copies of them.</summary>
    public Image imgCell, imgLine;
    public Node npcRoot, animRoot;

    /// <summary>Small boards are shown larger.</summary>
    public Node board;

    /// <summary>
    /// Both lists only grow. _cells[i] shows grid[i]; while the player draws, _lines[i] joins
    /// _strokes[i] to _strokes[i + 1].
    /// </summary>
    readonly List<Image> _cells = [], _lines = [];
    /// <summary>
    /// Grid indexes of the lit lamps in order, none of them twice. It is empty until the first
    /// touch and then starts with the entry.
    /// </summary>
    readonly List<int> _strokes = [];
    TplOneStrokeLayout? _tplLevel;
    (string Name, Node Model, Vector3 Scale)? _npc;
    /// <summary>
    /// The model that is wanted, whether loaded or still on its way; "" for none.
    /// </summary>
    string _npcName = "";
    double _blockedUntil;
    bool _isPress, _isPassed;

    /// <summary>Whether the board is solved but the server doesn't know it. The next touch reports it.</summary>
    bool _isUnsent;

    // ---- places

    (int Line, int Row) PlaceOf(int index) => (index / _tplLevel!.rows, index % _tplLevel.rows);

    Vector2 GetCellPos(int index)
    {
        var (line, row) = PlaceOf(index);
        return new(cellSize.X * (row - (_tplLevel!.rows - 1) * 0.5f), cellSize.Y * ((_tplLevel.lines - 1) * 0.5f - line));
    }

    /// <summary>
    /// Plain indexes would mislead at the edges: with 3 rows, 2 and 3 are (0, 2) and (1, 0), a
    /// distance of 3. Diagonals have a distance of 2 and don't count either.
    /// </summary>
    bool IsNeighbor(int one, int other)
    {
        var a = PlaceOf(one);
        var b = PlaceOf(other);
        return Math.Abs(a.Line - b.Line) + Math.Abs(a.Row - b.Row) == 1;
    }

    // ---- a board comes and goes

    /// <param name="passed">Whether to show it solved.</param>
    void ShowLevel(int index, bool passed)
    {
        // If a lookup below fails, _tplLevel stays null and touches do nothing.
        ClearBoard();
        if (_tplGame?.layouts.ElementAtOrDefault(index) is not { } id) Miss($"找不到一笔画游戏 {_tplGame?.id} 序号为 {index} 的一笔画游戏关卡");
        else if (moduleTpl.GetOneStrokeLayoutTpl(id) is not { } level) Miss($"找不到一笔画游戏关卡模板：{id}");
        else if (!level.grid.Contains(ENTRY)) Miss($"一笔画游戏关卡 {id} 找不到入口");
        else Lay(level, passed);
    }

    void Lay(TplOneStrokeLayout level, bool passed)
    {
        _tplLevel = level;
        _isPassed = passed;
        _isUnsent = false;
        // A board of 4 by 4 gets min(960 / 600, 680 / 544) = 1.25. One more than 6 cells wide or 5
        // high is not shrunk to fit.
        board.LocalScale = new(Math.Clamp(Math.Min(ROOM.X / (level.rows * cellSize.X), ROOM.Y / (level.lines * cellSize.Y)), 1, 1.5f));
        for (int i = 0; i < level.grid.Length; i++)
        {
            var cell = CellAt(i);
            int code = level.grid[i];
            cell.SetSpriteTo(code == ENTRY ? "entry" : code < 0 ? $"{code}" : passed ? "visit" : "default");
            cell.Node.Rect.AnchoredPosition = GetCellPos(i) + Lean(code);
            Appear(cell);
        }
        // The positive numbers in the grid give the order of the solution, so a solved board has
        // its figure on the highest one.
        int last = Array.IndexOf(level.grid, passed ? level.grid.Max() : ENTRY);
        for (int step = 1; passed && step < level.grid.Max(); step++)
        {
            var line = LineAt(step - 1);
            Connect(line, Array.IndexOf(level.grid, step), Array.IndexOf(level.grid, step + 1));
            Appear(line);
        }
        LoadNPCImage();
        npcRoot.Rect.AnchoredPosition = GetCellPos(last);
        npcRoot.LocalScale = new(SMALL);
        npcRoot.Scale(1, COME).SetEase(Ease.OutBack);
        _blockedUntil = Clock.Time + COME;
    }

    /// <summary>How far an obstacle is off the middle of its cell. It may stand on the lower edge, hang from the upper one,
    /// or lean to a side, depending on its first digit.</summary>
    static Vector2 Lean(int code) => $"{code}" switch
    {
        ['-', '2', ..] => new(0, 10), // it is higher than a lamp
        ['-', '3', ..] => new(0, cellSize.Y / 4),
        ['-', '4', ..] => new(cellSize.X / 4, 0),
        ['-', '5', ..] => new(-cellSize.X / 4, 0),
        _ => default
    };

    static void Appear(Image image)
    {
        image.Node.SetActive(true);
        image.Color = image.Color with { A = 0 };
        image.Node.LocalScale = new(SMALL);
        image.Node.Scale(1, COME).SetEase(Ease.OutBack);
        image.Fade(1, COME);
    }

    void FadeOut(Action callback)
    {
        foreach (var image in _cells.Concat(_lines))
        {
            Tweens.Kill(image);
            image.Node.Scale(SMALL, GO).SetEase(Ease.InBack);
            image.Fade(0.2f, GO).SetEase(Ease.InBack);
        }
        npcRoot.Scale(SMALL, GO).SetEase(Ease.InBack);
        // Touches are ignored until the callback is due, so nobody draws on a board that is
        // leaving.
        _blockedUntil = Clock.Time + GO;
        Tweens.Call(Node, GO, callback);
    }

    void ClearBoard()
    {
        // FadeOut hangs its delayed call on Node. Dropping it keeps that call from replacing the
        // board that comes next.
        Tweens.Kill(Node);
        Tweens.Kill(npcRoot);
        foreach (var image in _cells.Concat(_lines))
        {
            Tweens.Kill(image);
            Tweens.Kill(image.Node);
            image.Node.SetActive(false);
        }
        _strokes.Clear();
        _tplLevel = null;
        _isPress = _isPassed = _isUnsent = false;
    }

    Image CellAt(int index)
    {
        while (_cells.Count <= index)
        {
            // The handlers capture this copy; _cells.Count would have grown by the time they run.
            int own = _cells.Count;
            var cell = imgCell.Node.Copy(imgCell.Node.Parent, $"Lamp{own}").Get<Image>()!;
            var listener = EventListener.Get(cell.Node);
            listener.onPress = (_, isDown) =>
            {
                if (listener.is_drag) return; // the finger is still down and draws on over other lamps
                // This has to come before OnTouchCell, which ignores lamps while no finger is
                // down.
                _isPress = isDown;
                if (isDown) OnTouchCell(own);
                else Walk(false);
            };
            listener.onEnter = _ => OnTouchCell(own);
            listener.onEndDrag = _ =>
            {
                _isPress = false;
                Walk(false);
            };
            _cells.Add(cell);
        }
        return _cells[index];
    }

    Image LineAt(int index)
    {
        while (_lines.Count <= index) _lines.Add(imgLine.Node.Copy(imgLine.Node.Parent, $"Line{_lines.Count}").Get<Image>()!);
        return _lines[index];
    }

    void Connect(Image line, int from, int to)
    {
        Vector2 start = GetCellPos(from), end = GetCellPos(to);
        line.Node.Rect.AnchoredPosition = (start + end) / 2;
        // Neighbours in one column get exactly the same X from GetCellPos, so the wire is turned
        // upright for them.
        line.Node.LocalAngles = new(0, 0, start.X == end.X ? 90 : 0);
    }

    // ---- the stroke

    void OnTouchCell(int index)
    {
        if (!_isPress || _tplLevel is not { } level || Clock.Time < _blockedUntil) return;
        if (_isUnsent)
        {
            // Cleared before sending, so that more touches don't send it again meanwhile.
            // NotifyLevelPassed sets it anew if the report fails.
            _isUnsent = false;
            NotifyLevelPassed().Forget();
        }
        if (_isPassed || level.grid[index] < 0) return;
        if (_strokes.Count == 0) _strokes.Add(Array.IndexOf(level.grid, ENTRY));
        // A lamp that is already lit cuts the stroke back to itself. A new one is joined to its
        // latest neighbour in the stroke, and what came after that is undone: with 3 rows and the
        // stroke 0, 1, 2, touching 4 finds lamp 1, and the stroke becomes 0, 1, 4.
        int step = _strokes.IndexOf(index);
        if (step == _strokes.Count - 1 && step >= 0) return;
        if (step >= 0) UpdateStroke(step, -1);
        else if (_strokes.FindLastIndex(cell => IsNeighbor(cell, index)) is >= 0 and var branch) UpdateStroke(branch, index);
        else Hop(_strokes[^1]); // the wire can only go on from here
    }

    void Hop(int cell)
    {
        var lamp = _cells[cell].Node;
        Tweens.Kill(lamp);
        lamp.LocalScale = Vector3.One;
        lamp.PunchScale(new(0.15f), 0.25f);
    }

    /// <param name="pos">The last position of the stroke that stays.</param>
    /// <param name="index">The lamp to which it goes from there; -1 for none.</param>
    void UpdateStroke(int pos, int index)
    {
        while (_strokes.Count > pos + 1)
        {
            _cells[_strokes[^1]].SetSpriteTo("default");
            _strokes.RemoveAt(_strokes.Count - 1);
            var line = LineAt(_strokes.Count - 1);
            Tweens.Kill(line);
            line.Fade(0, DRAW).OnComplete(() => line.Node.SetActive(false));
        }
        if (index >= 0)
        {
            _cells[index].SetSpriteTo("visit");
            Hop(index);
            SoundManager.Instance.PlayEffect("peg");
            _strokes.Add(index);
            var line = LineAt(_strokes.Count - 2);
            // A fade-out may still be running on this line and would hide it at its end.
            Tweens.Kill(line);
            Connect(line, _strokes[^2], index);
            line.Node.SetActive(true);
            // FadeOut leaves the lines of the last board at SMALL.
            line.Node.LocalScale = Vector3.One;
            line.Color = line.Color with { A = 0 };
            line.Fade(1, DRAW);
        }
        FlyTo(GetCellPos(_strokes[^1]));
        // The count includes the entry. As no lamp is in the stroke twice, its length alone tells
        // whether the board is solved.
        if (_strokes.Count != _tplLevel!.steps) return;
        _isPassed = true;
        NotifyLevelPassed().Forget();
    }

    // ---- the figure that follows the wire

    void FlyTo(Vector2 target)
    {
        Vector2 way = target - npcRoot.Rect.AnchoredPosition;
        Walk(true);
        if (Animator is { } animator)
        {
            // A step straight up or down keeps the side to which the figure last turned.
            if (MathF.Abs(way.X) >= cellSize.X) animator.SetFloat("f_x_axis", MathF.Sign(way.X));
            animator.SetFloat("f_y_axis", way.Y > 0 ? 1 : -1);
        }
        Tweens.Kill(npcRoot);
        // The tween just killed may be the one from Lay that was still growing the figure.
        npcRoot.LocalScale = Vector3.One;
        npcRoot.AnchorMove(target, FLY).OnComplete(() => { if (_isPassed) Walk(false); });
    }

    Animator? Animator => _npc is { Model: { } model } && model.Exists() ? model.GetBelow<Animator>() : null;

    void Walk(bool isWalking) => Animator?.SetBool("b_walk", isWalking);

    void LoadNPCImage()
    {
        string id = _tplGame!.NPCId == "" ? SOMEBODY : _tplGame.NPCId;
        var row = moduleTpl.GetNPCTpl(id);
        if (row is null) Miss($"找不到一笔画游戏 {_tplGame.id} 的NPC模板 {id}，将使用默认NPC");
        string name = (row ?? moduleTpl.npcs[0]).resName + "-near";
        if (name == _npcName) return;
        // This clears _npcName, so the new name can only be set afterwards.
        RecycleNPCImage();
        _npcName = name;
        ObjectPoolManager.Instance.GetObject(name, name, model =>
        {
            if (model is null) return;
            // By now the window may be closed, another figure wanted or one already in place. The
            // model then goes straight back to the pool.
            if (!isShow || _npcName != name || _npc is not null)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, model);
                return;
            }
            // The scale is noted before it is changed, so that RecycleNPCImage can restore it.
            _npc = (name, model, model.LocalScale);
            Layers.SetDeep(model, Layers.UI);
            model.SetParent(animRoot, keepPlace: false);
            model.LocalPosition = default;
            model.LocalScale = new(MODEL_SCALE, MODEL_SCALE, 1);
            ThrowShadow(model, isShown: false);
            OnMatchSortingOrderFinish();
        });
    }

    /// <summary>Shows or hides the figure's shadow. On a board that hangs on a wall, there is no ground for it.</summary>
    static void ThrowShadow(Node model, bool isShown)
    {
        foreach (var sprite in model.All<SpriteRenderer>(inactiveToo: true))
            if (sprite.Node.Name is "shadow" or "roundshadow") sprite.Node.SetActive(isShown);
    }

    /// <summary>Draws the figure over the board.</summary>
    public override void OnMatchSortingOrderFinish()
    {
        base.OnMatchSortingOrderFinish();
        if (_npc is not { } npc || !npc.Model.Exists()) return;
        // With the canvas at 20, a part with an offset of 3 is drawn at 24.
        int order = Node.Get<Canvas>()?.Order ?? 1;
        foreach (var renderer in npc.Model.All<Renderer>(inactiveToo: true))
            renderer.Order = order + 1 + (renderer.Node.Get<RenderOrderOffset>()?.Offset ?? 0);
        foreach (var sprite in npc.Model.All<SpriteRenderer>(inactiveToo: true)) sprite.Color = Color.White;
    }

    void RecycleNPCImage()
    {
        // Cleared even when there is no model yet, so that a load still under way is refused when
        // it arrives.
        _npcName = "";
        if (_npc is not { } npc) return;
        _npc = null;
        if (!npc.Model.Exists()) return;
        // Scale, shadow and layer are set back before the pool can hand the model out again.
        npc.Model.LocalScale = npc.Scale;
        ThrowShadow(npc.Model, isShown: true);
        Layers.SetDeep(npc.Model, Layers.MapUnit);
        ObjectPoolManager.Instance.ReturnObject(npc.Name, npc.Name, npc.Model);
    }
}
