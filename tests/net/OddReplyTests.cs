/*
 * Spoils the server's replies on their way out and checks how the client copes. Handlers
 * registered on moduleNet change the body of one op before the client reads it. Replies named in
 * Needed must stop GameInit with an exception; the others at login may be unreadable and only
 * leave errors in the log. For requests that change something, err decides whether they count,
 * even when the rewards beside it are unreadable.
 */
using Newtonsoft.Json.Linq;

namespace Town.Tests;

/// <summary>Replies that don't fit their records.</summary>
public sealed class OddReplyTests : GameTest
{
    /// <summary>Maps, money, faces, goods and told stories. Whoever had to play without them would think that they are lost.</summary>
    static readonly string[] Needed =
    [
        "getFinanceData", "getCommunicateSign", "getIconList", "getBadgeList", "getItemData", "getMapInfoList", "getHomeBaseData",
        "getAllMapBuildingBaseData", "getMapExclusiveItemData", "getMapSpecialBuildingList", "getEternalSpringData", "getNoviceGuideData"
    ];

    public OddReplyTests() : base(sampleWorld: true) => Start();

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // only one record of each list
    public void The_game_begins_without_what_cannot_be_read(bool isOne)
    {
        Login("rich");
        // Registered after Login, so the sign-in itself runs on sound replies. What is spoilt is
        // the list of requests at login without the needed ones.
        foreach (string op in File.ReadLines("net/requests-at-login.txt").Except(Needed))
            moduleNet.RegistHandler(op, body => Spoil(body, isOne));
        Assert.True(Wait(ZOZire.GameInit(null)));
        LoadMap(1);
        Assert.Null(Wait(moduleNet.SendAsync(new ReqGetFreighterData())));
        Assert.Contains(Errors, static error => error.Contains("\"getFreighterData\" is no RespFreighterData", StringComparison.Ordinal));
        // Errors of another kind would mean that some code stumbled over the missing data later
        // on.
        Assert.DoesNotContain(Errors, static error => !error.Contains("\" is no ", StringComparison.Ordinal));
        Errors.Clear();
    }

    [Fact]
    public void Nobody_is_let_in_without_what_is_needed()
    {
        Login("rich");
        foreach (string op in Needed)
        {
            moduleNet.RegistHandler(op, Spoil);
            Assert.Throws<InvalidDataException>(() => Wait(ZOZire.GameInit(null)));
            // Sound again before the next round, so each exception comes from a single op. This
            // needs the named Spoil below: two lambdas with the same text would be different
            // delegates, and nothing would be removed.
            moduleNet.RemoveHandler(op, Spoil);
            ExpectError($"\"{op}\" is no ");
        }

        static void Spoil(JObject? body) => OddReplyTests.Spoil(body, isOne: false);
    }

    [Fact]
    public void What_the_server_has_done_counts_even_if_its_reply_cannot_be_read()
    {
        Login();
        LoadMap(1);
        (string Op, Func<Task<bool>> Ask)[] cases =
        [
            ("getGiftOnline", static () => moduleUser.GetGiftOnline("1", 0)),
            ("getTaskMapSubReward", static () => moduleTask.GetTaskMapSubReward(1, 1)),
            ("getTaskScoreReward", static () => moduleTask.GetScoreTaskReward(1, 0, null)),
            ("openMapRiftByKey", static () => moduleRift.OpenMapByKey(0)),
            ("upgrade", static () => moduleMap.BuildUpgrade(1, 300102, 1, new(), null, null)),
            ("upgradePartition", static () => moduleMap.BuildUpgrade(-302, 300102, 1, new(), null, null))
        ];
        // The cases hold delegates, so a request goes out only after its handler stands. The two
        // upgrades differ in the item: 1 is sent as "upgrade", while -302, which is part 2 of item
        // 15, is sent as "upgradePartition".
        foreach (var (op, ask) in cases)
        {
            moduleNet.RegistHandler(op, Accept);
            Assert.True(Wait(ask()), op);
            moduleNet.RemoveHandler(op, Accept);
        }
        Assert.True(moduleUser.IsOnlineTimeRewardClaimed(1));
        Errors.Clear();

        // None of this is due yet, but the client is told that it has been done.
        static void Accept(JObject? body)
        {
            body!["err"] = 0;
            body["rewards"] = body["itemDrop"] = "odd";
            body["mapId"] = new JArray();
        }
    }

    [Fact]
    public void What_was_claimed_counts_even_if_its_rewards_cannot_be_read()
    {
        Enter("days");
        var list = moduleDailyTask;
        // Keeps the object out of the module's own list, so the check for OVER below sees whether
        // the claim changed that very task.
        var done = list.GetDailyTasks()!.Find(static task => task.status == TaskState.DONE)!;
        moduleNet.RegistHandler("getDailyTaskReward", static body => body!["rewards"] = "odd");
        Assert.True(Wait(list.GetDailyTaskReward(done.taskSubId, 0)));
        Assert.Equal(TaskState.OVER, done.status);
        ExpectError("\"getDailyTaskReward\" is no ");
    }

    internal static void Spoil(JObject? body, bool isOne)
    {
        // Keeps op, err and sysTime, so the reply still finds its request and counts as a success.
        // Each other value gets a type that doesn't fit: {name:'a',n:3,list:[1]} becomes
        // {name:{},n:'odd',list:'odd'}. With isOne the list keeps its records and gains one,
        // [1,'odd'], while name and n are spoilt as before.
        foreach (var part in body!.Properties().Where(static part => part.Name is not ("op" or "err" or "sysTime")))
            if (isOne && part.Value is JArray list) list.Add("odd");
            else part.Value = part.Value.Type == JTokenType.String ? new JObject() : "odd";
    }
}
