/*
 * Opens ConsoleView with three callbacks that note their answer, ends it in the way that each case
 * names, and compares the notes with the answer expected.
 */
namespace Town.Tests;

/// <summary>The bar that asks whether to keep a change: however it closes, it gives exactly one answer.</summary>
public sealed class ConsoleTests : GameTest
{
    public ConsoleTests() : base(sampleWorld: true) => Start();

    [Theory]
    [InlineData("ok", "ok")]
    [InlineData("cancel", "cancel")]
    [InlineData("store", "store")]
    [InlineData("closed by somebody", "cancel")]
    [InlineData("called off", "cancel")]
    [InlineData("forgotten", "")]
    public void Exactly_one_answer_counts(string way, string answer)
    {
        var said = new List<string>();
        // The window's conditions capture these variables, so setting them later changes what it
        // sees while open.
        bool isOver = false, fits = false;
        ConsoleView.Show(() => said.Add("ok"), () => said.Add("cancel"), () => said.Add("store"), ok_condition: () => fits,
            ok_unable_tips: "", force_quit_condition: () => isOver);
        var window = Opened<ConsoleView>();
        Assert.False(window.btn_sell.Node.ActiveSelf);
        Tap(window.btn_ok.Node); // it doesn't fit yet
        Assert.True(window.isShow);
        fits = true;
        Step(20);
        switch (way)
        {
            case "ok": Tap(window.btn_ok.Node); break;
            case "cancel": Tap(window.btn_cancel); break;
            case "store": Tap(window.btn_store.Node); break;
            case "closed by somebody": window.Hide(); break;
            case "called off": isOver = true; break;
            case "forgotten":
                // Hide alone answers cancel, as the case before shows; Clear must come first for
                // the window to close without an answer.
                window.Clear();
                window.Hide();
                break;
        }
        Step(30);
        Assert.Null(Window<ConsoleView>());
        // Joined by spaces, a second answer shows too: "ok cancel" isn't "ok".
        Assert.Equal(answer, string.Join(' ', said));
    }
}
