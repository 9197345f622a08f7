/*
 * Follows a role's clothes from the tables through moduleDressUp to the Account and back after a
 * new login. The constructor writes its own small tables before Start and then enters. Role 1 has
 * two characters, of whom 7 may change clothes and 8 may not, and three costumes, of which 11 is
 * the default.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Clothes: who wears what, where.</summary>
public sealed class CostumeTests : GameTest
{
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
        // Character 8 has no hasCostume and so keeps his own resName, though he shares role 1 with
        // 7.
        Assert.Equal(("coat", "other"), (moduleDressUp.GetResNameByNPCId("7"), moduleDressUp.GetResNameByNPCId("8")));
        Assert.False(Wait(moduleDressUp.ChangeCostume("12", "1"))); // not won yet
        CostumeRequests.Unlock(Account, "12");
        // The costume is unlocked on the Account, and the client needs some frames to hear of it.
        Step(5);
        Assert.Equal((1, 1), (moduleDressUp.GetCostumeNewSign("12"), moduleDressUp.GetCostumeNewSign()));
        moduleDressUp.SetCostumeNewSign("12", isNew: 0);
        Assert.Equal(0, moduleDressUp.GetCostumeNewSign());

        Assert.True(Wait(moduleDressUp.ChangeCostume("12", "1")));
        Assert.Equal("gown", moduleDressUp.GetResNameByNPCId("7"));
        moduleNet.Disconnect();
        Enter();
        Assert.Equal((0, 1), (moduleDressUp.GetCostumeData("11")!.isShow, moduleDressUp.GetCostumeData("12")!.isShow));
        // Going back to the default must be saved like any other choice.
        Assert.True(Wait(moduleDressUp.ChangeCostume("11", "1")));
        moduleNet.Disconnect();
        Enter();
        Assert.Equal("coat", moduleDressUp.GetResNameByNPCId("7"));
    }

    /// <summary>
    /// Costume 12 hangs there although it isn't won yet; 13 belongs to activity 5 and stays out.
    /// </summary>
    [Fact]
    public void Only_what_can_be_had_hangs_in_the_wardrobe() =>
        Assert.Equal(["11", "12"], moduleDressUp.GetCostumeListByRoleId("1").Select(static row => row.id));
}
