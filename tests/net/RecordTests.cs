/*
 * Checks the records of the protocol by reflection, so that a new record is covered without a test
 * of its own. Records collects the pushed types, those nested in RespCommon and the replies of the
 * requests; Fill makes samples of them, which go through the server's writer and the client's
 * reader and are compared as JSON text. Messages and GenericCalls read the compiled programs to
 * compare what is pushed with what is watched. RequestCheck compares requests with the methods
 * that answer them. The remaining tests pin down single conversions with worked values.
 */
using System.Collections;
using System.Reflection;
using System.Reflection.Metadata.Ecma335;

namespace Town.Tests;

/// <summary>Records that travel between client and server, and lists of rewards.</summary>
public sealed class RecordTests
{
    static readonly Assembly Data = typeof(RespBase).Assembly;

    /// <summary>
    /// The reply type stands in the base type's brackets: ReqPat derives from
    /// Request&lt;RespGetCommonReward&gt; and gives RespGetCommonReward. A request with the plain
    /// base Request gives null, which OfType drops in Records.
    /// </summary>
    static Type? ReplyOf(Type request) => request.BaseType!.GenericTypeArguments.FirstOrDefault();

    /// <summary>All records that the server sends, and the records inside them.</summary>
    static IEnumerable<Type> Records =>
        Data.GetTypes()
            .Where(static type => type.IsDefined(typeof(PushedAttribute)) || type.DeclaringType == typeof(RespCommon))
            .Union(Server.RequestCheck.Records.Select(ReplyOf).OfType<Type>().SelectMany(static reply => reply.GenericTypeArguments.Prepend(reply)))
            .Where(static type => type is { IsAbstract: false, IsGenericType: false } && type.Assembly == Data
                && !typeof(Newtonsoft.Json.JsonConverter).IsAssignableFrom(type));

    [Fact]
    public void What_the_server_writes_the_client_reads()
    {
        // Assert.All passes on an empty sequence, so this range catches a filter in Records that
        // finds too little. For a generic reply, the filter drops the reply itself but keeps its
        // type arguments if they come from the same assembly.
        Assert.InRange(Records.Count(), 400, 1000);
        Assert.All(Records, static type =>
        {
            object sample = Fill(type, 1);
            // Wraps the sample as a reply's "data", writes it as the server does and reads it as
            // the client does. Comparing both as JSON spares the records an equality of their own.
            Assert.Equal(Json.Write(sample), Json.Write(Json.Read(Server.Wire.Body(new { data = sample })["data"]!, type)!));
        });
    }

    [Fact]
    public void What_is_missing_keeps_its_default() =>
        // These two are read in ways of their own.
        Assert.All(Records.Except([typeof(RespCommon.RewardsInfo), typeof(RespCommon.GuildChatItem)]), static type =>
            Assert.Equal(Json.Write(Activator.CreateInstance(type)!), Json.Write(Json.Read(new JObject(), type)!)));

    /// <summary>
    /// Two records under one op would leave open how to read the message. Marks are taken without
    /// inheritance, so a derived record doesn't count the mark of its base again.
    /// </summary>
    [Fact]
    public void Each_push_has_one_record() =>
        Assert.Empty(Data.GetTypes().SelectMany(static type => type.GetCustomAttributes<PushedAttribute>(inherit: false))
            .GroupBy(static pushed => pushed.Op).Where(static group => group.Count() > 1).Select(static group => group.Key));

    [Fact]
    public void Only_a_marked_record_can_be_pushed_and_only_under_its_names()
    {
        Assert.Equal("taskCreate", PushedAttribute.Of<RespTaskCreate>().Op);
        Assert.True(PushedAttribute.Of<RespHomeEvent.Event>("initHomeEvent").InData);
        Assert.Throws<InvalidOperationException>(static () => PushedAttribute.Of<RespGetTaskData>());
        // RespTaskCreate may leave out the name, but this record may not. The next line shows that
        // a name one letter off is refused as well.
        Assert.Throws<InvalidOperationException>(static () => PushedAttribute.Of<RespHomeEvent.Event>());
        Assert.Throws<InvalidOperationException>(static () => PushedAttribute.Of<RespHomeEvent.Event>("initHomeEvents"));
    }

    /// <summary>Compares all calls in both programs, so that no test has to reach them.</summary>
    [Fact]
    public void What_the_server_pushes_the_client_watches_for()
    {
        // Messages goes by method name alone and keeps calls with a single type argument, if that
        // is a known type from the records' assembly. A record without a mark contributes the text
        // "... isn't marked" in place of an op.
        string[] pushed = Messages(typeof(Server.Account).Assembly, "Push", "Show"),
            watched = Messages(typeof(ZOZire).Assembly, "Watch", "WatchState");
        // Guards against a scan that finds nothing, for example after Push was renamed; the
        // comparison below would then pass without looking at anything. It works in one direction:
        // a message that is watched but not pushed is no failure.
        Assert.InRange(pushed.Length, 100, 300);
        Assert.Empty(pushed.Except(watched));
    }

    /// <summary>The messages of all records with which a program calls these methods.</summary>
    static string[] Messages(Assembly program, params string[] methods) =>
        [.. from call in GenericCalls(program.ManifestModule)
            where methods.Contains(call.Name) && call.GetGenericArguments() is [{ IsGenericParameter: false }]
            let record = call.GetGenericArguments()[0]
            where record.Assembly == Data
            from mark in record.GetCustomAttributes<PushedAttribute>().DefaultIfEmpty(new($"{record} isn't marked"))
            select mark.Op];

    /// <summary>
    /// Walks the module's MethodSpec table, which has a row for each generic method with the type
    /// arguments it is used with. The code is never run, so calls that no test reaches are found
    /// too.
    /// </summary>
    static IEnumerable<MethodBase> GenericCalls(Module program)
    {
        // Rows count from 1 and the loop has no upper bound: the first row behind the table makes
        // ResolveMethod throw ArgumentOutOfRangeException, which ends it. That catch must stand
        // before the one for ArgumentException, its base class.
        for (int row = 1; ; row++)
        {
            MethodBase? call = null;
            try { call = program.ResolveMethod(MetadataTokens.GetToken(MetadataTokens.Handle(TableIndex.MethodSpec, row))); }
            catch (ArgumentOutOfRangeException) { yield break; }
            catch (ArgumentException) { } // in a method that is generic itself
            // Stands behind the try because C# allows no yield return inside a try block that has
            // a catch.
            if (call is not null) yield return call;
        }
    }

    // What a request without faults looks like, and one for each mistake.
    sealed record ReqPat(string mapId, int times, string[]? gifts) : Request<RespGetCommonReward> { public const int MOST = 3; }
    sealed record PatGently : Request;
    sealed record ReqPatWithField(string mapId) : Request { public int times; }

    static class PatRequests
    {
        /// <summary>
        /// Fits ReqPat although it takes the account as well and reads times, an int in the record,
        /// as a string. The methods below each break one rule. The constant MOST in ReqPat is no
        /// part of the message and isn't missed.
        /// </summary>
        public static RespGetCommonReward Pat(Server.Account account, string mapId, string times, string[] gifts) => new();
        public static RespGetCommonReward Misspelt(string mapID) => new();
        public static RespGetCommonReward OfAnotherType(int mapId) => new();
        public static void WithoutReply(string mapId) { }
        public static void Nothing() { }
    }

    [Theory]
    [InlineData(typeof(ReqPat), "Pat", "")]
    [InlineData(typeof(ReqPat), "Misspelt", "it has no \"mapID\"")]
    [InlineData(typeof(ReqPat), "OfAnotherType", "\"mapId\" is sent as String, but PatRequests.OfAnotherType reads Int32")]
    [InlineData(typeof(ReqPat), "WithoutReply", "returns Void, but RespGetCommonReward is promised")]
    [InlineData(typeof(ReqPat), "", "no static method of the server has [Request<ReqPat>]")]
    [InlineData(typeof(ReqPat), "Pat Misspelt", "only one of these methods can answer it: PatRequests.Pat, PatRequests.Misspelt")]
    [InlineData(typeof(PatGently), "Nothing", "must begin with \"Req\"")]
    [InlineData(typeof(ReqPatWithField), "Nothing", "times must be in the brackets behind the name")]
    public void The_server_says_which_request_does_not_fit_its_method(Type record, string methods, string fault)
    {
        // An empty string gives no methods at all, the case of a request that nobody answers. Two
        // names give two candidates for one request.
        var given = methods.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static name => typeof(PatRequests).GetMethod(name)!);
        string said = string.Join('\n', Server.RequestCheck.Compare(record, [.. given]));
        // Needs a branch of its own, since every text contains the empty one and Assert.Contains
        // would pass whatever was said.
        if (fault == "") Assert.Empty(said);
        else Assert.Contains(fault, said);
    }

    [Fact]
    public void Each_request_fits_the_method_that_answers_it() => Server.RequestCheck.Run();

    /// <summary>
    /// Looks for the hidden field that the compiler makes for an auto-property. Such a property
    /// stores a value beside the fields that travel, and the value would get lost; a computed
    /// property has no such field and is allowed. Records without public fields are passed over.
    /// </summary>
    [Fact]
    public void Records_with_fields_have_no_properties_that_would_not_be_sent() =>
        Assert.Empty(from type in Records
                     where type.GetFields() is not []
                     from property in type.GetProperties()
                     where type.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic) is not null
                     select $"{type.Name}.{property.Name}");

    [Fact]
    public void What_is_null_is_left_out_of_a_request_only_if_it_has_a_default()
    {
        // The third argument is null here and in the next line. This record has no default for it,
        // so null is sent; ReqUseItem has one and leaves "params" out. The op comes last and is
        // the record's name without "Req", with a small first letter.
        Assert.Equal("""{"mapId":"1","itemId":"2","costItemId":null,"op":"receiveChest"}""", Text(new ReqReceiveChest("1", "2", null)));
        Assert.Equal("""{"itemGid":"a","amount":1,"op":"useItem"}""", Text(new ReqUseItem("a", 1)));
        Assert.Equal("""{"itemGid":"a","amount":1,"params":"b","op":"useItem"}""", Text(new ReqUseItem("a", 1, "b")));

        static string Text(Request request) => Json.Request(request).ToString(Newtonsoft.Json.Formatting.None);
    }

    [Fact]
    public void What_the_server_leaves_out_is_empty_unless_it_may_be_missing()
    {
        // eventType isn't set here, yet it is written as an empty string, so the client finds a
        // value. In the second record the unset list becomes [], and the record inside is written
        // with its own empty map.
        var body = Server.Wire.Body(new RespProductUpdate { change = [] });
        Assert.Equal("""{"change":[],"eventType":""}""", body.ToString(Newtonsoft.Json.Formatting.None));
        Assert.Equal("""{"list":[],"buffs":{"buffs":{}}}""",
            Server.Wire.Body(new RespIndustry.RespGetIndustryList()).ToString(Newtonsoft.Json.Formatting.None));
    }

    /// <summary>
    /// What counts is the value in a new record, not zero: exp is 0 and is still sent, so a new
    /// record must hold something else there. Fields that weren't touched don't appear.
    /// </summary>
    [Fact]
    public void A_partial_push_leaves_out_what_is_as_in_a_new_record() =>
        Assert.Equal("""{"seasonId":"1","exp":0}""",
            Server.Wire.Changes(new RespSeasonPassUpdate { seasonId = "1", exp = 0 }).ToString(Newtonsoft.Json.Formatting.None));

    /// <summary>
    /// Kind 6 fills items, 7 finances, 8 stamina and 9 exp. The second case shows that a single
    /// kind may come without the list around it. In the third, the unknown kind 3 is skipped, and
    /// the later kind 6 replaces the earlier one, so 2x2 is left and 1x1 is gone.
    /// </summary>
    [Theory]
    [InlineData("[{type:6,data:[{itemId:'1001',count:3}]},{type:7,data:[{type:'money',amount:50}]},{type:8,data:5}]", "1001x3 money50 s5 e0")]
    [InlineData("{type:9,data:20}", " s0 e20")]
    [InlineData("[{type:6,data:[{itemId:'1',count:1}]},{type:3,data:'?'},{type:6,data:[{itemId:'2',count:2}]}]", "2x2 s0 e0")]
    public void Rewards_travel_as_a_list_of_kinds(string json, string expected)
    {
        var rewards = Json.Read<RespCommon.RewardsInfo>(json)!;
        string text = string.Join(' ', (rewards.items ?? []).Select(static row => $"{row.itemId}x{row.count}")
            .Concat((rewards.finances ?? []).Select(static row => $"{row.type}{row.amount}")));
        Assert.Equal(expected, $"{text} s{rewards.stamina} e{rewards.exp}");
    }

    [Fact]
    public void Rewards_add_up_by_kind_and_id()
    {
        var rewards = new RespCommon.RewardsInfo();
        rewards.AddReward("money", QMConfig.MAPITEM_TYPE_FINANCE, 10);
        rewards.AddReward("money", QMConfig.MAPITEM_TYPE_FINANCE, 10);
        rewards.AddReward("4", QMConfig.MAPITEM_TYPE_EXP, 10);
        Assert.Equal(("money", 20), (Assert.Single(rewards.finances!).type, rewards.finances![0].amount));
        // A reward of kind MAPITEM_TYPE_EXP doesn't go into the field exp, while the two sums of
        // money became one row of 20.
        Assert.Equal(0, rewards.exp);
    }

    [Fact]
    public void Chat_items_know_their_kind()
    {
        var item = Json.Read<RespCommon.GuildChatItem>("{time:9,type:0,params:{playerId:'P',content:'hi'}}")!;
        // The hash joins time, type and playerId: 9, 0 and P.
        Assert.Equal(("9_0_P", "hi"), (item.GetItemHash(), item.text!.content));
        // The item holds text, so asking for it as another kind fails in the cast. An unknown type
        // such as 25 has no data at all, and a cast of null is null, so the same property gives
        // null there instead of throwing.
        Assert.Throws<InvalidCastException>(() => item.join);
        var unknown = Json.Read<RespCommon.GuildChatItem>("{time:9,type:25}")!;
        Assert.True(unknown is { data: null, join: null, IsText: false });
        Assert.ThrowsAny<Newtonsoft.Json.JsonException>(() => Json.Read<RespCommon.GuildChatItem>("{time:9,type:0}"));
    }

    [Fact]
    public void Numbers_of_parts_are_folded_into_the_item()
    {
        Assert.Equal("-302", Json.Read<RespCommon.ProductInfo>("{itemId:'15',partitionId:'2'}")!.itemId);
        // The id is already folded, and a partitionId beside it doesn't fold it a second time.
        Assert.Equal("-302", Json.Read<RespCommon.MeltItemData>("{itemId:'-302',partitionId:'2'}")!.itemId);
    }

    [Fact]
    public void Small_sums()
    {
        // Bits are read from the lowest up: 5 is 101 in binary, which gives 1, 0, 1 and a 0 to
        // fill four places. The next line asks for 33 places, one more than an int has bits.
        Assert.Equal([1, 0, 1, 0], Claims.Decode(5, 4));
        Assert.Equal(33, Claims.Decode(-1, 33).Length);
        // Bits 0 to 2 are set for the three goods. Index 7 lies behind them and gives 0 rather
        // than an exception.
        Assert.Equal(0, new RespGuildMineShopData { goodsList = ["a", "b", "c"], buyIdxs = 7 }.GetStatusByIdx(7));
        // Days are rounded up: exactly one DAY away is 1, and one second more is already 2.
        Assert.Equal([0, 1, 2],
            new[] { 0, DAY, DAY + 1 }.Select(static away => new RespComeBackData { startTime = away, lastLogoutTime = 0 }.GetDays()));

        var money = new RespSlot.Base { bigMoney = 1, money = 5 };
        // bigMoney counts in steps of 2000000000, so 1 and 5 make 2000000005. Setting a small sum
        // puts bigMoney back to 0 and keeps the sign in money.
        Assert.Equal(2000000005, money.actualMoney);
        money.actualMoney = -3;
        Assert.Equal((0, -3), (money.bigMoney, money.money));

        // Running ones stand before waiting ones, although both sums wrap around.
        var running = new RespCommon.OperationScheduleData { status = 2, endTime = 1800000000 };
        var waiting = new RespCommon.OperationScheduleData { status = 1, startTime = 1700000000 };
        Assert.True(running.ShowOrder < waiting.ShowOrder);

        Assert.Equal([7001, 7002], new RespAuth { port = "7001|7002" }.ports!);
        // Without a port, ports is null and randport gives 0 instead of failing on the missing
        // list.
        Assert.Equal((null, 0), (new RespAuth().ports, new RespAuth().randport));

        int[] order = [.. from activity in (bool[])[true, false] from reward in (bool[])[true, false] from status in (int[])[0, 1, 2]
                          select new RespMail.Summary { isActivity = activity, isReward = reward, status = status }.sortStatus];
        // In groups of three for status 0, 1, 2. Status 0 comes first, with 0 to 3: activity with
        // reward, activity, reward, neither. Next is status 1 with a reward, 4 for an activity and
        // 5 for others. All the rest is 6 for activities and 7 for others.
        Assert.Equal([0, 4, 6, 1, 6, 6, 2, 5, 7, 3, 7, 7], order);
    }

    /// <summary>Makes a record with a value in every field, different ones where the type allows it.</summary>
    static object Fill(Type type, int depth)
    {
        // Looks through int? and the like, so that optional fields get a value too and are tested
        // on their way.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // The field's type doesn't say which kind of chat data it holds, so a text is put in. The
        // item's type is set to match further down.
        if (type == typeof(RespCommon.GuildChatData)) return new RespCommon.GuildChatDataText { playerId = "5" };
        if (type == typeof(string)) return (++_value).ToString();
        if (type == typeof(bool)) return true;
        // The remainder keeps the number between 0 and 99, which fits even the smallest number
        // types.
        if (type.IsPrimitive) return Convert.ChangeType(++_value % 100, type);
        if (type.IsArray)
        {
            // Arrays get two elements, but none from depth 4 on, which ends the recursion for
            // records that hold arrays of their own type. A top record has depth 1, its array
            // field 2 and the elements 3, so an array field inside such an element has depth 4 and
            // stays empty.
            var array = Array.CreateInstance(type.GetElementType()!, depth > 3 ? 0 : 2);
            for (int i = 0; i < array.Length; i++) array.SetValue(Fill(type.GetElementType()!, depth + 1), i);
            return array;
        }
        object record = Activator.CreateInstance(type)!;
        // Takes the value type from the type's own arguments, so this needs a plain generic map
        // with text keys. Lists in the next branch likewise need their element type there.
        if (record is IDictionary map) map["7"] = Fill(type.GetGenericArguments()[1], depth + 1);
        else if (record is IList list) list.Add(Fill(type.GetGenericArguments()[0], depth + 1));
        else
            foreach (var field in Fields(type)) field.SetValue(record, Fill(field.FieldType, depth + 1));
        // Must come after the loop over the fields, which has put a running number into type; the
        // reader would pick the wrong class for the data. PreProcess follows when all fields have
        // their values.
        if (record is RespCommon.GuildChatItem item) item.type = QMConfig.GUILD_CHAT_TYPE_TEXT;
        (record as IPreProcess)?.PreProcess();
        return record;
    }

    /// <summary>
    /// Counts on through all samples and is never set back. That does no harm, because a sample is
    /// compared only with its own copy.
    /// </summary>
    static int _value;

    /// <summary>
    /// Leaves out static fields, those that RespBase declares and those marked as not serialized,
    /// which JSON wouldn't bring back.
    /// </summary>
    static IEnumerable<FieldInfo> Fields(Type type) =>
        type.GetFields().Where(static field => !field.IsStatic && field.DeclaringType != typeof(RespBase)
            && !field.IsDefined(typeof(NonSerializedAttribute)));
}
