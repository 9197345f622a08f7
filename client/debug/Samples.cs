/*
 * Finds an action by its name and runs it. Names come from two tables, which are filled when the
 * class is first used: All is written out here, and Marked is gathered by reflection from the
 * methods that carry SampleAttribute. The actions work on the running game, through its views,
 * modules and events, so some need the main menu, the HUD or certain objects on the map, and fail
 * without them. What they change, such as tickets held or nodes switched on, isn't undone here.
 * The helpers at the end make up places, rewards and icons for them.
 */
using System.Reflection;

namespace Town;

/// <summary>Marks a static method that opens a window with made-up data, or lets something fly. Tours call it with the word "sample".
/// It stands beside what it shows.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Opens windows and lets things fly with made-up data, for tours that look at them before the feature that needs
/// them is reached.</summary>
static class Samples
{
    /// <summary>
    /// Filling the table runs none of the lambdas. Each looks up the menu, the map or the modules
    /// only when Show calls it, so the table can be built before any of them exist.
    /// </summary>
    static readonly Dictionary<string, Action> All = new()
    {
        ["nothing"] = static () => GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]),
        ["question"] = static () => ConfirmView.Show("Leave the lighthouse?",
            "The lamp stays lit until tomorrow. Whoever comes home late will find the way.", helpId: "help.first"),
        ["question-long"] = static () => ConfirmView.Show("One thing before you go on",
            string.Join(' ', Enumerable.Repeat("The lamp stays lit until tomorrow, and whoever comes home late will find the way.", 4)),
            oneBtn: true),
        ["message"] = static () =>
            MessageView.ShowAsync("ui.attention", "ui.quit.content", "ui.btn.quit", red: true, center: true, cancel: true).Forget(),
        ["message-long"] = static () => MessageView.Show("ui.attention", string.Join("\n", Enumerable.Repeat(
            "Somebody left the gate open. The geese are on the pier, in the bakery, and on the roof of the town hall.", 9)), "ui.ok"),
        ["note"] = static () => SimpleMsgView.Show("ui.quit.content", "ui.ok"),
        ["reconnect"] = static () => GUIManager.Instance.ShowLayout(LayoutType.ReconnectView),
        ["loading"] = static () => moduleView.ShowLoadingView(true),
        ["tips"] = static () =>
            CommonTipsView.Show(default, "Bread", "Baked at the mill from two sacks of flour. People ask for it all day long."),
        ["tips-side"] = static () => CommonHorizontalTipsView.Show(At(-500, 0), "Bread", "Baked at the mill from two sacks of flour."),
        ["tips-rewards"] = static () => CommonRewardTipsView.Show(Rewards(3), default, "Third place", "", numPrefix: "x"),
        ["tips-reward"] = static () => CommonRewardTipsView.Show(Rewards(1), default, "Third place", "Paid out on Sunday.", isTop: true),
        ["tips-many"] = static () => CommonHorizontalRewardTipsView.Show(Rewards(6), At(-500, 0), "First place"),
        ["claim-many"] = static () => ClaimRewardsView.Show(Items(8)),
        ["chest"] = static () => CommonChestRewardAnimView.ShowRewards(Rewards(4), Chest, canOpen: true, chestOpenIcon: Chest),
        ["chest-closed"] = static () => CommonChestRewardAnimView.ShowRewards(Rewards(9), Chest, manualOpen: true),
        ["rewards"] = static () => CommonChestRewardAnimView.ShowRewards(Rewards(2)),
        ["building"] = static () =>
        {
            moduleView.ShowBuildingReward("2030003", QMConfig.MAPITEM_TYPE_BUILD, 1);
            moduleView.ShowBuildingReward("1308", QMConfig.MAPITEM_TYPE_ITEM, 3);
        },
        ["help"] = static () => HelpItemView.Show("help.first"),
        ["burst"] = static () => Flights.PlayBounceItemAnim(Icons(8), Ground),
        ["entries"] = static () =>
        {
            // Set before the Refresh at the end, and not switched back by this sample.
            MainMenuEntry.AreAllShown = true;
            var menu = Menu;
            int i = 0;
            // Hidden entries are included, so that they have made-up values, too, by the time the
            // menu refreshes.
            foreach (var entry in menu.Node.All<MainMenuButton>(inactiveToo: true))
            {
                // The index goes up within this line, so the lines below already see the next
                // number. The third entry takes "3/8" at index 2; then i is 3, which turns on both
                // its news mark and its progress bar. So the bar comes with each "3/8", and the
                // news mark with every third entry.
                entry.lbl_info.Value = ((string[])["", "2:15:04", "3/8", "12", "1d23h59m"])[i++ % 5];
                entry.obj_news.SetActive(i % 3 == 0);
                entry.sld_progress.Node.SetActive(i % 5 == 3);
                entry.sld_progress.Value = 0.4f;
            }
            menu.Refresh();
        },
        ["offers"] = static () =>
        {
            var menu = Menu;
            foreach (var node in (ReadOnlySpan<Node>)[menu.btn_add_gold, menu.btn_add_gem, menu.spr_sale, menu.obj_gold_new_levelpay,
                    menu.obj_gem_new_levelpay, menu.obj_energy_new_offerwall, menu.test_story_part.Node, menu.img_mini_bomb_bg.Node,
                    menu.btn_task, menu.obj_task_event])
                node.SetActive(true);
            menu.obj_task_default.SetActive(false);
            menu.lbl_sale_time.Value = "5h 12m";
            menu.img_mini_bomb_bg.SetTexture(["activityicon", "minibomb_bg_default"]);
        },
        ["stamps"] = static () =>
        {
            // In the left slot, only the kinds of entries that this sample is about stay visible.
            // The marks below then go to stamped entries anywhere in the menu.
            foreach (var entry in Menu.Node.FindDeep("slot_left")!.All<MainMenuEntry>())
                entry.Node.SetActive(entry is StampedEntry or ResearchTicketEntry);
            foreach (var entry in Menu.Node.All<StampedEntry>())
            {
                entry.bg_compelete.SetActive(true);
                entry.lbl_compelete_time.Value = UtilsFunc.GetDataStringYearHalf(Now);
            }
        },
        ["tickets"] = static () =>
        {
            // The tickets are held before the entries tick, so that the tick already finds them.
            foreach (string ticket in (ReadOnlySpan<string>)["1501", "1504", "1601"])
                moduleResearchCenter.Hold(new() { tplId = ticket, endTime = Now + HOUR });
            foreach (var entry in Menu.Node.All<ResearchTicketEntry>()) entry.Tick();
        },
        ["rift-ends"] = static () => moduleRift.Take(new()
        {
            mapId = "401", status = RespCommon.MapRiftData.RUNNING, keyId = "1",
            time = Now + 20000 - moduleTpl.GetRiftKeyTpl("1")!.rewardTime
        }),
        ["spark"] = static () => Flights.PlayEffectOnUI("turntable_progress", new(-500, -200, 0), onSpawn: static spark =>
        {
            spark.LocalScale = new(32);
            // Different eases on the two axes bend the path: after half the time, x has covered
            // 0.5² = 25% of its way, but y only 0.5³ = 12.5%.
            spark.DOMoveWithEase(At(500, 300), 1.2f, easeX: Ease.InQuad, easeY: Ease.InCubic);
        }),
        ["effect"] = static () => Flights.PlayEffectOnUI("fanfare", default, onSpawn: static effect => effect.LocalScale = new(50)),
        ["tips-edge"] = static () =>
            CommonTipsView.Show(At(900, -300), "Bread", "Baked at the mill from two sacks of flour. People ask for it all day long."),
        ["gift"] = static () => Hud.AddFloatObj("1001", new(86, 84),
            [new FriendData { accountId = QMConfig.ACCOUNT_NPC, name = moduleOtherUser.GetNPCName()! }]),
        ["trader"] = static () => new PooledHud("npc_trader_ui").Show(Somebody(25003)),
        ["edge"] = static () => Hud.SetOffScreenIndicator(
            MapManager.Instance.GetGameObjectDict().Values.First(static data => data.resource_id == 2010105).mBaseGameObject!, 30, 1),
        ["finger"] = static () =>
        {
            // Has to be set before the event is posted, so that whoever handles the event finds
            // the building.
            moduleTask.fingerAniBuildingId = 2030001;
            EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        },
        ["task-news"] = static () => TellTask(2),
        ["task-arrow"] = static () => TellTask(3),
        ["arrow"] = static () => Flights.PlayPurpleGuideArrow([Ground]),
    };

    /// <summary>
    /// A marked method must take no parameters and return nothing, or CreateDelegate throws; two
    /// marks with the same name make ToDictionary throw. As this is a static initializer, either
    /// mistake breaks every sample, not just the one concerned. Private methods are found, too.
    /// </summary>
    static readonly Dictionary<string, Action> Marked = (from type in typeof(Samples).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            let sample = method.GetCustomAttribute<SampleAttribute>()
            where sample is not null
            select (sample.Name, Show: method.CreateDelegate<Action>()))
        .ToDictionary(static one => one.Name, static one => one.Show);

    /// <summary>
    /// For samples that can't do without the main menu: if it isn't there, they fail at their first
    /// use of it. TellTask below looks it up in a more lenient way.
    /// </summary>
    static MainMenuView Menu => (MainMenuView)moduleView.GetLayout(LayoutType.MainMenuView)!;

    static HUDController Hud => GUIManager.Instance.HUDController!;

    /// <summary>
    /// Needs an object with this resource id that also has its game object on the map; otherwise
    /// the sample fails.
    /// </summary>
    static BaseGameObject Somebody(int who) => MapManager.Instance.GetObjectDataByResourceID(who)!.mBaseGameObject!;

    /// <summary>
    /// Without a main menu only the button is skipped, and the event is still posted. The button is
    /// turned on first, so that it is already active when the event is handled.
    /// </summary>
    static void TellTask(int kind)
    {
        (GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)?.LayoutIntance as MainMenuView)?.btn_task.SetActive(true);
        EventManager.Instance.PostEvent(EventConfig.TASK_INFO_UPDATE, kind);
    }

    /// <summary>
    /// Static fields are filled in the order in which they are written, so this one and Things are
    /// still null while All is being built. That does no harm, because only lambdas read them, and
    /// those run later. An entry of All that used them directly would get null.
    /// </summary>
    static readonly string[] Chest = ["itemicon", "item-chest"];

    /// <summary>
    /// The order counts: Rewards treats the first three as money, gems and stamina, so Rewards(1)
    /// is money alone and Rewards(3) has no items. Each entry has to be a number, because Items and
    /// Icons convert it.
    /// </summary>
    static readonly string[] Things = ["2", "1", "3", "1308", "1402", "1504", "1101", "1004", "1406", "1201"];

    static UIItemAnimationManager Flights => UIItemAnimationManager.Instance;

    /// <summary>
    /// The point of the plane z = 0 straight before the main camera, or the origin if there is no
    /// camera.
    /// </summary>
    static Vector3 Ground => Camera.Main is { } eye ? eye.Node.Position with { Z = 0 } : default;

    /// <summary>False when there is no such sample.</summary>
    public static bool Show(string name)
    {
        // A name in both tables runs the action from All. False means only that the name is
        // unknown: a failure within a sample goes on to the caller.
        if ((All.GetValueOrDefault(name) ?? Marked.GetValueOrDefault(name)) is not { } show) return false;
        show();
        return true;
    }

    /// <summary>
    /// Takes coordinates local to the root of the windows, and gives the world's origin while there
    /// is no root.
    /// </summary>
    static Vector3 At(float x, float y) => GUIManager.Instance.ugui_cache_root?.ToWorld(new(x, y, 0)) ?? default;

    /// <summary>
    /// Items get their place in the list as their amount: 1308 at index 3 comes three times, 1402
    /// four times. Take stops at the end of Things, so a count above 10 still gives 10 rewards.
    /// </summary>
    static RewardItemData[] Rewards(int count) => [.. Things.Take(count).Select(static (id, i) => id switch
    {
        "2" => new RewardItemData(QMConfig.PRICE_TYPE_MONEY, QMConfig.MAPITEM_TYPE_FINANCE, 240),
        "1" => new(QMConfig.PRICE_TYPE_SUPERMONEY, QMConfig.MAPITEM_TYPE_FINANCE, 10),
        "3" => new(QMConfig.PRICE_TYPE_STAMINA, QMConfig.MAPITEM_TYPE_STAMINA, 25),
        _ => new(id, QMConfig.MAPITEM_TYPE_ITEM, i)
    })];

    /// <summary>
    /// Amounts grow by 3 from 1, so that they can be told apart: 1, 4, 7, and 22 for the eighth.
    /// Here, too, the list ends with Things.
    /// </summary>
    static List<Player.StructIDNum> Items(int count) =>
        [.. Things.Take(count).Select(static (id, i) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = 3 * i + 1 })];

    /// <summary>
    /// Unlike the two above, this starts over at the end of Things, so it gives as many icons as
    /// asked for: the eleventh looks like the first.
    /// </summary>
    static List<ItemCountAnimData> Icons(int count) =>
        [.. Enumerable.Range(0, count)
            .Select(static i => new ItemCountAnimData { item_id = Things[i % Things.Length].ToInt(), value_anim = 10 })];
}
