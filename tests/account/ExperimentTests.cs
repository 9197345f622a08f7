namespace Town.Tests;

/// <summary>Accounts in an experiment play by rules of their own, both in the client and on the server.</summary>
public sealed class ExperimentTests : GameTest
{
    [Fact]
    public void Prices_of_an_experiment_hold_from_the_next_login_on()
    {
        Content.Table("ItemTemplate", "{ 1: { id: '1', sellingPrice: 3 }, 2: { id: '2', sellingPrice: 4 } }")
            .Table("ItemTemplate_market_2", "{ 1: { id: '1', sellingPrice: 5 } }")
            .File("update_file_list", "ItemTemplate_market_2.json Template/ItemTemplate_market_2.json 0 9\n");
        Start();
        Login();
        Assert.Equal((3, 3), Prices());

        Account.Join("market", 2);
        moduleNet.Disconnect();
        Login();
        Assert.Equal((5, 5), Prices());
        Assert.Equal(4, moduleTpl.GetItemTpl(2)!.sellingPrice);

        var tables = moduleTpl;
        moduleNet.Disconnect();
        Login();
        Assert.Same(tables, moduleTpl); // the same experiment doesn't read its tables again

        (int, int) Prices() => (moduleTpl.GetItemTpl(1)!.sellingPrice, Account.Tables.Row<TplItem>(1)!.sellingPrice);
    }
}
