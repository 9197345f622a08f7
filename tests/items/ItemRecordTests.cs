/*
 * Builds the records that cells use for names, pictures and counts, from small tables and without
 * a server or a running game. A reward finds its table by its type, a bag entry by its id or by
 * the name of a currency. Both read through moduleTpl, which keeps what it has read, so each test
 * clears it at the end.
 */
namespace Town.Tests;

/// <summary>Items and rewards as cells show them.</summary>
public class ItemRecordTests : IDisposable
{
    readonly TestContent _content = new();

    /// <summary>
    /// In a finance row the second part is the picture and the third the name. Row item6 is there
    /// on purpose: a spiritual reward shows nothing although its row exists. Crate 7 holds a
    /// building or an item, and 8 leads to a group of buildings.
    /// </summary>
    public ItemRecordTests() => _content
        .Table("ModuleConfig", """
            {
                1: { module: 'finance', key: 'item1', type: 'strs', value: 'icons|gem|gem.name|gem.desc' },
                2: { module: 'finance', key: 'item2', type: 'strs', value: 'icons|coin|gold.name|gold.desc' },
                4: { module: 'finance', key: 'item4', type: 'strs', value: 'icons|star|exp.name|exp.desc' },
                6: { module: 'finance', key: 'item6', type: 'strs', value: 'icons|hush|hush.name|hush.desc' }
            }
            """)
        .Table("ItemTemplate", """
            {
                5: { id: '5', nameId: 'bread', icon: ['i', 'bread'] },
                6: { id: '6', nameId: 'tea', icon: ['i', 'tea'], bigIcon: ['i', 'pot'] },
                7: { id: '7', nameId: 'crate', logic: 'BuildingOrItem', paraname1: 'buildingId', para1: '900', paraname2: 'itemId', para2: '5', paraname3: 'itemNum', para3: '4' },
                8: { id: '8', logic: 'BuildingChange', paraname1: 'groupId', para1: '3', paraname2: 'itemId', para2: '5' }
            }
            """)
        .Table("MapBuildingTemplate", "{ 900: { id: '900', nameId: 'barn', icon: ['i', 'barn'] } }")
        .Table("MapBuildingChangeTemplate", "{ 900: { id: '900', groupId: 3, isStart: 1 }, 901: { id: '901', groupId: 3 } }")
        .Table("GardenSeedTemplate", "{ 105: { id: '105', nameId: 'moss', icon: ['i', 'moss'] } }")
        .Table("GardenPlantTemplate", "{ 106: { id: '106', nameId: 'fern', icon: ['i', 'fern'] } }")
        .Table("Language_English", "[]");

    /// <summary>
    /// The big picture is used if there is one: 6 shows its pot, while 5 has none and falls back to
    /// the small one. An id that isn't in the tables gives an empty name and no picture, but no
    /// exception.
    /// </summary>
    [Theory]
    [InlineData("money", 7, false, "gold.name", "coin")]
    [InlineData("superMoney", 7, false, "gem.name", "gem")]
    [InlineData("spiritual", 7, false, "", null)]
    [InlineData("exp", 9, false, "exp.name", "star")]
    [InlineData("stamina", 8, false, "", null)] // its row is missing
    [InlineData("5", 6, true, "bread", "bread")]
    [InlineData("6", 6, true, "tea", "pot")]
    [InlineData("6", 6, false, "tea", "tea")]
    [InlineData("7", 6, false, "barn", "barn")]
    [InlineData("900", 2, false, "barn", "barn")]
    [InlineData("105", 12, false, "moss", "moss")]
    [InlineData("106", 13, false, "fern", "fern")]
    [InlineData("77", 6, false, "", null)]
    [InlineData("77", 4, false, "", null)]
    public void A_reward_shows_its_name_and_picture(string id, int type, bool big, string name, string? picture)
    {
        var reward = new RewardItemData(id, type, 3, big);
        // The crate keeps its own id and type, although it shows the name and picture of the barn.
        Assert.Equal((id, type, "FFFFFF", name, picture),
            (reward.rewardId, reward.rewardType, reward.textColor, reward.nameId, reward.icon?[1]));
        // What the crate shows is one building, whatever count was passed.
        Assert.Equal(id == "7" ? 1 : 3, reward.rewardCount);
    }

    [Fact]
    public void The_first_house_of_a_row_is_given_until_the_last_stands()
    {
        // Item 8 names group 3, whose first building is 900. The count of 2 becomes 1.
        var reward = new RewardItemData("8", QMConfig.MAPITEM_TYPE_ITEM, 2).GetBuildingConvertData(useBigIcon: false);
        Assert.Equal(("900", QMConfig.MAPITEM_TYPE_BUILD, 1), (reward.rewardId, reward.rewardType, reward.rewardCount));
        // A reward that is already a building comes back as the same object, so converting twice
        // does no harm.
        Assert.Same(reward, reward.GetBuildingConvertData(useBigIcon: false));
    }

    [Fact]
    public void Bag_entries_by_id_and_by_kind()
    {
        // A positive id is looked for among the items, then among the buildings. A negative one
        // means the garden, seeds before plants, and loses its sign.
        Assert.Equal([(7, 0), (900, 1), (105, 2), (106, 3)],
            new[] { 7, 900, -105, -106 }.Select(static id => new BagItemData(id)).Select(static it => (it.Id, it.type)));
        // With a currency's name the result is the number of that currency, not the 7 that was
        // passed. An unknown name gives 0.
        Assert.Equal((6, 2, 0), (new BagItemData(7, "spiritual").Id, new BagItemData(7, "money").Id, new BagItemData(7, "shells").Id));
        var nothing = new BagItemData(77);
        Assert.Equal(("", null, 0f), (nothing.Name, nothing.icon, nothing.GemCost));
        // Three reads of the missing entry make one complaint. The lookups above made none, not
        // even for 900, which is no item.
        Assert.Equal(["template not found: 77"], _content.Complaints);
    }

    public void Dispose()
    {
        // The cache is shared and outlives this instance. Without clearing it, the next test could
        // read rows of these tables.
        moduleTpl.ClearTplCaches();
        _content.Dispose();
        GC.SuppressFinalize(this);
    }
}
