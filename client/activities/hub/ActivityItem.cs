/*
 * Draws one event, or a card for what is still to come if there is no event or no table row for
 * it. SetData fills in the fixed parts and keeps the data, from which ShowTime rewrites the times
 * on every Update. ActivityTotalItem gives the same event to two of these, the closed and the open
 * door, and the nullable fields are parts that a layout may lack.
 */
namespace Town;

/// <summary>An event: where it is, who asks for help, when it runs, and what there is to do.</summary>
public sealed class ActivityItem : Component
{
    const string MORE_TO_COME = "scene-cover-more";

    public Picture item_bg, image_npc;
    public Text activity_name;
    public Node activity_date_obj;
    public Text activity_date;
    public Node? countdown_obj;
    public Text? lbl_countdown;
    public ActivityBordItem[]? bords;
    public Node btn_joinguild;

    RespCommon.OperationScheduleData? _act_data;

    static bool IsGuildOpen => moduleGuild.IsOpened();

    public void SetData(RespCommon.OperationScheduleData? data)
    {
        // Stored before the early return, so that ShowTime stops instead of writing the previous
        // event's time over the card.
        _act_data = data;
        // Cleared first, or an event without a character would keep the one shown before.
        image_npc.SetTexture();
        image_npc.Node.SetActive(false);
        if (data?.actTpl is not { } row)
        {
            activity_name.Value = UtilsFunc.I18n("ui.activity.comingsoon");
            activity_date_obj.SetActive(false);
            countdown_obj?.SetActive(false);
            btn_joinguild.SetActive(false);
            item_bg.SetTexture("covers", MORE_TO_COME);
            return;
        }
        activity_name.Value = UtilsFunc.I18n(row.nameId);
        item_bg.SetTexture(row.background.AsPicture() ?? ["covers", MORE_TO_COME]);
        if (row.npcIcon.AsPicture() is { } npc)
        {
            image_npc.Node.SetActive(true);
            image_npc.SetTexture(npc);
            // "120|-40" puts the picture at (120, -40); with fewer than two parts it stays where
            // it is.
            if (row.npcIconPos.Split('|') is [var x, var y, ..]) image_npc.Node.Rect.AnchoredPosition = new(x.ToInt(), y.ToInt());
        }
        bool isGuild = row.isGuild == 1;
        for (int i = 0; i < (bords?.Length ?? 0); i++)
        {
            // Without a target list the comparison is false, so all boards are hidden. Targets
            // beyond the last board are not shown.
            bords![i].Node.SetActive(i < row.targetList?.Length);
            if (i < row.targetList?.Length) bords[i].SetDate(row.targetList[i], data.status, isGuild);
        }
        btn_joinguild.SetActive(isGuild && IsGuildOpen && !moduleGuild.IsJoined());
        btn_joinguild.OnTap(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.ActivityView);
            GuildMainView.Show(GuildMainView.Tab.Search);
        });
        ShowTime();
    }

    protected override void Update() => ShowTime();

    /// <summary>Shows when an event begins: in how many days or, on the last day, the time that is left.</summary>
    void ShowTime()
    {
        if (_act_data is not { actTpl: not null } data) return;
        // Whole days left plus one: half a day gives 1 and so the countdown, a day and a half
        // gives 2 and so the number of days.
        int left = TimeManager.Instance.GetRemainTime(data.startTime), days = left / DAY + 1;
        // A layout without a countdown box keeps its date visible, and that then carries the
        // countdown itself.
        bool isPending = data.status == ActivityState.PENDING, counts = isPending && days < 2 && countdown_obj is not null;
        string countdown = UtilsFunc.formatH2M2S2Timer(left);
        activity_date.Value = !isPending ? UtilsFunc.I18n("ui.available") : days < 2 ? countdown : UtilsFunc.I18n("ui.activity.open", days);
        lbl_countdown?.Value = countdown;
        countdown_obj?.SetActive(counts);
        activity_date_obj.SetActive(!counts);
    }
}
