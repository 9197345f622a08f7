using Town.Server;

namespace Town.Tests;

/// <summary>Stories about things that a player does for the first time. Those that begin with a tap are shown by tours.</summary>
public sealed class FirstWordTests : GameTest
{
    public FirstWordTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    void Come(int map)
    {
        Enter($"voices#{map}");
        LoadMap(map);
        Step(120);
        EndIt(); // the story of the arrival
    }

    void EndIt()
    {
        StoryDataManager.Instance.ForceEndCurrentStory().Forget();
        Until(static () => !StoryDataManager.Instance.skip_all_story, 20);
    }

    void UntilTold(string story) => Until(() => StoryDataManager.Instance.GetCurrentStoryConfig()?.id == story, 20, story);

    /// <summary>The wood has three: one asks questions, one eats, and one is only angry.</summary>
    [Fact]
    public void A_story_tells_of_the_last_cloud_in_the_wood()
    {
        const string LAST = "2043";
        Come(101);
        var wood = PlayerMap.Of(Account, "101");
        wood.Remove("3016", "25305");
        var cloud = wood.Get(LAST);
        cloud.leftCost = 1;
        wood.Change(cloud);
        Step(10);
        TargetingView.Show(MapManager.Instance.GetGameObjectData(LAST.ToInt())!);
        Opened<TargetingView>().Hunting(false).Forget();
        UntilTold("1017021");
    }

    /// <summary>Its story once was told only in the moment when the level was reached.</summary>
    [Fact]
    public void A_player_who_is_past_a_level_hears_its_story_when_he_comes_back()
    {
        const string SHEET_FALLS = "1017010";
        Enter("told");
        Account.GrowTo(8);
        Account.Get<ToldStories>().status.Remove(SHEET_FALLS);
        moduleNet.Disconnect();
        Enter("told");
        LoadMap(1);
        UntilTold(SHEET_FALLS);
    }

    [Fact]
    public void A_story_tells_of_two_chests_in_one_night()
    {
        Come(301);
        foreach (string itemId in (string[])["1006", "3002"]) Ask(new ReqReceiveChest("301", itemId, costItemId: null));
        UntilTold("1052002");
    }

    [Fact]
    public void Stories_tell_of_the_way_out_of_a_dream_and_of_all_three_kinds_of_dreams()
    {
        const string DREAMER = "dreamer-deep";
        Enter(DREAMER);
        PlayerMap.Of(Account, Account.Record.currentMapId).BeginAnew(); // with its fog
        foreach (string story in (string[])["1028004", "1028005"]) Account.Get<ToldStories>().status.Remove(story);
        moduleNet.Disconnect();
        Enter(DREAMER);
        LoadMap(Account.Record.currentMapId.ToInt());
        var map = MapManager.Instance;
        var exit = map.GetObjectDataByResourceID(2300002, find_in_fog: true)!;
        while (exit.IsInFog())
        {
            var next = map.GetGameObjectDict().Values
                .Where(static thing => thing is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !thing.IsInFog())
                .MinBy(thing => (thing.logic_pos - exit.logic_pos).sqrMagnitude)!;
            map.RequestMine(MapManager.CurMapId, next.id).Forget();
            Step(60);
        }
        UntilTold("1028004");
        EndIt();
        StoryDataManager.Instance.CheckFteTriggered(1028003); // as when that one has ended
        UntilTold("1028005");
    }
}
