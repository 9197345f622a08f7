using System.Collections;

namespace Town;

/// <summary>The results of a run: the numbers count up, and new records stand out.</summary>
public sealed class GuildMineStatisticsView : LayoutBase
{
    /// <summary>A report with no more numbers than this gets less paper.</summary>
    const int SHORT = 3;
    const float WIDE = 1425, WIDE_ITEMS = 1358, NARROW = 1105, NARROW_ITEMS = 1038;

    public Node mask, btn_close, btn_ok, bg, bg_item;
    public GuildMineStatisticsItem[] items;

    public override bool HideMainMenu => true;

    public static void Show(GuildMineStatisticsData[] list) => Open<GuildMineStatisticsView>(view => view.SetData(list));

    [Sample("dream-report")] static void ShowSample() =>
        Show([.. moduleTpl.Rows<TplGuildMineStatistics>().Keys.Select(static (id, i) =>
            new GuildMineStatisticsData { tplId = id, curr = 7 + i * i * 31, isNew = i % 3 == 1 ? 1 : 0, type = i == 0 ? 1 : 0 })]);

    protected override void OnCreated() => btn_ok.OnTap(Hide);

    /// <summary>Offers to upgrade a gem of the star plate, as the run may have brought what that takes.</summary>
    public override void OnHide() => moduleDreamStarPlate.CheckUpgradeViewPopUp();

    void SetData(GuildMineStatisticsData[] list)
    {
        bool isShort = list.Length <= SHORT;
        (bg.Rect.Width, bg_item.Rect.Width) = isShort ? (NARROW, NARROW_ITEMS) : (WIDE, WIDE_ITEMS);
        items.Show(list, static (cell, item) => cell.SetData(item));
    }
}

/// <summary>A line in the results of a run.</summary>
public sealed class GuildMineStatisticsItem : Component
{
    const float TIME = 2;

    public Picture icon;
    public Text lbl_desc, lbl_value;

    /// <summary>The marks for a new record, and for a number that matters most.</summary>
    public Node obj_record, bg_special;

    public void SetData(GuildMineStatisticsData data)
    {
        var row = moduleTpl.GetGuildMineStatisticsTpl(data.tplId);
        icon.SetTexture(row?.icon);
        lbl_desc.Value = UtilsFunc.I18n(row?.desc ?? "");
        obj_record.SetActive(data.isNew != 0);
        bg_special.SetActive(data.type != 0);
        StartRoutine(PlayStatisticsAnim(data.curr));
    }

    /// <summary>Counts up, faster and faster, to be done well before the time is over.</summary>
    public IEnumerator PlayStatisticsAnim(int endValue)
    {
        double value = 0;
        for (float time = 0; time < TIME && value < endValue; time += Clock.Delta)
        {
            value += Math.Ceiling(time * endValue / TIME);
            lbl_value.Value = $"{Math.Min(value, endValue)}";
            yield return null;
        }
        lbl_value.Value = $"{endValue}";
    }
}
