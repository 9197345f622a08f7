using Town.Server;

namespace Town.Tests;

/// <summary>The time left to use the small fireworks of a map: it is shown on certain days, and all the time on the last one.</summary>
public sealed class BombTimerTests() : MenuTest("attic", ATTIC)
{
    const int ATTIC = 201;

    static string? Timer => Menu!.obj_mini_bomb_timer.Active ? Menu.lbl_mini_bomb_timer.Value : null;

    [Fact]
    public void The_time_left_for_small_fireworks_is_told_once_on_certain_days_and_always_on_the_last()
    {
        Account.Give($"{moduleMap.GetMiniBombItemId()}", 2);
        EndIn(5 * DAY + HOUR); // none of those days
        Assert.Null(Timer);
        EndIn(3 * DAY + HOUR);
        Assert.Equal($"3{UtilsFunc.I18n("timetask.deadline.day")}", Timer);
        ComeBack();
        Assert.Null(Timer);
        EndIn(2 * DAY + HOUR);
        Assert.Equal($"2{UtilsFunc.I18n("timetask.deadline.day")}", Timer);
        EndIn(5 * HOUR + 600);
        ComeBack();
        Assert.Equal($"5{UtilsFunc.I18n("timetask.deadline.hour")}", Timer);
    }

    void EndIn(int seconds)
    {
        Account.Push(new RespOprationData
        {
            data = new()
            {
                scheduleId = "attic",
                status = 2,
                endTime = Account.Now + seconds,
                actTpl = new() { paraname1 = "mapId", para1 = $"{ATTIC}" }
            }
        });
        Step(5);
        Menu!.Refresh();
        Step(5);
    }

    void ComeBack()
    {
        Windows.HideMainMenu();
        Step(60);
        Windows.ShowMainMenu();
        Step(60);
    }
}
