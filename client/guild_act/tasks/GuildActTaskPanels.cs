/*
 * Four separate panels of the guild contest's task page, for players who have no tasks of their
 * own to work on. Each wires its buttons once in OnCreated, and the taps either switch what the
 * panel shows or lead to another window. Where a panel has a Show method, it activates the node
 * and resets the content, so nothing lingers from the last visit.
 */
namespace Town;

/// <summary>Tells players without a guild what they miss, and where to find one.</summary>
public sealed class GuildActItemTaskNoGuild : Component
{
    public Node imageFirst, imageDetail, btnSearch1, btnDetail;

    protected override void OnCreated()
    {
        btnDetail.OnTap(() => Turn(isDetail: true));
        btnSearch1.OnTap(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.GuildActView);
            GuildMainView.Show(GuildMainView.Tab.Search);
        });
    }

    public void Show()
    {
        Node.SetActive(true);
        Turn(isDetail: false);
    }

    /// <summary>
    /// Only Show leads back to the first image, as btnDetail disappears along with it.
    /// </summary>
    void Turn(bool isDetail)
    {
        imageFirst.SetActive(!isDetail);
        btnDetail.SetActive(!isDetail);
        imageDetail.SetActive(isDetail);
    }
}

/// <summary>Pages that explain the contest to players who don't take part in the current round.</summary>
public sealed class GuildActItemTaskNotJoin : Component
{
    public Node btnLeft, btnRight;
    public Node[] pages;
    public Image[] dots;

    int _index;

    protected override void OnCreated()
    {
        btnLeft.OnTap(() => Turn(_index - 1));
        btnRight.OnTap(() => Turn(_index + 1));
    }

    public void Show()
    {
        Node.SetActive(true);
        Turn(0);
    }

    void Turn(int index)
    {
        // The buttons pass _index - 1 or _index + 1 unchecked, so this stops them at the ends:
        // with three pages, a tap on the right at index 2 asks for 3 and changes nothing. Beyond
        // it, dots needs at least as many entries as pages.
        if (index < 0 || index >= pages.Length) return;
        _index = index;
        for (int i = 0; i < pages.Length; i++)
        {
            pages[i].SetActive(i == index);
            dots[i].SetSpriteTo(i == index ? "selected" : "unselect");
        }
        btnLeft.Grey(index == 0);
        btnRight.Grey(index == pages.Length - 1);
    }
}

/// <summary>Asks once whether the player wants to take part.</summary>
public sealed class GuildActItemTaskNotSet : Component
{
    public Node btnSet;

    protected override void OnCreated() => btnSet.OnTap(static () =>
    {
        GUIManager.Instance.HideLayout(LayoutType.GuildActView);
        GUIManager.Instance.ShowLayout(LayoutType.SettingView);
    });
}

/// <summary>Shows how long it takes until the next round.</summary>
public sealed class GuildActItemTaskWaiting : Component
{
    public Text txtTime;
    public Node btnStastic;

    int _endTime;

    protected override void OnCreated()
    {
        btnStastic.OnTap(GuildActMemberView.Show);
        Repeat(Count, 1, 1);
    }

    public void Show()
    {
        Node.SetActive(true);
        // Without a schedule, 0 leaves the text empty. If the template is null, the comparison is
        // false and the next key time counts.
        _endTime = moduleGuildAct.GetScheduleInfo() is not { } schedule ? 0
            : moduleGuildAct.GetActIndex() >= moduleGuildAct.GetActTpl()?.times ? schedule.showEndTime
            : moduleGuildAct.GetNextKeyTime();
        Count();
    }

    void Count()
    {
        // Worked out afresh from the end time, so late ticks add no error.
        int left = _endTime - Now;
        txtTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : "";
    }
}
