namespace Town;

/// <summary>An event in the list of events, drawn as a door:
/// a picture when it is closed, and the details behind it when it is open.</summary>
public sealed class ActivityTotalItem : Component
{
    const float HEIGHT = 742;

    /// <summary>The closed door, and the open one. Both have the same picture, so that nothing jumps.</summary>
    public ActivityItem item1, item2;
    public Node spread_out, spread_in;

    ActivityView _act_view;

    /// <param name="data">Null for the last door, which only says that there is more to come.</param>
    public void SetData(ActivityView view, RespCommon.OperationScheduleData? data, int index, bool isOpen)
    {
        _act_view = view;
        bool isEvent = data is not null;
        if (Node.Get<LayoutSize>() is { } wish) wish.Enabled = false; // its width is set here from now on
        Tweens.Kill(Node);
        Node.Rect.Size = new(isOpen ? ActivityView.OPEN : ActivityView.CLOSED, HEIGHT);
        ShowAs(isOpen, isEvent);
        item1.SetData(data);
        item2.SetData(data);
        foreach (var part in (Node[])[item1.Node, item2.Node, spread_out, spread_in]) part.OnTap(isEvent ? () => OpenOrClose(index) : null);
        if (!isEvent) item1.Node.OnTap(static () => moduleView.ShowStaticTipsWithId("building.desc.2100013"));
    }

    public void OpenOrClose(int index) => _act_view.SetOpen(index, go: false).Forget();

    void ShowAs(bool isOpen, bool isEvent)
    {
        item1.Node.SetActive(!isOpen);
        item2.Node.SetActive(isOpen);
        spread_out.SetActive(!isOpen && isEvent);
        spread_in.SetActive(isOpen && isEvent);
    }

    public async Task Spread(bool isOpen, float seconds)
    {
        item1.Node.SetActive(false);
        item2.Node.SetActive(true);
        spread_out.SetActive(false);
        spread_in.SetActive(false);
        SoundManager.Instance.PlayEffect("layout_open_close");
        Node.Resize(new(isOpen ? ActivityView.OPEN : ActivityView.CLOSED, HEIGHT), seconds).SetEase(Ease.InOutQuad);
        await Here(Delay((int)(seconds * 1000)));
        ShowAs(isOpen, isEvent: true);
    }
}
