/*
 * The first goal sits in ui_item and the others in copies of it, which are reused. SetData fills
 * them and sets the height at once, while Spread slides to it. Whether the group is open is kept
 * in the view's spreads; the buttons only ask the view to change it.
 */
namespace Town;

/// <summary>Goals that belong together. The first one is always in sight; a button shows the others.</summary>
public sealed class TaskActivityUIItem : Component
{
    const float SLIDES = 0.8f;

    public Node spread_out, spread_in;
    public TaskActivitySubUIItem ui_item;
    public Node parent;

    readonly List<TaskActivitySubUIItem> _more = [];
    float _high;
    int _count;

    float Gap => parent.Get<LayoutGroup>()?.Gap.Y ?? 0;

    public void SetData(string main_id, List<string> sub_ids, List<int> points, int index, TaskActivityView view)
    {
        // Measured once, before the height is first changed; later the node may be spread out.
        if (_high == 0) _high = Node.Rect.Height;
        _count = sub_ids.Count;
        while (_more.Count < sub_ids.Count - 1) _more.Add(ui_item.Node.Copy(parent).Get<TaskActivitySubUIItem>()!);
        for (int i = 0; i < _more.Count; i++) _more[i].Node.SetActive(i < sub_ids.Count - 1);
        for (int i = 0; i < sub_ids.Count; i++) (i == 0 ? ui_item : _more[i - 1]).SetData(main_id, sub_ids[i], points[i]);
        foreach (var button in new[] { spread_out, spread_in }) button.OnTap(() => view.SetOpen(index).Forget());
        ShowButtons(view.spreads[index]);
        Node.Rect.Height = HighWhen(view.spreads[index]);
    }

    /// <summary>
    /// With three goals, a folded height of 100, rows of 60 and a gap of 10, the open height is
    /// 240.
    /// </summary>
    float HighWhen(bool isOpen) => isOpen ? _high + (_count - 1) * (ui_item.Node.Rect.Height + Gap) : _high;

    void ShowButtons(bool isOpen)
    {
        spread_out.SetActive(_count > 1 && !isOpen);
        spread_in.SetActive(_count > 1 && isOpen);
    }

    public async Task Spread(bool isOpen)
    {
        // Ends a slide still under way, or two would pull at the same height.
        Tweens.Kill(Node);
        Tweens.Value(Node, SLIDES, () => Node.Rect.Height, high => Node.Rect.Height = high, HighWhen(isOpen)).SetEase(Ease.OutQuad);
        await Here(Clock.Delay((int)(SLIDES * 1000)));
        ShowButtons(isOpen);
    }
}
