/*
 * Exercises the old cameras through the module's calls and through their window, then reads the
 * outcome from the player's own data. State looks the camera up again on each call, so a loop sees
 * what the last turn changed. The blurred camera serves for turning the wheel and the sharp one
 * for taking the picture. Where a picture was taken through the window, Leave ends the test by
 * trying to close it until that succeeds.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The old cameras: every turn costs pep and shows what it did, and a picture is taken once.</summary>
public sealed class CameraPictureTests : PostTest
{
    const string BLURRED = "4901", SHARP = "4902";

    static RespCameraPictureData State(string camera) => moduleCameraPicture.GetCameraPictureData(camera)!;

    static int Stamina => moduleUser.account!.stamina;

    CameraPictureView Open(string camera) => Opened<CameraPictureView>(() => CameraPictureView.Show(camera));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_picture_gets_into_focus_after_so_many_turns(int wheel)
    {
        foreach (var row in (TplCameraPicture[])[moduleTpl.GetCameraPicturetTpl("4901")!, moduleTpl.GetCameraPicturetTpl("4903")!])
        {
            // Topped up for each row before the starting value is read, so that the cost can be
            // checked as an exact difference.
            Let(() => Account.ChangeStamina(100));
            int turns = 0, stamina = Stamina;
            for (; State(row.id).distance != 0; turns++)
            {
                int before = Math.Abs(State(row.id).distance);
                Assert.True(Wait(moduleCameraPicture.FocusPictureAsync(row.id, wheel)));
                Assert.Contains(State(row.id).moveDistance, wheel == 1 ? row.rouletteKey1 : row.rouletteKey2);
                // The distance may change its sign, so sizes are compared: 30 left and a move of
                // 45 must leave 15 on either side. Zero passes whatever the move was.
                Assert.True(State(row.id).distance == 0
                    || Math.Abs(State(row.id).distance) == Math.Abs(before - State(row.id).moveDistance));
            }
            Assert.InRange(turns, 1, row.guaranteeNum);
            Step(5);
            Assert.Equal(stamina - turns * (wheel == 1 ? row.rouletteStamina1 : row.rouletteStamina2), Stamina);
            Assert.False(Wait(moduleCameraPicture.FocusPictureAsync(row.id, wheel)));
        }
    }

    [Fact]
    public void The_wheel_stops_at_its_number_every_time()
    {
        var window = Open(BLURRED);
        for (int turn = 0; turn < 4 && State(BLURRED).distance != 0; turn++)
        {
            var before = State(BLURRED);
            Tap(window.btn_focus);
            Tap(window.btn_focus);
            Until(() => State(BLURRED) != before);
            Step(60);
            float z = window.trans_focus.LocalAngles.Z;
            Step();
            // Adding 360 keeps a step over the full circle positive: 350 to 10 gives 20, while
            // going back from 10 to 350 gives 340 and fails.
            Assert.InRange((window.trans_focus.LocalAngles.Z - z + 360) % 360, 0.1f, 90); // on, never back
            Step(60 * 4);
            int sector = Array.FindIndex(window.bg_hurts, static light => light.ActiveSelf);
            Assert.Equal($"{State(BLURRED).moveDistance}", window.hurts[sector].Value);
            // The lit sector and the angle must agree: sector 3 stands at 135 degrees.
            Assert.Equal(sector * 45, (int)MathF.Round(window.trans_focus.LocalAngles.Z) % 360);
        }
    }

    [Fact]
    public void A_picture_is_taken_when_it_is_sharp_and_only_once()
    {
        Assert.False(Wait(moduleCameraPicture.TakePictureAsync(BLURRED)));
        int letters = moduleMail.GetMailList()!.Count;
        var window = Open(SHARP);
        Tap(window.btn_photo);
        Tap(window.btn_photo);
        Leave(window);
        // Two taps on the button may bring one letter, not two.
        Assert.Equal((1, letters + 1), (State(SHARP).collected, moduleMail.GetMailList()!.Count));
        Assert.False(Wait(moduleCameraPicture.TakePictureAsync(SHARP)));
    }

    /// <summary>Tries to leave at every moment. Closing before the picture is put away would skip the story about it.</summary>
    void Leave(CameraPictureView window)
    {
        Until(() =>
        {
            window.GoBack();
            return !window.isShow;
        }, 10);
        Assert.False(window.icon.Node.ActiveSelf);
    }

    [Fact]
    public void A_picture_can_be_tapped_away_a_moment_before_it_goes_by_itself()
    {
        var window = Open(SHARP);
        Tap(window.btn_photo);
        Until(static () => State(SHARP).collected == 1);
        // Puts the taps close to the moment when the picture leaves by itself, so that both ways
        // of closing it can meet.
        Step(215);
        for (int i = 0; i < 2; i++) Tap(window.icon.Node);
        Leave(window);
    }

    [Fact]
    public void A_photo_that_failed_plays_nothing_and_can_be_repeated()
    {
        Server.Faults.Next("takePicture", Fault.Refuse(-1001));
        var window = Open(SHARP);
        Tap(window.btn_photo);
        Never(() => window.anim.ActiveSelf, 2);
        Assert.Equal((true, 0), (window.isShow, State(SHARP).collected));
        window.GoBack();
        Until(() => !window.isShow);
    }

    [Fact]
    public void Without_pep_nothing_turns()
    {
        Let(() => Account.ChangeStamina(-Account.Record.stamina));
        var window = Open(BLURRED);
        Tap(window.btn_focus);
        Opened<GemChargeView>();
        // The refusal must hold for the bare call too, not just behind the window's button.
        Assert.False(Wait(moduleCameraPicture.FocusPictureAsync(BLURRED, 1)));
    }
}
