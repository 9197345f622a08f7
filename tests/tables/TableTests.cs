/*
 * Checks how ModuleTemplate reads tables from a temporary content folder and what RowCheck says
 * about faulty rows. A test writes relaxed JSON through _content and then asks the global
 * moduleTpl, which TestContent has just replaced with an empty one. Because a table that was read
 * stays in memory, a test must write its files before the first lookup, or put a new
 * ModuleTemplate in place. Settings and overrides for account tests go the same way, and one test
 * visits the record types by reflection.
 */
using System.Reflection;
using Newtonsoft.Json;

namespace Town.Tests;

/// <summary>How tables are read, sorted, grouped and overridden.</summary>
public sealed class TableTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each one starts with its own folder and
    /// modules that have read nothing.
    /// </summary>
    readonly TestContent _content = new();

    public void Dispose() => _content.Dispose();

    [Fact]
    public void Rows_are_found_by_text_and_number_and_read_once()
    {
        // Reading is lenient: ICON fills icon, the text '12' becomes the number 12, the number 5
        // becomes the text "5", and an unknown field is passed over.
        _content.Table("ItemTemplate", "{ 101: { id: '101', ICON: ['a'], sellingPrice: '12', name: 5, unknown: {} } }");
        var item = moduleTpl.GetItemTpl(101)!;
        Assert.Equal((12, "5", "a"), (item.sellingPrice, item.name, item.icon.Single()));
        Assert.Equal(("", 0), (item.desc, item.bigIcon.Length));
        // The file is now empty, but the table is in memory already, so the very same row object
        // comes back, this time by text.
        _content.Table("ItemTemplate", "{}");
        Assert.Same(item, moduleTpl.GetItemTpl("101"));
        // Neither a null key nor one that matches no row throws.
        Assert.Null(moduleTpl.GetItemTpl(null));
        Assert.Null(moduleTpl.GetItemTpl("x"));
    }

    [Fact]
    public void Rows_are_sorted_by_number_where_their_keys_are_numbers()
    {
        // Sorting puts the numeric keys first by value, so 2 comes before 10, and then the others
        // as text, where a10 comes before a9. Rows keeps the order of the file.
        _content.Table("ItemTemplate", "{ a9: {id:'a9'}, 100: {id:'100'}, a10: {id:'a10'}, 2: {id:'2'}, '-1': {id:'-1'}, 10: {id:'10'} }");
        Assert.Equal(["-1", "2", "10", "100", "a10", "a9"], moduleTpl.items.Select(item => item.id));
        Assert.Equal(["a9", "100", "a10", "2", "-1", "10"], moduleTpl.Rows<TplItem>().Keys);
    }

    [Fact]
    public void A_broken_table_says_which_one_it_is_and_a_missing_one_is_empty()
    {
        // 'many' cannot become a number. The exception must carry the table's name, or nobody
        // would know which file to mend.
        _content.Table("ItemTemplate", "{ 1: { id: '1', canStack: 'many' } }");
        Assert.Contains("ItemTemplate", Assert.Throws<JsonSerializationException>(() => moduleTpl.GetItemTpl(1)).Message);
        // A table that failed to load is read again at the next lookup, so the corrected file
        // counts without a new module. An explicit null for an array still gives an empty one.
        _content.Table("ItemTemplate", "{ 1: { id: '1', canStack: 3, icon: null } }");
        Assert.Empty(moduleTpl.GetItemTpl(1)!.icon);
        Assert.Null(moduleTpl.GetMapTpl(1));
        Assert.Empty(moduleTpl.maps);
    }

    [Fact]
    public void Settings_have_the_type_that_their_row_says()
    {
        // A setting is found by "module.key", or by whichever of the two its row has: "build.ids",
        // "abc", "story". Its type decides what the value becomes: num a number, nums numbers
        // split at "|", str a text and strs texts split at "|".
        _content.Table("ModuleConfig", """
            {
                1: { module: 'account', key: 'MaxFriendNum', type: 'num', value: ' 50' }, 2: { module: 'build', key: 'ids', type: 'strs', value: 'a||b' },
                3: { key: 'abc', type: 'nums', value: '1|2|3' }, 4: { module: 'story', type: 'str', value: 'x' }, 5: { key: 'odd', type: 'int', value: '1' },
                6: { key: 'bad', type: 'nums', value: '1|' }, 7: { key: 'twice', type: 'num', value: '1' }, 8: { key: 'twice', type: 'num', value: '2' },
                9: { type: 'num', value: '2' }, 10: { module: 'build', key: 'speedMazeShopItemNum', type: 'str', value: '3' }
            }
            """);
        var read = moduleTpl.GetConfigValue;
        // A value is converted once and the same array is handed out again, so a caller that
        // changed it would change it for others too.
        Assert.Same(read("build.ids"), read("build.ids"));
        // The empty part between two bars is kept for texts, whereas for numbers the empty part in
        // '1|' spoils the whole value.
        Assert.Equal(["a", "", "b"], (string[])read("build.ids")!);
        Assert.Equal([1, 2, 3], (int[])read("abc")!);
        Assert.Equal("x", read("story"));
        // Of two rows with the same key the later one wins.
        Assert.Equal(2, read("twice"));
        // The space in ' 50' does no harm, the text '3' serves as a number, and 6 is what
        // DailyTaskMaxTaskCount gives without a row.
        Assert.Equal((50, 3, 6), (Settings.MaxFriendNum, Settings.SpeedMazeShopItemNum, Settings.DailyTaskMaxTaskCount));
        foreach (string? key in new[] { "odd", "bad", "none", null }) Assert.Null(read(key));
        Assert.Equal(4, _content.Complaints.Count);
    }

    [Fact]
    public void Tests_of_the_account_change_rows_if_the_content_lists_them()
    {
        // Override tables are named table_test_group. They count only if the account is in that
        // group and a file list names them: ItemTemplate_shop_3 is in no list, so its price of
        // 1000 must never show up.
        _content.Table("ItemTemplate", "{ 1: { id: '1', sellingPrice: 1 }, 2: { id: '2', sellingPrice: 2 } }")
            .Table("ItemTemplate_shop_2", "{ 3: { id: '3' }, 1: { id: '1', sellingPrice: 10, desc: 'x' } }")
            .Table("ItemTemplate_bag_1", "{ 1: { id: '1', sellingPrice: 100 } }")
            .Table("ItemTemplate_shop_3", "{ 2: { id: '2', sellingPrice: 1000 } }")
            .Table("MapTemplate_bag_1", "{ 7: { id: '7' } }")
            .File("update_file_list", "ItemTemplate_shop_2.json Template/ItemTemplate_shop_2.json 0 9\nMapTemplate_bag_1.json x 0 9\n")
            .File("extra_file_list", "ItemTemplate_bag_1.json x 0 9");
        // No tests are set yet, so only the plain table counts and there are no maps.
        Assert.Equal((2, 0), (moduleTpl.items.Length, moduleTpl.maps.Length));

        RespGameInit.ABTestData[] tests = [.. new[] { ("shop", 3), ("shop", 2), ("bag", 1) }
            .Select(static test => new RespGameInit.ABTestData { tplId = test.Item1, groupId = test.Item2 })];
        Assert.True(moduleTpl.NeedReloadTpl(tests));
        // The item table has been read already, so the tests can only take effect in a new module.
        moduleTpl = new();
        moduleTpl.SetABTestList([tests[1], tests[2], tests[0]]);
        Assert.Equal(["1", "2", "3"], moduleTpl.Rows<TplItem>().Keys);
        // An override replaces the whole row: bag_1 sets the price of row 1 to 100, and the desc
        // 'x' from shop_2 is gone. Row 3 is new and has no price, hence 0.
        Assert.Equal([(100, ""), (2, ""), (0, "")], moduleTpl.items.Select(static item => (item.sellingPrice, item.desc)));
        Assert.Equal("7", moduleTpl.maps.Single().id);

        // The same tests need no reload; a shorter list or null does. A module without tests
        // accepts an empty list as no change.
        Assert.False(moduleTpl.NeedReloadTpl([tests[1], tests[2], tests[0]]));
        Assert.True(moduleTpl.NeedReloadTpl([tests[1], tests[2]]));
        Assert.True(moduleTpl.NeedReloadTpl(null));
        Assert.False(new ModuleTemplate().NeedReloadTpl([]));
    }

    [Fact]
    public void Every_table_may_be_missing_and_every_row_may_be_empty()
    {
        Type[] records =
            [.. typeof(TplItem).Assembly.GetTypes().Where(static type => type.Name.StartsWith("Tpl", StringComparison.Ordinal))];
        // The lower bound keeps the loop from passing because the search by name found too few
        // records.
        Assert.InRange(records.Length, 229, 400);
        foreach (var record in records)
        {
            string table = record.GetCustomAttribute<TableAttribute>()!.Name;
            // Both lookups come before the file exists. Two records sharing one table would fail
            // here, since the file of the first is still there.
            Assert.Null(Call("Row", record, 1));
            Assert.Empty((Array)Call("Sorted", record)!);
            _content.Table(table, "{ 1: {} }");
            // The row appears although the table was just found missing, so absence must not be
            // remembered.
            object row = Call("Row", record, 1)!;
            foreach (var field in record.GetFields())
                if (field.FieldType == typeof(string) || field.FieldType.IsArray) Assert.NotNull(field.GetValue(row));
        }

        // The record is known only at run time, so the generic method is closed by reflection.
        // GetMethod throws if Row or Sorted ever gets an overload.
        static object? Call(string method, Type record, params object[] arguments) =>
            typeof(ModuleTemplate).GetMethod(method)!.MakeGenericMethod(record).Invoke(moduleTpl, arguments);
    }

    /// <summary>
    /// A null problem means that the row is fine; otherwise the message must contain that text.
    /// RowCheck is stricter than reading: Icon is refused for its capital letter, '12-1' for its
    /// single digit and '2027-02-30' as a day that does not exist, while '02-29' without a year
    /// passes.
    /// </summary>
    [Theory]
    [InlineData("ItemTemplate", "{ id: '1', icon: ['a', 'b'], canStack: '3' }", null)]
    [InlineData("PayGoodsTemplate", "{ base: 60 }", null)]
    [InlineData("ItemTemplate", "{ paraname1: 'energyvalue', para1: '3' }", "TplItem has no parameter energyvalue")]
    [InlineData("ItemTemplate", "{ paraname1: 'score', para1: '3', paraname2: 'energyValue', para2: '3' }", "energyValue")]
    [InlineData("ItemTemplate", "{ paraname1: 'nameId', para1: 'dog' }", "TplItem has no parameter nameId")]
    [InlineData("ItemTemplate", "{ paraname1: 'goodsId', para1: '5|6' }", null)]
    [InlineData("ItemTemplate", "{ paraname1: 'goodsIds', para1: '5|6' }", "goodsIds")]
    [InlineData("MapChestParamTemplate", "{ paraname1: 'addAwakeValue', para1: '1', paraname2: 'itemIdCost', para2: '5' }", "itemIdCost")]
    [InlineData("GuildMineBuffTemplate", "{ paraname1: 'gMineRecovery', para1: '1', paraname2: 'stages', para2: 'l' }", "stages")]
    [InlineData("MapChestTemplate", "{ endLogic: 'ChangeTo', endParaname1: 'To', endPara1: '4|1' }", "an ending has no parameter To")]
    [InlineData("ActTemplate", "{ act: { logic: 'Maze', paraname1: 'mazeID', para1: '1' } }", "ActTpl has no parameter mazeID")]
    [InlineData("ItemTemplate", "{ id: '1', Icon: [] }", "TplItem has no field Icon")]
    [InlineData("ItemTemplates", "{}", "the game has no table called ItemTemplates")]
    [InlineData("ItemTemplate", "{ canStack: [1] }", "canStack")]
    [InlineData("InteractiveTemplate", "{ animParam: 'jump*often' }", "often")]
    [InlineData("MapBuildingTemplate", "{ logic: 'candyhouse', composeItemIds: ['1'] }", "composeSuperMoneySpeedUpRatio")]
    [InlineData("ActTemplate", "{ act: { logic: 'GiftSign' }, points: [{ logic: 'x' }] }", null)]
    [InlineData("ActTemplate", "{ act: { logic: 'GiftSgn' } }", "there is no event logic \"GiftSgn\"")]
    [InlineData("ActTemplate", "{ act: { logic: 'GiftSign', minlevel: 3 } }", "ActTpl has no field minlevel")]
    [InlineData("ActTemplate", "{ act: { logic: 'ScoreRank' }, points: [{ scor: 3 }] }", "ActPoints has no field scor")]
    [InlineData("MapBuildingLimitTemplate", "{ startTime: '12-24', endTime: '02-29' }", null)]
    [InlineData("MapBuildingLimitTemplate", "{ startTime: '12-1', endTime: '12-24' }", "12-1")]
    [InlineData("LimitBuildingComposeTemplate", "{ startTime: '2027-01-05', endTime: '2027-02-30' }", "2027-02-30")]
    public void Mistakes_in_content_are_named(string table, string row, string? problem)
    {
        if (problem is null) Assert.Null(RowCheck.Problem(table, row));
        else Assert.Contains(problem, RowCheck.Problem(table, row));
    }
}
