namespace Town.Tests;

/// <summary>What is in a window waits for answers only as long as the window shows the same thing.</summary>
public sealed class WaitingTests : MenuTest
{
    readonly TaskCompletionSource _answer = new();

    /// <summary>A cell that asks for something.</summary>
    sealed class Asker : Component
    {
        public int Begun, Answered, Ended;

        public async Task Ask(Task answer)
        {
            Begun++;
            using var waiting = Meanwhile.On(on => Ended += on ? 0 : 1);
            await Here(answer);
            Answered++;
        }
    }

    AccountInfoUnlockView Show(string face)
    {
        AccountInfoUnlockView.Show(QMConfig.ACCOUNT_UNLOCK_TYPE_ICON, face);
        return Opened<AccountInfoUnlockView>();
    }

    void Close(LayoutBase window)
    {
        window.Hide();
        Until(() => !window.isShow);
    }

    [Fact]
    public void Whoever_waits_in_a_window_goes_on_unless_it_closes_or_shows_something_else()
    {
        var asker = Show("1003").Node.Add<Asker>();
        asker.Ask(_answer.Task).Forget();
        Show("1003"); // still the same
        Assert.Equal(0, asker.Ended);
        var window = Show("1004");
        Assert.Equal((1, 0), (asker.Ended, asker.Answered));
        asker.Ask(_answer.Task).Forget();
        Close(window);
        Assert.Equal((2, 0), (asker.Ended, asker.Answered));
        Show("1004");
        asker.Ask(_answer.Task).Forget();
        _answer.SetResult(); // all three waited for this
        Assert.Equal((3, 1), (asker.Ended, asker.Answered));
    }

    [Fact]
    public void A_button_works_again_when_its_answer_fails_or_its_window_closes()
    {
        var window = Show("1003");
        var asker = window.Node.Add<Asker>();
        Task answer = Task.FromException(new IOException("lost"));
        window.btn_seticon.OnTap(() => asker.Ask(answer));
        Tap(window.btn_seticon);
        ExpectError("lost");
        answer = _answer.Task;
        Tap(window.btn_seticon);
        Tap(window.btn_seticon); // one at a time
        Assert.Equal(2, asker.Begun);
        Close(window);
        Show("1003").btn_seticon.OnTap(() => asker.Ask(answer));
        Tap(window.btn_seticon);
        Assert.Equal(3, asker.Begun);
        _answer.SetException(new IOException("too late"));
        Step();
        ExpectError("too late", times: 2); // also for the one that nobody waits for any more
    }
}
