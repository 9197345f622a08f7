/*
 * Shows the maze's goals as overlapping pages, one of them open, and claims rewards without a tap.
 * OnEnabled builds the pages, opens the one of the present goal and starts _CheckReward, which is
 * called again on every task event. _index holds the open page or the one being turned to, and is
 * -1 while none is chosen. _ShowPage sets a state at once; _SwitchPage animates towards it and
 * ends by calling _ShowPage. rewardMask doubles as a lock, so that two claims don't run side by
 * side.
 */
namespace Town;

/// <summary>The goals of the maze, each on a page of its own (a patch of a quilt). Rewards are claimed automatically.</summary>
public sealed class MazeTabGoal : MazeTabBase
{
    const float TURN = 0.3f, SLOW_TURN = 1;

    /// <summary>Milliseconds to look at a prize, for the next page to open, and to wait after the last prize.</summary>
    const int LOOK = 2000, TURNING = 1000, LAST = 500;

    public Node panelPages, panelCurr, rewardFinish, imageInfo, tipsMask, rewardMask, imageTask;

    /// <summary>How a finished page looks, the open one, and one still to be done.
    /// The first and the last also say how wide pages are.</summary>
    public Image imageFirst, imageCurr, imageLast;
    public MazePage imagePage;
    public Picture imageIcon;
    public Text txtActivity, txtReward;

    int _index = -1;
    float _space;
    string[] _taskIds = [];
    readonly List<MazePage> _pages = [];
    readonly List<MazeTabGoalItem> _items = [];
    Tween? _tweener;

    static int StatusOf(string id) => moduleMaze.GetTaskData(id)?.status ?? 0;

    /// <summary>
    /// The last page that a tap may open. IndexOf gives -1 for a goal that isn't in the list, which
    /// Max turns into the first page.
    /// </summary>
    int Present => Math.Max(0, Array.IndexOf(_taskIds, moduleMaze.GetSubTaskData()?.taskSubId ?? ""));

    protected override void OnCreated()
    {
        imageInfo.OnTap(() => tipsMask.SetActive(true));
        tipsMask.Closes(tipsMask);
    }

    /// <summary>Builds the pages, and rebuilds them when the next maze has other goals.</summary>
    void Build()
    {
        // Pages are kept as long as the list of goals is the same, and also when there is no row
        // for the maze.
        if (moduleTpl.GetTaskMazeTpl(moduleMaze.GetMazeTpl()?.taskId) is not { } row || row.subTaskList.SequenceEqual(_taskIds)) return;
        foreach (var page in _pages) page.Node.Destroy();
        _pages.Clear();
        _items.Clear();
        _taskIds = row.subTaskList;
        // What the widest page has left beside the narrowest one and the open goal is shared out
        // among the pages. With widths of 700, 100 and 400 and five goals that is (700 - 100 -
        // 400) / 5 = 40.
        _space = MathF.Round((imageLast.Node.Rect.Width - imageFirst.Node.Rect.Width - panelCurr.Rect.Width) / _taskIds.Length);
        for (int i = _taskIds.Length - 1; i >= 0; i--) // the first lies on top
        {
            var page = imagePage.Node.Copy(panelPages).Get<MazePage>()!;
            Pin(page.Node, side: 0, at: 0);
            // The model itself is switched off at the end of the first build, so later copies have
            // to be switched on here.
            page.Node.SetActive(true);
            page.number.Value = $"{i + 1}";
            // The handler needs a variable of its own: the loop's i is shared and would be -1 by
            // the time of a tap.
            int index = i;
            page.OnTap(() =>
            {
                if (index <= Present) _SwitchPage(index, TURN);
                else moduleView.ShowStaticTipsWithId("ui.maze.later");
            });
            var cell = panelCurr.Copy(page.Node);
            Pin(cell, side: 1, at: -_space);
            var item = cell.Get<MazeTabGoalItem>()!;
            item.SetData(_taskIds[i]);
            // The loop runs backwards, so inserting in front keeps both lists in the order of
            // _taskIds.
            _pages.Insert(0, page);
            _items.Insert(0, item);
        }
        foreach (var model in (Node[])[imagePage.Node, panelCurr, imageFirst.Node, imageCurr.Node, imageLast.Node]) model.SetActive(false);
        txtActivity.Value = UtilsFunc.I18n(row.desc);
        txtReward.Value = UtilsFunc.I18n(row.rewardDesc);
        imageIcon.SetTexture(row.icon);
        _index = -1;
    }

    /// <summary>Fixes a node to the left side (0) or the right one (1), so that it grows away from there.</summary>
    static void Pin(Node node, float side, float at)
    {
        node.Rect.AnchorMin = node.Rect.AnchorMax = node.Rect.Pivot = new(side, 0.5f);
        node.Rect.AnchoredPosition = new(at, 0);
    }

    // ---- pages

    float WidthOf(int page, int shown) =>
        page < shown ? imageFirst.Node.Rect.Width + page * _space : imageLast.Node.Rect.Width - (_taskIds.Length - 1 - page) * _space;

    /// <summary>
    /// The open page has its own look whatever its status. Of the others, goals that were reached
    /// look finished even before their reward is claimed.
    /// </summary>
    Sprite? _GetBgSprite(int page, int shown) =>
        (page == shown ? imageCurr
            : StatusOf(_taskIds[page]) is TaskState.OVER or TaskState.DONE ? imageFirst
            : imageLast).Sprite;

    public bool IsTaskFlagVisible(int index) => index > 0 && StatusOf(_taskIds[0]) > TaskState.DOING;

    /// <summary>
    /// Puts widths, pictures, goals and alphas into their final state, so it also tidies up after a
    /// turn that was cut short. The index must be that of an existing page.
    /// </summary>
    public void _ShowPage(int index)
    {
        for (int i = 0; i < _pages.Count; i++)
        {
            // Pages before the open one are stacked from the left, the rest up to the right edge.
            // With outer widths of 100 and 700, steps of 40 and page 2 of 0 to 4 open, the widths
            // are 100, 140, 620, 660 and 700. Page 2 then shows 480: the goal's 400 and 40 on
            // either side.
            Widen(i, WidthOf(i, index));
            _pages[i].Set(_GetBgSprite(i, index), i != index && StatusOf(_taskIds[i]) == TaskState.OVER);
            _items[i].Node.SetActive(i == index);
        }
        AlphaControl.Get(_items[index]).SetAlpha(1);
        imageTask.SetActive(IsTaskFlagVisible(index));
        AlphaControl.Get(imageTask).SetAlpha(1);
        _index = index;
    }

    void Widen(int page, float width) => _pages[page].Node.Rect.SizeDelta = new(width, imageLast.Node.Rect.Height);

    public void _SwitchPage(int index, float seconds)
    {
        if (index == _index || index < 0 || index >= _items.Count) return;
        // _index already names the target of the running turn, so that turn is finished at once
        // and the new one starts from a settled state.
        if (_tweener is { IsAlive: true })
        {
            _tweener.Kill();
            _ShowPage(_index);
        }
        // Only pages from the old to the new one change. Going from 1 to 3, pages 1 and 2 shrink
        // into the left stack, page 3 keeps its width but gets the open look, and the others stay
        // as they are.
        int before = _index, from = Math.Min(before, index), to = Math.Max(before, index);
        var old = AlphaControl.Get(_items[before]);
        var next = AlphaControl.Get(_items[index]);
        var medal = AlphaControl.Get(imageTask);
        next.SetAlpha(0);
        _items[index].Node.SetActive(true);
        float medalBefore = IsTaskFlagVisible(before) ? 1 : 0, medalAfter = IsTaskFlagVisible(index) ? 1 : 0;
        medal.SetAlpha(medalBefore);
        // On if either page has it, as it must be there to fade in or out.
        imageTask.SetActive(medalBefore + medalAfter > 0);
        _index = index;
        _tweener = Tweens.Progress(Node, seconds, share =>
        {
            for (int i = from; i <= to; i++)
            {
                Widen(i, float.Lerp(WidthOf(i, before), WidthOf(i, index), share));
                _pages[i].Fade(_GetBgSprite(i, index), share);
            }
            old.SetAlpha(1 - share);
            next.SetAlpha(share);
            medal.SetAlpha(float.Lerp(medalBefore, medalAfter, share));
        }).OnComplete(() => _ShowPage(index));
    }

    // ---- prizes

    protected override void OnEnabled()
    {
        Listen(moduleMaze, ModuleMaze.EVENT_MAZE_TASK_UPDATE, () =>
        {
            _RefreshView();
            _CheckReward().Forget();
        });
        Build();
        if (_items.Count == 0) return;
        _RefreshView();
        if (_index < 0) _ShowPage(Present);
        _CheckReward().Forget();
    }

    protected override void OnDisabled() => StopListening();

    public override void OnViewHide()
    {
        _index = -1;
        _tweener?.Kill();
        // Closing may cut a claim short, with the icon half faded and the mask on. A mask left on
        // would make the next _CheckReward return at once.
        AlphaControl.Get(imageIcon).SetAlpha(1);
        rewardMask.SetActive(false);
    }

    void _RefreshView()
    {
        foreach (var item in _items) item.Refresh();
        bool isTaken = moduleMaze.GetTaskStatus() > TaskState.DONE;
        rewardFinish.SetActive(isTaken);
        imageIcon.Node.SetActive(!isTaken);
    }

    /// <summary>Claims the rewards of all goals that were reached, one after the other.</summary>
    public async Task _CheckReward()
    {
        // While a claim has the mask on, task events still refresh the view but start no second
        // claim.
        if (rewardMask.ActiveSelf || _items.Count == 0) return;
        int due = Array.FindIndex(_taskIds, static id => StatusOf(id) == TaskState.DONE);
        bool isGiven = false;
        rewardMask.SetActive(due >= 0 || moduleMaze.GetTaskStatus() == TaskState.DONE);
        if (due >= 0)
        {
            if (due != _index) _ShowPage(due);
            isGiven = await Here(moduleMaze.GetTaskMazeSubReward());
            if (isGiven) await Here(Delay(LOOK));
            if (isGiven && due + 1 < _items.Count)
            {
                _SwitchPage(due + 1, SLOW_TURN);
                // As long as the slow turn itself, one second, so that the page is open before the
                // mask goes.
                await Here(Delay(TURNING));
            }
            else if (isGiven) await Here(Delay(LAST));
        }
        // Also tried when no goal was due, since the final reward may be all that is left to
        // claim.
        await _CheckFinal();
        rewardMask.SetActive(false);
        // The mask is off by now, or the next round would stop at it. A refused claim starts no
        // further round. If goals 1 and 2 of 0 to 3 are reached, the first round claims 1 and
        // turns to 2, the second claims 2 and turns to 3, and the third finds none due.
        if (isGiven && due + 1 < _items.Count) _CheckReward().Forget(); // the next goal may have been reached already
    }

    async Task _CheckFinal()
    {
        const float OUT = 1, IN = 0.3f;
        if (moduleMaze.GetTaskStatus() != TaskState.DONE || !await Here(moduleMaze.GetTaskMazeReward())) return;
        // A task event during the claim may have swapped icon and finish sign already; they are
        // put back so that the change can be seen.
        rewardFinish.SetActive(false);
        imageIcon.Node.SetActive(true);
        AlphaControl.Get(imageIcon).FadeOut(OUT);
        // The icon fades for 1 second. The finish sign starts after 0.7 and takes 0.3, so both end
        // together.
        await Here(Delay(700));
        rewardFinish.SetActive(true);
        AlphaControl.Get(rewardFinish).FadeIn(IN);
        await Here(Delay(300));
        // _RefreshView hides the icon by its node, so its alpha has to be full again for the next
        // time it is shown.
        AlphaControl.Get(imageIcon).SetAlpha(1);
        _RefreshView();
    }
}
