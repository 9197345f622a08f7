/*
 * Drives BuildBuildingsView for a lamp on the sample map, with goods given straight to the
 * account. The first test goes through too few goods, a refused request and a doubled one, and
 * checks status, goods and fog along the way. The second presses twice for missing goods and
 * counts what was paid.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Building a Great Lamp in its window: the goods that it takes, refusals, and the fog that it clears.</summary>
public sealed class ConstructionTests : GameTest
{
    const string LAMP = "2010101";

    public ConstructionTests() : base(sampleWorld: true)
    {
        Start();
        Enter();
        LoadMap(1, force: false);
    }

    static BaseGameObjectData Lamp => MapManager.Instance.GetGameObjectDict().Values.First(static data => $"{data.resource_id}" == LAMP);

    void Give(string itemId, int count)
    {
        Account.Give(itemId, count);
        Step(3);
    }

    /// <summary>
    /// A copy, so that an array taken before a request keeps the old fog for comparison.
    /// </summary>
    static byte[] Fog => [.. FogManager.Instance.GetFogData()!];

    [Fact]
    public void The_button_of_a_Great_Lamp_comes_with_the_last_good_and_opens_the_fog_once()
    {
        BuildBuildingsView.Show(Lamp);
        var window = Opened<BuildBuildingsView>();
        Assert.False(window.btnBuild.ActiveSelf);
        Assert.Equal([true, false, false], window.conditions.Select(static cell => cell.Node.ActiveSelf));
        Give("1001", 4);
        Assert.True(window.btnBuild.ActiveSelf);
        Assert.Equal("4/4", window.conditions[0].lblCount.Value);
        Tap(window.conditions[0].Node); // there is enough, so a tap only describes the item
        Opened<ItemTipsWithGoView>().Hide();

        byte[] before = Fog;
        Lamp.status = 2; // the server refuses a stage that it doesn't know of
        // ContinueWith makes a refusal end as a plain true, so that Wait doesn't fail on it.
        Wait(window.RequestBuildBuilding().ContinueWith(static _ => true, TaskScheduler.Current));
        Step(3);
        Assert.Equal((before.Count(static block => block != 0), 2), (Fog.Count(static block => block != 0), Lamp.status));
        Assert.True(window.isShow);
        // The refused request left the status at 2, so it is put back by hand before the real
        // attempt.
        Lamp.status = 1;
        window.SetData(Lamp);

        var first = window.RequestBuildBuilding();
        var second = window.RequestBuildBuilding(); // a double tap
        Assert.Equal(MaterialManager.Instance.ui_grey, window.btnBuild.Get<Image>()!.Material);
        Until(() => first.IsCompleted && second.IsCompleted);
        Step(30);
        Assert.Equal((0, 0), (Lamp.status, moduleItem.GetItemCount("1001")));
        Assert.True(Fog.Count(static block => block != 0) < before.Count(static block => block != 0));
        Assert.Equal(Fog, PlayerMap.Of(Account, "1").FogBytes);
        Assert.Null(Window<BuildBuildingsView>());
    }

    [Fact]
    public void Whoever_asks_for_goods_again_before_they_have_come_pays_for_them_once()
    {
        SettingManager.Instance.CurGemCostTips = true;
        Give("1", 10);
        BuildBuildingsView.Show(Lamp);
        var wood = Opened<BuildBuildingsView>().conditions[0];
        int gems = Account.Count("1");
        Tap(wood.btn_use_gem);
        // Both handlers run with no step between them, so the second press comes while the first
        // purchase is still under way.
        foreach (var button in (Node[])[Opened<CostGemConfirmView>().btn_ok, wood.btn_use_gem]) EventListener.Get(button).onClick!(button);
        Step(60);
        Assert.Null(Window<CostGemConfirmView>()); // nor is anybody asked twice
        // One purchase brings 4 pieces for 2 gems; paying twice would leave gems - 4.
        Assert.Equal((4, gems - 2), (Account.Count("1001"), Account.Count("1")));
    }
}
