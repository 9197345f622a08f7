using Town.Server;

namespace Town.Tests;

/// <summary>Goods are made in the workshops of the sample world, from the drag to the bag.</summary>
public sealed class WorkshopTests : GameTest
{
    const string SAWBENCH = "2030001", WOOD = "1001", PLANKS = "1301", SANDCLOCK = "1501";

    static ModuleProduct Products => ZOZire.moduleProduct;

    public WorkshopTests() : base(sampleWorld: true)
    {
        Start();
        Enter("builder");
        LoadMap(1);
    }

    void Own(params (string Id, int Count)[] goods)
    {
        lock (Server.World.Lock)
            foreach (var (id, count) in goods) Account.Give(id, count - Account.Count(id));
        Step(5);
    }

    void Wait(int seconds) => Step(seconds * 60);

    static Task<bool> Make(BaseGameObjectData building, string good) => Products.ProductMake(building.id, good, QMConfig.MAPITEM_TYPE_ITEM, building.resource_id);

    ItemComposeView Open(BaseGameObjectData building)
    {
        building.mBaseGameObject!.OnClick();
        var window = Opened<ItemComposeView>();
        Step(30);
        return window;
    }

    /// <summary>Takes the first ingredient and lets it go over the house.</summary>
    void Throw(ItemComposeView window)
    {
        window.StartRoutine(Hand.Press(Hand.PlaceOf(window.dragDropItems[0].Node)!.Value, Hand.PlaceOf(window.drag_root)!.Value));
        Step(30);
    }

    [Fact]
    public void Goods_are_made_one_after_the_other_and_collected_by_themselves()
    {
        Own((WOOD, 20), (PLANKS, 0));
        var window = Open(PutUp(SAWBENCH));
        for (int i = 0; i < 4; i++) // the queue has three places
        {
            Throw(window);
            Step(60);
        }
        Assert.Equal(14, Account.Count(WOOD));
        Wait(8);
        Assert.Equal(1, Account.Count(PLANKS));
        Wait(22);
        Assert.Equal(3, Account.Count(PLANKS));
        Assert.Empty(Account.ProductsOf());
    }
}
