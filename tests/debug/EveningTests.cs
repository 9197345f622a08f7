using System.Collections;
using System.Reflection;
using Town.Server;

namespace Town.Tests;

/// <summary>A long evening leaves nothing behind: when the player rests, no window is open, and the town is as a new login would show
/// it.</summary>
public sealed class EveningTests : SightGame
{
    const int RESTS = 4, DEEDS = 300;

    /// <summary>The time limit for so many deeds, in seconds. It is enough even after the longest tour.</summary>
    const float EVENING = 2 * 60 * 60;

    public EveningTests() => (IsProofread, FrameTime) = (false, 1 / 30f);

    public static TheoryData<int> Few => [2, 7];
    public static TheoryData<int> Many => Seeds(200);

    [Theory]
    [MemberData(nameof(Few))]
    public void Whoever_rests_has_the_town_to_himself(int seed) => Spend(seed);

    /// <summary>For "./bench soak".</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Many))]
    public void Whoever_rests_always_has_the_town_to_himself(int seed) => Spend(seed);

    void Spend(int seed)
    {
        if (seed % 2 == 0) PlayTour(seed / 2);
        else Play(seed / 2);
        for (int rest = 1; rest <= RESTS; rest++)
        {
            Player.Rests = false;
            Until(() => Player.Deeds >= rest * DEEDS, EVENING);
            Player.Rests = true;
            Rest();
            GoOut();
            if (rest % 2 == 0) PlayWell();
            WaitFor(IsFree, () => $"town without anything before it at rest {rest}");
            LookIntoBag();
            CompareGoods($"rest {rest}");
            if (moduleMap.IsHomeMap() && !moduleOtherUser.Viewing) CompareWithNewcomer();
            Assert.Empty(Errors);
        }
    }

    void Pause(float seconds) => Step((int)(seconds / FrameTime));

    /// <summary>Waits for ten seconds. If a banner tells of an achievement meanwhile, looks at the pins.</summary>
    void Rest()
    {
        for (int second = 0; second < 10; second++)
        {
            Pause(1);
            if (IsWanted || GUIManager.Instance is not { IsWindowOpen: false, IsBusy: false } windows || !windows.Banners.Any()) continue;
            AccountBadgeView.Show();
            Touch(Opened<AccountBadgeView>().btnView);
            return;
        }
    }

    /// <summary>Plays like a regular player for three minutes: random taps alone would never found a Circle.</summary>
    void PlayWell()
    {
        var visit = CoroutineManager.instance!.StartRoutine(new Regular(pace: 1, new()).Visit());
        Pause(180);
        visit.Stop();
        Input.Feed(TouchPhase.Ended, Input.Position);
        GoOut();
    }

    /// <summary>Whether no window covers the town. Closes what has opened by itself meanwhile.</summary>
    bool IsFree()
    {
        if (GUIManager.Instance is { IsWindowOpen: true, IsBusy: false }) GoOut();
        return GUIManager.Instance.IsFree();
    }

    void Touch(Node button)
    {
        var at = Hand.PlaceOf(button)!.Value;
        Input.Feed(TouchPhase.Began, at);
        Step(3);
        Input.Feed(TouchPhase.Ended, at);
        Pause(1);
    }

    /// <summary>Closes all windows with the back key alone, until the game asks whether to leave, and closes that question, too.</summary>
    void GoOut()
    {
        const int PRESSES = 30; // a row of prizes and news takes some
        for (int press = 0; IsWanted || !IsAskedToLeave; press++)
        {
            if (IsWanted) Answer();
            if (press == PRESSES) WaitFor(static () => false, static () => "way out");
            Input.FeedEscape();
            Pause(1.5f);
        }
        Input.FeedEscape();
        Pause(1.5f);
    }

    static bool IsAskedToLeave =>
        IsOpen(LayoutType.ConfirmView)
        && Window<ConfirmView>()!.Node.All<Text>().Exists(static text => text.Value == UtilsFunc.I18n("ui.quit.content"));

    /// <summary>Whether the game waits for the player: a story plays, something has to be taken or chosen, or it is time to sign
    /// in.</summary>
    static bool IsWanted => IsAtTitle || StoryDataManager.Instance.IsCurrentStoryPlaying() || Array.Exists(Wanting, IsOpen);

    static readonly LayoutType[] Wanting =
    [
        LayoutType.LoginRewardView, LayoutType.CommonChestRewardAnimView, LayoutType.GuildMineBuffView, LayoutType.SlotMapView,
        LayoutType.GuildMineSelectRecycleView, LayoutType.TurkeyDrawView, LayoutType.ComeBackView
    ];

    void Answer()
    {
        Player.WantsBag = true;
        Player.Rests = false;
        WaitFor(static () => IsOnMap && !IsWanted, static () => "end of what is wanted of him");
        Player.WantsBag = false;
        Player.Rests = true;
        Pause(3);
    }

    void LookIntoBag()
    {
        if (Window<MainMenuView>() is not { isShow: true, btn_bag.Active: true } menu) return;
        Touch(menu.btn_bag);
        Opened<BagView>();
        Input.FeedEscape();
        Until(static () => !IsOpen(LayoutType.BagView), 5);
        (string Gold, string Gems, string Pep, string Level) shown = default, kept = default;
        WaitFor(() =>
        {
            shown = (menu.lbl_gold.Value, menu.lbl_gem.Value, menu.lbl_power.Value.Split('/')[0], menu.lbl_level.Value);
            kept = ($"{Account.Finance(QMConfig.PRICE_TYPE_MONEY)}", $"{Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)}",
                $"{Account.Record.stamina}", $"{Account.Record.level}");
            return shown == kept;
        }, () => $"menu that shows the gold, gems, pep and level {kept}, but {shown}");
    }

    void CompareWithNewcomer()
    {
        var town = Town;
        var weights = Weights;
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1); // the player may have withdrawn it
        ComeInAgain();
        string[] changes = Sight.Difference(town, Town); // something may have come meanwhile
        Assert.False(Array.Exists(changes, static line => line[0] == '-'), string.Join(", ", changes));
        CompareGoods("a fresh login");
        var fresh = Weights;
        Assert.DoesNotContain(weights, one => one.Value > 2 * fresh[one.Key] + 3);
    }

    /// <summary>What stands where, without people and animals, who walk about, and without feed, which they eat.</summary>
    static string[] Town =>
    [
        .. from thing in MapManager.Instance.GetGameObjectDict().Values
           where thing.mBaseGameObject is not (ActorGameObject or LivestockBuildGameObject or BuildAirShipBomb)
               && moduleTpl.GetMapBuildingTpl(thing.resource_id)
                   is not { logic: QMConfig.LOGIC_TYPE_POULTRYFOOD or QMConfig.LOGIC_TYPE_LIVESTOCKFOOD }
           select $"{thing.resource_id} at {thing.logic_pos} ({thing.id})"
    ];

    /// <summary>Counts that would grow if something weren't cleaned up.</summary>
    static Dictionary<string, int> Weights => new()
    {
        ["nodes"] = Scene.AllRoots.Sum(static root => root.Tree().Count()),
        ["listeners"] = Hidden<Dictionary<string, List<EventManager.EventHandler>>>(EventManager.Instance, "event_handlers")
            .Values.Sum(static handlers => handlers.Count),
        ["timers"] = Hidden<ICollection>(TimerManager.Instance, "timerList").Count,
        ["requests"] = Hidden<ICollection>(moduleNet, "_waitProtos").Count
    };

    static T Hidden<T>(object owner, string field) =>
        (T)owner.GetType().GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.GetValue(owner)!;
}
