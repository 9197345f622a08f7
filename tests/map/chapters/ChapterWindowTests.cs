/*
 * Signs in, loads map 101 and closes whatever windows came up, so that the tests start from a bare
 * map. The server side then pushes a level and the state of a map, the chapter window is opened,
 * and one of its places is read and tapped. Marks and Answer turn what is on the screen into short
 * words that the table of cases can name. The last test follows the rating window and reads the
 * log to learn what was sent.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>What the places of the chapter window say, and where a tap on them leads.</summary>
public sealed class ChapterWindowTests : GameTest
{
    public ChapterWindowTests() : base(sampleWorld: true)
    {
        Start();
        Enter("lashwood");
        Until(() => GUIManager.Instance.IsInit);
        LoadMap(101);
        // A window left open could take the taps or be read as an answer, so all but the main menu
        // go, and the frames after that let them finish closing.
        foreach (var window in Windows()) GUIManager.Instance.HideLayout(window);
        Step(60);
    }

    static IEnumerable<LayoutType> Windows() =>
        Enum.GetValues<LayoutType>().Where(static type => type != GUIManager.Instance.MainMenuType && moduleView.GetLayout(type).Exists());

    /// <summary>"hours" says when the map closes, counted from now; 0 for never.</summary>
    [Theory]
    [InlineData("102", 1, 1, 0, 15, "open", "switches")]
    [InlineData("102", 1, 0, 0, 15, "open new", "asks ui.closedafter.24")]
    [InlineData("102", 1, 1, 2, 15, "open time", "switches")]
    [InlineData("102", 0, 0, 0, 9, "locked", "asks ui.unavailable.2")]
    [InlineData("102", 2, 1, 0, 15, "locked", "says map.finish.tips")]
    [InlineData("101", 2, 1, 0, 15, "done", "says map.finish.tips")]
    [InlineData("201", 1, 0, 0, 10, "locked", "says ui.requires.level")]
    [InlineData("201", 1, 0, 0, 11, "open new", "asks ui.sevendays.land")]
    [InlineData("201", 1, 1, 2, 11, "open countdown", "switches")]
    [InlineData("201", 1, 1, -2, 11, "open countdown", "asks ui.another.chance.collect")]
    [InlineData("302", 1, 0, 5, 8, "locked time", "says ui.requires.level")]
    [InlineData("302", 1, 0, 5, 9, "open new time", "asks ui.somedays.land")]
    [InlineData("302", 1, 1, 5, 9, "open time", "switches")]
    [InlineData("302", 1, 1, -5, 9, "open time", "says ui.mapclose")]
    public void A_place_tells_the_truth_and_a_tap_leads_there_or_says_why_not(string map, int status, int isEnter, int hours, int level,
        string marks, string answer)
    {
        int now = Now;
        Account.Push(new RespAccountUpdate { level = level });
        // An hour count of 2 ends two hours from now, -2 ended two hours ago, and 0 is sent as 0
        // and not as now.
        Account.Push(new RespMapDataUpdate
        {
            mapInfo = [new() { mapId = map, status = status, isEnter = isEnter, endTime = hours == 0 ? 0 : now + hours * HOUR }]
        });
        Step(5);
        // Makes sure that the level has arrived before the window is opened, or the marks would
        // tell of the old one.
        Assert.Equal(level, PlayerDataManager.Instance.Player!.Level);

        ChapterView.Show();
        var window = Opened<ChapterView>();
        // Maps of the chapter sit in the order of their numbers, so 102 is at 102 - 101 = 1; the
        // other two have places of their own.
        var cell = map switch
        {
            "201" => window.btn_limited,
            "302" => window.btn_activity_list[0],
            _ => window.gv_chapter.Node.All<MapChapterUIItem>()[0].map_ui_item[map.ToInt() - 101]
        };
        Step(2);
        Assert.Equal(marks, Marks(cell, map));

        string before = moduleMap.curMapId;
        // Clears an earlier tip, which Answer could otherwise take for the reply to this tap.
        GUIManager.Instance.HUDController!.HideUITips();
        Tap(cell.Node);
        Assert.Equal(answer, Answer(before));
    }

    /// <summary>The row moves up when an event ends.</summary>
    [Fact]
    public void Whoever_agrees_to_go_somewhere_gets_there_though_the_places_have_moved_meanwhile()
    {
        int now = Now;
        Account.Push(new RespMapDataUpdate { mapInfo = [new() { mapId = "302", status = 1, isEnter = 0, endTime = now + HOUR }] });
        ChapterView.Show();
        var cell = Opened<ChapterView>().btn_activity_list[0];
        Tap(cell.Node);
        // Gives the tapped place another map while the question is still open. The agreement must
        // hold for 302, the map that was asked about.
        cell.SetData(301);
        Tap(Opened<ConfirmView>().btn_ok);
        Until(static () => moduleMap.curMapId != "101");
        Assert.Equal("302", moduleMap.curMapId);
    }

    [Fact]
    public void The_veil_leaves_a_rating_as_it_is_and_the_close_button_ends_it_in_any_case()
    {
        List<string> sent = [];
        Log.Written += Note;
        try
        {
            // Both rounds rate and submit first. The mask then sends nothing more, while the close
            // button adds an "over", which makes three messages in all.
            foreach (string way in new[] { "mask", "btn_close" })
            {
                MapEvaluateView.Show("302");
                var window = Opened<MapEvaluateView>();
                Assert.Equal("", window.input_msg.Text); // the text was about another map
                window.input_msg.Text = "Good fog.";
                for (int category = 1; category <= 4; category++) window.ChooseStar(category, 3);
                Tap(window.btn_submit.Node);
                Assert.True(window.obj_info.ActiveSelf);
                Tap(window.Node.FindDeep(way)!);
                Until(static () => Window<MapEvaluateView>() is null, 5);
            }
        }
        finally { Log.Written -= Note; }
        Assert.Equal(["rated", "rated", "over"], sent);

        void Note(string text, string stack, LogKind kind)
        {
            if (text.Contains("setMapScore", StringComparison.Ordinal) && text.Contains("skip", StringComparison.Ordinal))
                sent.Add(text.Contains("rewardScore", StringComparison.Ordinal) ? "rated" : "over");
        }
    }

    /// <summary>
    /// Words come in a fixed order: state, new, countdown, time. Done wins over locked, and a name
    /// label that shows anything but the map's name counts as a countdown.
    /// </summary>
    static string Marks(MapUIItem cell, string map)
    {
        string name = UtilsFunc.I18n($"map.name.{map}");
        return string.Join(' ', new[]
        {
            cell.spr_done.ActiveSelf ? "done" : cell.spr_locked!.ActiveSelf ? "locked" : "open",
            cell.spr_unlock.Node.ActiveSelf ? "new" : "",
            cell.lbl_name.Value != name ? "countdown" : "",
            cell.lbl_left_time.Node.ActiveSelf ? "time" : ""
        }.Where(static mark => mark != ""));
    }

    /// <summary>
    /// The order matters: a switch under way or finished comes first, then an open question, and
    /// only then the first text on the front panel that isn't empty.
    /// </summary>
    static string Answer(string before)
    {
        if (Window<SwitchSceneView>().Exists() || moduleMap.curMapId != before) return "switches";
        if (Window<ConfirmView>() is { } question) return "asks " + KeyOf(question.lbl_desc.Value);
        return "says "
            + KeyOf(Scene.Find("FrontPanel")!.All<Text>().Select(static text => text.Value).FirstOrDefault(static text => text != "")
                ?? "");
    }

    /// <summary>
    /// Compares only what stands before the first placeholder and after the last, so the filled-in
    /// values don't matter: "Needs level {0}!" would match "Needs level 11!". A text that fits no
    /// key comes back as it is and shows up in the failure.
    /// </summary>
    static string KeyOf(string text) =>
        new[] { "ui.closedafter.24", "ui.unavailable.2", "map.finish.tips", "ui.requires.level", "ui.sevendays.land",
                "ui.another.chance.collect", "ui.somedays.land", "ui.mapclose" }
            .FirstOrDefault(key => text.StartsWith(UtilsFunc.I18n(key).Split('{')[0], StringComparison.Ordinal)
                && text.EndsWith(UtilsFunc.I18n(key).Split('}')[^1], StringComparison.Ordinal))
        ?? text;
}
