using StatsInfo = Town.RespAnniversaryStats.StatsInfo;

namespace Town;

/// <summary>The report of a year: a pile of cards. A tap on the left half of the screen turns back, on the right half on.</summary>
public sealed class AnniversaryStatsView : LayoutBase, IClick, IDrag, IEndDrag
{
    const float SMALL = 0.1f, GROWS = 0.6f, TURNS = 1;

    public Node mask, scale_parent, arrow_l, arrow_r;
    public AnniversaryStatsItem[] items;
    public Node[] dots;

    StatsInfo[] _statsList = [];
    int _current_index;

    public override bool HideMainMenu => true;

    bool IsAnimating => Array.Exists(items, static item => item.isAnimating);

    public static void Show(StatsInfo[] pages) => Open<AnniversaryStatsView>(view => view.SetData(pages));

    [Sample("yearly-report")] static void ShowSample() => ShowLatest().Forget();

    static async Task ShowLatest()
    {
        if (await moduleAnniversaryStats.GetStats("now")) Show(moduleAnniversaryStats.GetCachedData("now")!);
    }

    public override void OnShow()
    {
        mask.OnTap(Close);
        arrow_l.OnTap(PrevPage);
        arrow_r.OnTap(NextPage);
        scale_parent.LocalScale = new(SMALL);
    }

    public override void OnHide() => Array.ForEach(items, static item => item.Stop());

    void Close()
    {
        if (!IsAnimating) Hide();
    }

    void SetData(StatsInfo[] pages)
    {
        _statsList = pages;
        _current_index = 0;
        scale_parent.Scale(1, GROWS).SetEase(Ease.OutBack);
        items.Show(pages.Length, (cell, i) => cell.SetData(pages[i], Close));
        Display(0);
    }

    public void NextPage() => Turn(1);

    public void PrevPage() => Turn(-1);

    void Turn(int by)
    {
        int page = _current_index + by;
        if (IsAnimating || page < 0 || page >= _statsList.Length) return;
        items[Math.Min(page, _current_index)].Curl();
        _current_index = page;
        Display(TURNS);
    }

    /// <summary>Arranges the pile. Cards that were read lie behind, each a bit further; those to come wait on the other side.</summary>
    void Display(float seconds)
    {
        for (int i = 0; i < _statsList.Length; i++)
        {
            int back = Math.Max(_current_index - i, -1);
            dots[i].SetActive(i == _current_index);
            items[i].btn_close.SetActive(i == _current_index);
            items[i].MoveTo(new Vector3(20, 30, 0) * back, -3 * back, seconds);
        }
        Tweens.Call(scale_parent, seconds / 3, Pile);
        items[_current_index].SequenceFade().Forget();
        arrow_l.SetActive(_current_index > 0);
        arrow_r.SetActive(_current_index < _statsList.Length - 1);
    }

    /// <summary>Puts the current card on top, and those that are nearer to it above the others.</summary>
    void Pile()
    {
        foreach (int page in Enumerable.Range(0, _statsList.Length).OrderByDescending(page => Math.Abs(page - _current_index)))
            items[page].Node.SetAsLast();
    }

    public void OnClick(PointerEvent it)
    {
        int middle = Screen.Width / 2;
        if (Way(it) == 0 && it.Position.X != middle) Turn(it.Position.X < middle ? -1 : 1);
    }

    /// <summary>Does nothing, but only those that take a drag are told of its end.</summary>
    public void OnDrag(PointerEvent it) { }

    /// <summary>Turns on after a drag to the right, and back after one to the left.</summary>
    public void OnEndDrag(PointerEvent it)
    {
        if (Way(it) is not 0 and var way) Turn(way > 0 ? 1 : -1);
    }

    /// <summary>How far the finger went to the right; 0 if it was only a tap.</summary>
    static float Way(PointerEvent it)
    {
        float way = it.Position.X - it.PressPosition.X;
        return Math.Abs(way) > Screen.Width / 40 ? way : 0;
    }
}
