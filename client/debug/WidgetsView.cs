/*
 * Starts the sample widgets once in OnStarted and leaves the moving ones to Beat, which Repeat
 * calls again and again. The beats share _beat, whose remainders by 3 and by 2 choose the style,
 * the fill and the direction. The rows of the list read _people by index, so a change to _people
 * has to be followed by ShowPeople.
 */
namespace Town;

/// <summary>Shows the widgets that windows are made of, all at work. Tours open it.</summary>
public sealed class WidgetsView : Component
{
    static readonly string[] Styles = ["other", "self", "done"];

    public ListView lv_people;
    public GridView gv_items, gv_center;
    public Button btn_remove, btn_page;
    public TypewriterEffectEx txt_talk;
    public KeywordUnderline txt_link;
    public MeshRendererSlider prg_bar;
    public MultiFillSlider sld_fills;
    public SetGlowMaterial img_glow;
    public SetFlowLightMaterial img_flow;
    public SetMetallicMaterial img_metal;
    public DissolveEffect img_dissolve;
    public GroupComponent group;
    public Text txt_style;
    public Image img_grey;
    public DragRotateItem img_tilt;
    public PageContainer book;

    readonly List<int> _people = [.. Enumerable.Range(1, 40)];
    /// <summary>
    /// Holds the removed indexes just while the remove button runs ShowPeople, and is null
    /// otherwise, so a later showing doesn't report the same removal again.
    /// </summary>
    List<int>? _gone;
    int _beat;

    protected override void OnStarted()
    {
        lv_people.RefreshRemoveIndex = () => _gone;
        ShowPeople();
        gv_items.Show<WidgetsItem>(200, static (cell, index) => cell.SetData(index));
        // A cell grows to 1.2 times its size in the centre and goes back to 1 outside it; a null
        // cell is skipped.
        gv_center.onDragCenter = static (cell, isIn) => cell?.Scale(isIn ? 1.2f : 1, 0.1f);
        gv_center.Show<WidgetsItem>(20, static (cell, index) => cell.SetData(index));
        btn_remove.OnTap(() =>
        {
            _people.RemoveAt(1);
            _gone = [1];
            ShowPeople();
            _gone = null;
        });
        btn_page.OnTap(() => lv_people.MoveNextPage(is_next: true, tween: true));
        img_tilt.Reset();
        txt_link.Get<Text>()!.Value = "Everything you write stays in Little Napping. Read the privacy rules first.";
        txt_link.keyword = "privacy rules";
        txt_link.onClick = () => txt_link.Get<Text>()!.Color = Color.Parse("#2F7FC1");
        img_grey.SetGreyColor(true);
        book.getPageCountHandler = static () => 9;
        Repeat(Beat, 0.5f, 3);
    }

    /// <summary>
    /// Texts come from the person's number, not from the index: once index 1 is removed, row 1
    /// shows "Neighbour 3" with 21 points.
    /// </summary>
    void ShowPeople() =>
        lv_people.Show<WidgetsRow>(_people.Count,
            (cell, index) => (cell.txt_who.Value, cell.txt_points.Value) = ($"Neighbour {_people[index]}", $"{_people[index] * 7}"));

    void Beat()
    {
        // Counted up before use, so the first beat works with 1: style "self", dissolving, right
        // page. The second has "done", recovering, left page. The pattern repeats after six beats.
        _beat++;
        txt_talk.WordByWord("The lighthouse <color=#2F7FC1>has not been lit</color> since my grandmother's time. Would you look after it?");
        prg_bar.InitProgress();
        prg_bar.ChangeProgress(0.8f);
        sld_fills.SetActiveFill(_beat % 3);
        img_glow.PlayGlowAnimation();
        if (_beat % 2 == 0) img_dissolve.Recover(true);
        else img_dissolve.Dissolve(true);
        txt_style.Value = Styles[_beat % 3];
        group.SetStyle(Styles[_beat % 3]);
        if (_beat % 2 == 0) book.FlipLeftPage();
        else book.FlipRightPage();
    }
}

public sealed class WidgetsRow : Component
{
    public Text txt_who, txt_points;
}

public sealed class WidgetsItem : Component
{
    public Text txt_count;

    public void SetData(int index)
    {
        txt_count.Node.SetActive(true);
        txt_count.Value = $"{index}";
    }
}
