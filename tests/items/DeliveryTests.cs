/*
 * Hands things over to people on map 101, in the sample town of a rich player. Meet clicks on a
 * person and returns the window that opens. The tests tap its buttons and compare the server's
 * stock before and after.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>People in the wood ask for things.</summary>
public sealed class DeliveryTests : GameTest
{
    const int FISHER = 25303, PICNIC = 25304;

    public DeliveryTests() : base(sampleWorld: true)
    {
        Start();
        Enter("rich");
        LoadMap(101);
        Step(5);
    }

    /// <summary>
    /// The person must be on the loaded map, which the constructor sees to.
    /// </summary>
    SubmitItemView Meet(int id)
    {
        MapManager.Instance.GetGameObjectData(id)!.mBaseGameObject!.OnClick();
        return Opened<SubmitItemView>();
    }

    [Fact]
    public void Everything_together_is_handed_over_once()
    {
        int apples = Account.Count("1007");
        int wood = Account.Count("1001");
        int gold = Account.Count("2");
        int buns = Account.Count("5321");
        // Five quick taps must cost and pay as much as one.
        Tap(Meet(FISHER).btnSubmit, times: 5);
        Assert.Equal((apples - 3, wood - 1, gold - 20, buns + 3),
            (Account.Count("1007"), Account.Count("1001"), Account.Count("2"), Account.Count("5321")));
        Assert.Equal(0, MapManager.Instance.GetGameObjectData(FISHER)!.status);
    }

    [Fact]
    public void Gold_that_comes_in_counts_at_once()
    {
        int gold = Account.Count("2");
        Account.Give("2", -gold);
        Step(5);
        var window = Meet(FISHER);
        Assert.False(window.btnSubmit.ActiveSelf);
        // The window stays open: its button has to follow the new amount without being opened
        // again.
        Account.Give("2", 100);
        Step(5);
        Assert.True(window.btnSubmit.ActiveSelf);
    }

    [Fact]
    public void Whoever_asks_for_one_of_several_things_is_content_with_one()
    {
        var row = Account.Tables.Row<TplNPC>("25531")!;
        // The ids and amounts of the row belong together by index, and so do the entries in the
        // window. Tapping entry 1 may take only itemIds[1].
        int[] owned = [.. row.itemIds.Select(id => Account.Count(id))];
        var window = Meet(PICNIC);
        Assert.False(window.btnSubmit.ActiveSelf);
        Tap(window.subUIItems[1].btn_submit, times: 5);
        Assert.Equal(owned[0], Account.Count(row.itemIds[0]));
        Assert.Equal(owned[1] - row.itemNums[1], Account.Count(row.itemIds[1]));
    }
}
