using System.Collections;
using Town.Server;

namespace Town.Tests;

/// <summary>Hob's first lesson, as somebody takes it who has never seen a field and does only what the finger shows.</summary>
public sealed class LessonTests() : FarmTest(Forget)
{
    const string LESSON = "10040", WHEAT = "1101";

    sealed class Pupil : Component
    {
        public IEnumerator Follow()
        {
            while (true) yield return FingerFollower.Act();
        }
    }

    static void Forget(Account account)
    {
        foreach (string story in account.Get<ToldStories>().status.Keys
                .Where(static story => story.StartsWith("1004", StringComparison.Ordinal)).ToArray())
            account.Get<ToldStories>().status.Remove(story);
    }

    [Fact]
    public void The_finger_leads_from_the_sickle_to_the_seed()
    {
        int wheat = Account.Count(WHEAT);
        Assert.True(StoryDataManager.Instance.TriggerStoryById(LESSON));
        var pupil = new Node("pupil").Add<Pupil>();
        pupil.StartRoutine(pupil.Follow());
        Until(() => Account.Count(WHEAT) == wheat + 2 * Fields.Length, 60);
        Until(static () => Window<CropsPlantView>() is { isShow: true } && !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        pupil.Node.Destroy();
    }
}
