/*
 * Opens a building's question while the server's answers are late, and checks that the order of
 * the answers stays as first shown and that a late question doesn't cover another window.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>On a slow connection the answers to a building's question keep their places, so that nobody taps the wrong one.</summary>
public sealed class BuildingQuestionTests : GameTest
{
    readonly BaseGameObject _well;

    public BuildingQuestionTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter();
        LoadMap(1);
        Opened<LoginRewardView>().Hide();
        Until(static () => !GUIManager.Instance.IsMapCovered);
        _well = PutUp("2417003").mBaseGameObject!;
        // Set last, so that logging in and loading the map aren't slowed.
        Server.Faults.Each = static _ => Fault.Late(1);
    }

    static int[] Order => [.. Window<QuestionDropView>()!.answerItems.Select(static answer => answer.GetIndex())];

    [Fact]
    public void Answers_keep_their_places_when_the_building_was_tapped_twice()
    {
        _well.OnClick();
        Step(20);
        _well.OnClick();
        Opened<QuestionDropView>();
        int[] order = Order;
        // Leaves time for what the second tap set off to come back; a window filled anew would
        // show here as another order.
        Step(90);
        Assert.Equal(order, Order);
    }

    [Fact]
    public void Answers_keep_their_places_when_another_one_was_tapped_after_the_first()
    {
        _well.OnClick();
        var answers = Opened<QuestionDropView>().answerItems;
        int[] order = Order;
        Tap(answers[0].Node);
        Tap(answers[1].Node);
        Assert.Equal(order, Order);
    }

    [Fact]
    public void The_question_does_not_open_over_a_window_that_the_player_opened_meanwhile()
    {
        _well.OnClick();
        GUIManager.Instance.ShowLayout(LayoutType.BagView);
        Opened<BagView>();
        // Watched for a while, since the late question would come only after the bag is open.
        Never(static () => Window<QuestionDropView>() is not null, 1.5f);
    }
}
