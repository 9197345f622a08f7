using Town.Server;

namespace Town.Tests;

/// <summary>The main menu comes and goes all the time: nothing may drift, pile up or stay away.</summary>
public sealed class MenuTests : GameTest
{
    static GUIManager Windows => GUIManager.Instance;

    static MainMenuView? Menu => ZOZire.moduleView.GetLayout(LayoutType.MainMenuView) as MainMenuView;

    public MenuTests() : base(sampleWorld: true)
    {
        Start();
        Until(() => Windows.IsInit);
        Enter();
        var loaded = ZOZire.moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        MapManager.Instance.LoadMap(1, force: true);
        Until(() => loaded.IsCompleted);
        Windows.ShowMainMenu();
        Until(() => Menu is { isShow: true });
        Step(40);
    }

    [Fact]
    public void Every_button_is_back_in_its_place_however_often_it_was_sent_away()
    {
        var home = (Menu!.bottom_btn_root.Rect.AnchoredPosition, Menu.bottom_left_root.Rect.AnchoredPosition);
        var random = new System.Random(5);
        for (int i = 0; i < 40; i++)
        {
            Windows.HideMainMenu();
            Step(random.Next(1, 30));
            Windows.ShowMainMenu();
            Step(random.Next(1, 30));
        }
        Until(() => !Windows.IsBusy, 2);
        Step(40);
        Assert.Equal(home, (Menu!.bottom_btn_root.Rect.AnchoredPosition, Menu.bottom_left_root.Rect.AnchoredPosition));
        Assert.Equal(1, Menu.Get<AlphaGroup>()!.Alpha);
        Assert.False(Menu.is_open_animate);
    }

    [Fact]
    public void Counters_agree_with_the_account_in_the_end()
    {
        var random = new System.Random(9);
        for (int i = 0; i < 60; i++)
        {
            lock (Server.World.Lock) Account.Give(random.Next(2) == 0 ? "2" : "1", random.Next(1, 90));
            if (random.Next(8) == 0) Windows.HideMainMenu();
            if (random.Next(4) == 0) Windows.ShowMainMenu();
            Step(random.Next(1, 20));
        }
        Windows.ShowMainMenu();
        Step(320);
        Assert.Equal(($"{ZOZire.moduleUser.GetFinance("money")}", $"{ZOZire.moduleUser.GetFinance("superMoney")}"), (Menu!.lbl_gold.Value, Menu.lbl_gem.Value));
    }

    [Fact]
    public void Buttons_lead_only_where_there_is_something()
    {
        Assert.True(Menu!.btn_bag.Active);
        Assert.False(Menu.btn_task.Active && !MenuWindows.Has(LayoutType.TaskView));
        Assert.False(Menu.btn_cancel.Active);
        EventManager.Instance.PostEvent(EventConfig.PLAYER_MINE_WALKING_SETTING, true);
        Assert.True(Menu.btn_cancel.Active);
    }
}
