/*
 * Plays a client that has connected but not signed in, and a sender of odd HTTP requests, against
 * a server with the sample world. Over the game connection it tries the known requests before any
 * login. Over HTTP it posts rubbish to the addresses found by reflection, tries the longest ticket
 * and asks for paths outside the published folders. The HTTP tests go through Ask, which sends the
 * path unchanged and waits for the reply.
 */
using System.Net;
using System.Reflection;
using Town.Server;

namespace Town.Tests;

/// <summary>A client without an account is told nothing, and can't break anything.</summary>
public sealed class StrangerTests : GameTest
{
    public StrangerTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Before_the_login_nothing_is_answered_but_how_long_an_answer_takes()
    {
        Assert.True(Wait(moduleNet.Connect("127.0.0.1", Server.Port)));
        // Collects the requests that get anything but NOT_LOGGED_IN. The made-up name is among
        // them, so a stranger can't even learn which requests exist.
        string[] answered =
        [
            .. from op in Liar.Requests.Select(static request => request.Op).Append("gameInit").Append("noSuchRequest")
               let reply = Wait(moduleNet.SendAsync(new JObject { ["op"] = op, ["tick"] = 1 }, skipErr: false))!
               where (int)reply["err"]! != ErrorCodes.NOT_LOGGED_IN
               select op
        ];
        Assert.Equal(["pingTest"], answered);
        Assert.Null(Server.Connections[^1].Account);
    }

    /// <summary>
    /// Read from the attributes, so a new handler is tested without being listed here; a method
    /// with several PostAttributes gives a case for each.
    /// </summary>
    public static TheoryData<string> Addresses =>
    [
        .. from type in typeof(PostAttribute).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
           from post in method.GetCustomAttributes<PostAttribute>()
           where !post.Path.StartsWith("/debug/", StringComparison.Ordinal) // these are for testers
           orderby post.Path
           select post.Path
    ];

    [Theory]
    [MemberData(nameof(Addresses))]
    public void Whatever_is_posted_gets_a_reply(string path)
    {
        string[] fields = ["ticket", "order", "product", "purchase", "os", "major", "opt"],
            words = ["", "-1", "'; -- ../..\0", "townsperson#1", new('x', 100_000)];
        // Seven bodies: none, broken JSON, and a form for each of the five words, in which that
        // word fills all the fields at once.
        HttpContent?[] all = [null, new StringContent("[{"),
            .. words.Select(word => new FormUrlEncodedContent(fields.Select(field => KeyValuePair.Create(field, word))))];
        foreach (var content in all)
        {
            var (status, text) = Ask(HttpMethod.Post, path, content);
            // Even nonsense must get status OK; a refusal belongs in the reply's text, which has
            // to be JSON or Parse throws.
            Assert.True(status == HttpStatusCode.OK, $"{status} {text}");
            Json.Parse(text);
        }
        Assert.DoesNotContain(ServerLog, static line => line.Contains("Exception", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("/platform/auth.php")]
    [InlineData("/store/purse")]
    public void A_ticket_is_no_novel(string path)
    {
        // The limit is inclusive: 100 characters pass with err 0, and 101 are refused as a wrong
        // ticket.
        Assert.Equal([0, ErrorCodes.WRONG_TICKET], new[] { 100, 101 }.Select(length => (int)Json.Parse(Ask(HttpMethod.Post, path,
            new FormUrlEncodedContent([KeyValuePair.Create("ticket", new string('x', length))])).Text)["err"]!));
    }

    [Theory]
    [InlineData("/content/1/file.txt", true)]
    [InlineData("/content/../server.db", false)]
    [InlineData("/content/%2e%2e/server.db", false)]
    [InlineData("/content/..%2Fserver.db", false)]
    [InlineData("/content/1/../../server.db", false)]
    [InlineData("/content//etc/passwd", false)]
    [InlineData("/films/../Template/ItemTemplate.json", false)]
    [InlineData("/content/1", false)]
    public void Only_what_was_published_can_be_fetched(string path, bool isThere)
    {
        // Publishes one file as release 1, so the first path has something to find and the others
        // fail for their path alone. The bare folder "/content/1" must not be served either.
        Directory.CreateDirectory(Path.Combine(Server.World.Releases, "1"));
        File.WriteAllText(Path.Combine(Server.World.Releases, "1", "file.txt"), "new");
        Assert.Equal(isThere, Ask(HttpMethod.Get, path, null).Status == HttpStatusCode.OK);
    }

    /// <summary>Sends a request with its path as it stands, untidied.</summary>
    (HttpStatusCode Status, string Text) Ask(HttpMethod method, string path, HttpContent? content) => Task.Run(async () =>
    {
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        // Uri would normally resolve ".." before sending, and the server would never see the paths
        // under test.
        using var request = new HttpRequestMessage(method, new Uri($"http://127.0.0.1:{Server.HttpPort}{path}",
            new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true })) { Content = content };
        using var reply = await client.SendAsync(request);
        return (reply.StatusCode, await reply.Content.ReadAsStringAsync());
    }).GetAwaiter().GetResult();
}
