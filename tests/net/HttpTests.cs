/*
 * Checks the HTTP side of moduleNet against the test server: posts, their timeouts, file uploads,
 * downloads and what is logged of them. Server.Faults lines up answers for a path, and each one
 * serves a single request in the order given. Errors that a test provokes are named with
 * ExpectError. Note collects the log from the end of the constructor until Dispose, for the test
 * that searches it for secrets.
 */
using System.Text;

namespace Town.Tests;

/// <summary>Posts and downloads.</summary>
public sealed class HttpTests : GameTest
{
    const string PATH = "/platform/ad.php";

    readonly List<string> _log = [];

    public HttpTests()
    {
        Start();
        Log.Written += Note;
    }

    string Address(string path = PATH) => $"http://127.0.0.1:{Server.HttpPort}{path}";

    [Fact]
    public void The_second_address_is_tried_when_the_first_gives_no_answer_that_can_be_read()
    {
        Server.Faults.NextHttp(PATH, "<html>");
        Server.Faults.NextHttp(PATH, "{\"url\":\"second\"}");
        Assert.Equal("second", (string)Wait(moduleNet.PostsAsync(QMConfig.URLS_ADS, new { }))!["url"]!);
        ExpectError("Unexpected character");

        // A status of 500 counts as an answer: it comes back as err, and the second address is
        // left alone. Only a reply that can't be parsed, as above, leads on to the next address.
        Server.Faults.NextHttp(PATH, 500);
        Server.Faults.NextHttp(PATH, "{\"url\":\"never asked\"}");
        Assert.Equal("""{"err":500}""", Wait(moduleNet.PostsAsync(QMConfig.URLS_ADS, new { }))!.ToString(Newtonsoft.Json.Formatting.None));

        // Without any connection there is no reply to read, so the result is null rather than an
        // err.
        Assert.Null(Wait(moduleNet.PostAsync("http://127.0.0.1:1/", new { })));
        ExpectError("HTTP 500");
        ExpectError("http://127.0.0.1:1/");
    }

    /// <summary>
    /// A timeout of 0 stands for the default of fifteen seconds: an answer after 14 arrives, one
    /// after 16 gives null and an error. With 30 given, 29 is still in time.
    /// </summary>
    [Theory]
    [InlineData(0, 14, true)]
    [InlineData(0, 16, false)]
    [InlineData(30, 29, true)]
    public void A_post_waits_fifteen_seconds_unless_told_otherwise(int timeout, int answerAfter, bool inTime)
    {
        Server.Faults.NextHttpLate(PATH, answerAfter, Time);
        Assert.Equal(inTime, Wait(moduleNet.PostAsync(Address(), new { }, timeout)) is not null);
        if (!inTime) ExpectError(PATH);
    }

    [Fact]
    public void Files_travel_as_parts_and_secrets_stay_out_of_the_log()
    {
        string? got = null;
        // The byte array arrives as a file and the other members as form fields. The handler only
        // reads and returns false; the one for downloads writes the answer itself and returns
        // true.
        Server.Faults.NextHttp(PATH, async context =>
        {
            var form = await context.Request.ReadFormAsync();
            using var file = new StreamReader(form.Files["log"]!.OpenReadStream());
            got = $"{form["accountId"]} {form["password"]} {await file.ReadToEndAsync()}";
            return false;
        });
        Assert.NotNull(Wait(moduleNet.PostAsync(Address(),
            new { accountId = 5, password = "pass\"word", log = Encoding.UTF8.GetBytes("雾") })));
        Assert.Equal("5 pass\"word 雾", got);
        // The log empties the password and shows bytes only by their number: the character takes
        // three in UTF-8.
        Assert.Contains($"<color=green>post</color> {Address()}?accountId=5&password=&log=byte[3]\n", _log);

        Login();
        // The quote and the backslash inside the password matter: a mask that stopped at the first
        // quote would leave "secret" in the log. The ticket is a number, and must be emptied as
        // well.
        moduleNet.Send(new { op = "getItemData", password = "a \"quoted\\secret", ticket = 42, idnumber = "11010", other = "seen" });
        Step();
        Assert.Contains(_log, static line => line.Contains("""{\"password\":\"\",\"ticket\":\"\",\"idnumber\":\"\",\"other\":\"seen\"}"""));
        Assert.DoesNotContain(_log,
            static line => line.Contains("secret") || (line.Contains("\"key\":\"") && !line.Contains("\"key\":\"\"")));
    }

    [Fact]
    public void Downloads_report_their_progress()
    {
        byte[] content = [.. Enumerable.Range(0, 300_000).Select(static i => (byte)i)];
        // One answer is for GetAsync and one for GetCo, as each is used up by one request.
        for (int i = 0; i < 2; i++)
            Server.Faults.NextHttp("file", async context =>
            {
                await context.Response.Body.WriteAsync(content);
                return true;
            });
        Assert.Equal(content, Wait(moduleNet.GetAsync(Address("/file"))));

        var routine = moduleNet.GetCo(Address("/file"));
        object? last = null;
        // The coroutine's last value is the content itself. Step lets the game run on between two
        // values.
        while (routine.MoveNext())
        {
            last = routine.Current;
            Step();
        }
        Assert.Equal(content, last);

        Assert.Null(Wait(moduleNet.GetAsync(Address("/nothing"))));
        ExpectError("/nothing");
        Assert.False(moduleNet.Exist(Address("/nothing")));
    }

    public override void Dispose()
    {
        // Otherwise the event would go on calling Note for a test that is over.
        Log.Written -= Note;
        base.Dispose();
    }

    void Note(string text, string stack, LogKind kind)
    {
        lock (_log) _log.Add(text);
    }
}
