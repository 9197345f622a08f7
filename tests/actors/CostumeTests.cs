using Town.Server;

namespace Town.Tests;

/// <summary>Clothes: who wears what, where.</summary>
public sealed class CostumeTests : GameTest
{
    static ModuleDressUp DressUp => ZOZire.moduleDressUp;

    public CostumeTests()
    {
        Content.Table("NPCTemplate",
            "{'7': {id: '7', roleId: '1', hasCostume: 1, resName: 'own'}, '8': {id: '8', roleId: '1', resName: 'other'}}");
        Content.Table("AccountCostumeTemplate",
            "{'11': {id: '11', roleId: '1', activityId: '0', resName: 'coat'}, '12': {id: '12', roleId: '1', activityId: '0', resName: 'gown'}, '13': {id: '13', roleId: '1', activityId: '5', resName: 'mask'}}");
        Content.Table("ModuleConfig", "{'1': {id: '1', module: 'account', key: 'dressupDefaultIds', type: 'strs', value: '11'}}");
        Start();
        Enter();
    }

    [Fact]
    public void A_role_wears_what_the_player_chose_also_after_a_new_login()
    {
        Assert.Equal(("coat", "other"), (DressUp.GetResNameByNPCId("7"), DressUp.GetResNameByNPCId("8")));
        Assert.False(Wait(DressUp.ChangeCostume("12", "1"))); // not won yet
        CostumeRequests.Unlock(Account, "12");
        Step(5);
        Assert.Equal((1, 1), (DressUp.GetCostumeNewSign("12"), DressUp.GetCostumeNewSign()));
        DressUp.SetCostumeNewSign("12", isNew: 0);
        Assert.Equal(0, DressUp.GetCostumeNewSign());

        Assert.True(Wait(DressUp.ChangeCostume("12", "1")));
        Assert.Equal("gown", DressUp.GetResNameByNPCId("7"));
        Net.Disconnect();
        Enter();
        Assert.Equal((0, 1), (DressUp.GetCostumeData("11")!.isShow, DressUp.GetCostumeData("12")!.isShow));
        Assert.True(Wait(DressUp.ChangeCostume("11", "1")));
        Net.Disconnect();
        Enter();
        Assert.Equal("coat", DressUp.GetResNameByNPCId("7"));
    }

    [Fact]
    public void Only_what_can_be_had_hangs_in_the_wardrobe() =>
        Assert.Equal(["11", "12"], DressUp.GetCostumeListByRoleId("1").Select(static row => row.id));
}
