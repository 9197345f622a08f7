/*
 * Runs the first farming lesson with a simulated newcomer and checks where the guiding finger
 * leads. The constructor strikes the lesson from the account's told stories before the visit, so
 * that Begin can trigger it again. Begin also starts a Pupil, whose routine keeps acting on the
 * finger until its node is destroyed. Tests destroy it at the moment they want to act or watch for
 * themselves.
 */
using System.Collections;
using Town.Server;

namespace Town.Tests;

/// <summary>Hob's first lesson, taken by a newcomer who does only what the pointing finger shows.</summary>
public sealed class LessonTests() : FarmTest(static account => account.Get<ToldStories>().status.Remove(LESSON))
{
    /// <summary>
    /// WHEAT is a string here because the account counts by string; the client's crop data needs
    /// ToInt.
    /// </summary>
    const string LESSON = "10040", NEXT = "10041", WHEAT = "1101";

    sealed class Pupil : Component
    {
        /// <summary>
        /// Never ends by itself. Destroying the pupil's node is how the tests stop it.
        /// </summary>
        public IEnumerator Follow()
        {
            while (true) yield return FingerFollower.Act();
        }
    }

    /// <summary>
    /// The story must start before the pupil does, and a refused trigger fails here instead of in a
    /// long wait later.
    /// </summary>
    static Pupil Begin()
    {
        Assert.True(StoryDataManager.Instance.TriggerStoryById(LESSON));
        var pupil = new Node("pupil").Add<Pupil>();
        pupil.StartRoutine(pupil.Follow());
        return pupil;
    }

    [Fact]
    public void Whoever_cuts_one_field_alone_is_free_and_sees_the_other()
    {
        var pupil = Begin();
        // Waiting for the end of the opening animation and then removing the pupil keeps it from
        // drawing the sickle over all the fields itself.
        Until(static () => Window<CropsHarvestView>() is { isShow: true, is_open_animate: false }, 60);
        pupil.Node.Destroy();
        Draw(Opened<CropsHarvestView>().drag_drop_item, Fields[0]);
        Until(static () => !StoryDataManager.Instance.IsCurrentStoryPlaying(), 5);
        Assert.Equal((null, Fields[1]), (CropOn(Fields[0]), GuideArrow.Target));
    }

    /// <summary>The player has built one more field elsewhere before the lesson.</summary>
    [Fact]
    public void The_finger_draws_the_sickle_only_over_fields_in_sight()
    {
        // Taken before the far field is added, because Fields looks at the map anew at each call
        // and would include it.
        var seen = Fields;
        BaseGameObjectData far = new() { id = MapManager.Instance.GetUniqueID(), type = OBJECT_TYPE.BUILD, resource_id = FIELD,
            logic_pos = new(100, 64) };
        MapManager.Instance.CreateMapGameObject(far, null);
        // An end time of 1 lies long in the past, so the far field is ripe too and only its
        // distance can keep the finger away.
        CropsDataManager.Instance.UpdateCropsData(new CropsData { item_id = far.id, crop_id = WHEAT.ToInt(), end_time = 1 });
        var pupil = Begin();
        Until(static () => Window<CropsHarvestView>() is { isShow: true, is_open_animate: false }, 60);
        pupil.Node.Destroy();
        Until(static () => GUIManager.Instance.HUDController!.GuildPanel.All<UIFingerAnim>().Count == 1, 10);
        var hand = GUIManager.Instance.HUDController!.GuildPanel.All<UIFingerAnim>()[0].animator.Node;
        List<Vector2> way = [];
        // The 150 frames must cover a whole sweep of the finger, or a field it had yet to reach
        // would count as missed.
        for (int frame = 0; frame < 150; frame++)
        {
            Step();
            way.Add(GUIManager.Instance.m_ui_camera!.ToScreen(hand.Position).xy());
        }
        // Checks the setting itself: the far field must be off the screen but not in fog, or the
        // test would prove something else.
        Assert.False(far.IsInFog() || IsOnScreen(MiddleOf(far.mBaseGameObject!)));
        Assert.All(way, static place => Assert.True(IsOnScreen(place)));
        Assert.All(seen, field => Assert.Contains(way, place => Vector2.Distance(place, MiddleOf(field)) < 2));

        static Vector2 MiddleOf(BaseGameObject field) => Camera.Main!.ToScreen(field.GetCenterWorldPos()).xy();
        // Clamping leaves a point unchanged only within the screen, edges included; an X of -5
        // becomes 0 and so differs.
        static bool IsOnScreen(Vector2 place) => place == Vector2.Clamp(place, default, new(Screen.Width, Screen.Height));
    }

    [Fact]
    public void The_finger_leads_from_the_sickle_to_the_seed()
    {
        int wheat = Account.Count(WHEAT);
        var pupil = Begin();
        // Both conditions are needed: the harvest may be counted while the story still plays, and
        // the next one is triggered right after.
        Until(() => Account.Count(WHEAT) == wheat + 2 * Fields.Length && !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        Assert.True(StoryDataManager.Instance.TriggerStoryById(NEXT));
        Until(static () => Window<CropsPlantView>() is { isShow: true } && !StoryDataManager.Instance.IsCurrentStoryPlaying(), 60);
        pupil.Node.Destroy();
    }
}
