using System.Collections;
using System.IO.Compression;
using Town.Pack;
using Town.Server;

namespace Town.Tests;

/// <summary>Updates of the content arrive whatever the connection and the disk do to them.</summary>
public sealed class UpdateTests : GameTest
{
    const int FILES = 12;
    const string MAP = "scene_map_9";

    readonly string _packed = Directory.CreateTempSubdirectory("packed").FullName, _releases;
    /// <summary>
    /// The names of the files whose download was begun, in order and with repeats, as Listen reads
    /// them from the log.
    /// </summary>
    readonly List<string> _downloads = [];

    public UpdateTests()
    {
        _releases = Server.World.Releases;
        for (int i = 0; i < FILES; i++) Content.File($"Template/Table{i}.json", "{}");
        Content.Texts("ui.download.prompt.update = Download {0}?").File($"SavedMap/{MAP}", "far away");
        // The first window needs these bundles, so they are taken from the real packed content.
        foreach (string bundle in new[] { "startup", "skin", "logo" })
            Content.File(Job.Bundles + bundle, File.ReadAllBytes(Path.Combine(TestContent.Packed, Job.Bundles + bundle)));
        // The copy comes after all files are written, so that both folders start out the same.
        foreach (string file in Directory.GetFiles(Folders.Content, "*", SearchOption.AllDirectories))
            Copy(file, Path.Combine(_packed, Path.GetRelativePath(Folders.Content, file)));
        Log.Written += Listen;
    }

    public override void Dispose()
    {
        // The log is static and would go on calling this test after its end.
        Log.Written -= Listen;
        base.Dispose();
        Directory.Delete(_packed, recursive: true);
    }

    /// <summary>
    /// Takes the name after the last slash from each line that reports the start of a download. The
    /// tests depend on that wording: if it changed, no download would be counted.
    /// </summary>
    void Listen(string text, string stack, LogKind kind)
    {
        if (text.StartsWith("开始下载文件", StringComparison.Ordinal)) _downloads.Add(text.Split('/')[^1]);
    }

    static void Copy(string file, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Copy(file, target, overwrite: true);
    }

    /// <summary>
    /// A slim package names the map as a file to be fetched on demand; otherwise nothing is left
    /// out.
    /// </summary>
    Publisher Publisher(bool slim) => new(_packed, _releases, slim ? [MAP] : []);

    /// <summary>Gives the client version 1.0.0.0, and the server a newer one with other tables.</summary>
    void Publish(bool slim = false, string version = "1.0.0.1")
    {
        if (slim) Content.Remove($"SavedMap/{MAP}");
        // The client's package is made before the tables change, so that it describes the old
        // ones.
        Publisher(slim).Package(Folders.Content, "1.0.0.0");
        for (int i = 0; i < FILES; i++) File.WriteAllText(Path.Combine(_packed, $"Template/Table{i}.json"), $"{{ 'new': {i} }}");
        // The script changes what a function returns, so a test can see whether downloaded code is
        // running.
        File.WriteAllText(Path.Combine(_packed, "Lua/main.lua"),
            "patch('Town.UtilsFunc', 'GetNumText', function(count) return 'updated' end)");
        Publisher(slim).Publish(version);
    }

    static bool IsPlaying => CoroutineManager.instance.Exists();

    static void Begin() => Scene.Load(FirstScene.Build);

    /// <summary>
    /// Gives the file that the client would read: the downloaded one if it exists, otherwise the
    /// package's.
    /// </summary>
    static string InEffect(FileItem item) =>
        Path.Combine(Folders.Home, "Update", item.path) is var updated && File.Exists(updated)
            ? updated
            : Path.Combine(Folders.Content, item.path);

    void AssertUpdated()
    {
        Until(() => IsPlaying);
        Assert.Equal("1.0.0.1", moduleUpdate.version);
        var list = FileItem.ReadList(moduleUpdate.ReadAllText(FileItem.LIST_FILE));
        // The check of every row below would also pass on an empty list, so the length is checked
        // first.
        Assert.True(list.Count > FILES);
        Assert.All(list.Values, static item => Assert.Equal(item.md5, FileItem.Digest(File.ReadAllBytes(InEffect(item)))));
        Assert.Equal("{ 'new': 3 }", moduleUpdate.ReadAllText("Template/Table3.json"));
        Assert.Equal("updated", UtilsFunc.GetNumText(1)); // the script is signed by its publisher
    }

    [Fact]
    public void An_update_that_was_cut_off_goes_on_where_it_was()
    {
        Publish();
        Begin();
        AnswerStart(ok: true);
        // Stops when the sixth of twelve tables has begun, in the middle of the update.
        Until(() => _downloads.Count(static name => name.StartsWith("Table", StringComparison.Ordinal)) == FILES / 2);
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        Step(2);
        AnswerStart(ok: true);
        AssertUpdated();
        // All twelve tables are needed, and the one that was cut off may begin a second time, so
        // 12 or 13 starts are right. Beginning anew would give about 18.
        Assert.InRange(_downloads.Count(static name => name.StartsWith("Table", StringComparison.Ordinal)), FILES, FILES + 1);
    }

    /// <summary>
    /// Pairs each fault with a whole and a slim package. The faults are read from the enum, so a
    /// new one is tested without a change here.
    /// </summary>
    public static TheoryData<ContentFault, bool> Faults
    {
        get
        {
            var all = new TheoryData<ContentFault, bool>();
            foreach (var fault in Enum.GetValues<ContentFault>().Except([ContentFault.None]))
                foreach (bool slim in new[] { false, true }) all.Add(fault, slim);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_bad_server_ends_in_a_question_or_in_play_and_spoils_nothing(ContentFault fault, bool slim)
    {
        Publish(slim);
        var package = FileItem.ReadList(File.ReadAllText(Path.Combine(Folders.Content, FileItem.LIST_FILE)));
        Server.Faults.Content = fault;
        Begin();
        // Either outcome is fine, but one has to come. A question is answered once with yes, which
        // may lead to a second question or into the game.
        Until(() => StartQuestion is not null || IsPlaying);
        if (StartQuestion is not null)
        {
            AnswerStart(ok: true);
            Until(() => StartQuestion is not null || IsPlaying);
        }
        int tries = slim ? 2 : 1; // a whole package can be played without the list of new files
        // With a wrong byte or a slow answer, the request for the list itself reports no error.
        if (fault is not (ContentFault.WrongByte or ContentFault.Slow)) ExpectError("_file_list", tries);
        // Whatever the server sent, the files of the package still have the digests they began
        // with.
        Assert.All(package.Values,
            static item => Assert.Equal(item.md5, FileItem.Digest(File.ReadAllBytes(Path.Combine(Folders.Content, item.path)))));

        Server.Faults.Content = ContentFault.None;
        UpdateAfterRestart();
    }

    void UpdateAfterRestart()
    {
        // Restarts with a server that works again. The question may be absent, so it is answered
        // only if it is there.
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        Step(2);
        Until(() => StartQuestion is not null || IsPlaying);
        if (StartQuestion is not null) AnswerStart(ok: true);
        AssertUpdated();
    }

    [Fact]
    public void Prices_that_change_while_the_game_is_open_hold_after_the_update()
    {
        string items = Path.Combine(_packed, "Template/ItemTemplate.json");
        File.WriteAllText(items, "{ 7: { id: '7', sellingPrice: 1 } }");
        Publisher(slim: false).Package(Folders.Content, "1.0.0.0");
        Begin();
        Until(() => IsPlaying);
        Assert.Equal(1, ItemConfig.GetRow(7)!.sell_price);

        File.WriteAllText(items, "{ 7: { id: '7', sellingPrice: 2 } }");
        Publisher(slim: false).Publish("1.0.0.1");
        // The game stays in the same process, so a table kept in memory would still say 1 after
        // the update.
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        AnswerStart(ok: true);
        Until(() => IsPlaying);
        Assert.Equal(2, ItemConfig.GetRow(7)!.sell_price);
    }

    [Theory]
    [InlineData("download/Table3.json", "Table3.json cannot be written")] // where it is downloaded to
    [InlineData("Template/Table3.json", "the update can't be saved", "Lua/main.lua isn't in a signed list")] // where it belongs
    [InlineData("update_file_list", "the update can't be saved", "Lua/main.lua isn't in a signed list")]
    public void A_folder_in_the_way_of_an_update_does_not_hold_the_game(string place, params string[] errors)
    {
        Publish();
        string obstacle = Path.Combine(Folders.Home, "Update", place);
        // The folder has another one inside, so it can neither be written as a file nor be deleted
        // as an empty folder.
        Directory.CreateDirectory(Path.Combine(obstacle, "somebody's"));
        Begin();
        AnswerStart(ok: true);
        Until(() => StartQuestion is not null || IsPlaying);
        // Once the obstacle is gone, the next start has to bring the whole update, with nothing
        // kept from the failed try.
        Directory.Delete(obstacle, recursive: true);
        UpdateAfterRestart();
        foreach (string error in errors) ExpectError(error);
    }

    /// <summary>
    /// The client has 1.0.0.0. The same version and a lower one are not offered, and a rise in any
    /// of the first three numbers is.
    /// </summary>
    [Theory]
    [InlineData("1.0.0.0", false)]
    [InlineData("0.9.9.9", false)]
    [InlineData("1.0.1.0", true)]
    [InlineData("1.1.0.0", true)]
    [InlineData("2.0.0.0", true)]
    public void Only_what_is_newer_is_offered(string version, bool isOffered)
    {
        Publish(version: version);
        Begin();
        Until(() => StartQuestion is not null || IsPlaying);
        Assert.Equal(isOffered, StartQuestion is not null);
    }

    /// <summary>
    /// The first list has the name a twice, and the second has a size that is no number.
    /// </summary>
    [Theory]
    [InlineData("a a 0 1\na b 0 1")]
    [InlineData("a a 0 many")]
    public void A_damaged_list_on_the_disk_is_replaced_by_the_packages(string list)
    {
        Publish(version: "1.0.0.0");
        // The list lies among the downloads, where it would go before the package's if it could be
        // read.
        FileManager.Instance.WriteAllBytes(Path.Combine(Folders.Home, "Update", FileItem.LIST_FILE),
            System.Text.Encoding.UTF8.GetBytes(list));
        Begin();
        Until(() => IsPlaying);
        Assert.True(moduleUpdate.TemplateExist("Template/Table1.json"));
    }

    [Fact]
    public void A_newer_package_wins_over_old_downloads()
    {
        Publish();
        Begin();
        AnswerStart(ok: true);
        AssertUpdated();
        Content.File("version.txt", "1.0.0.2").File("Template/Table3.json", "newest");
        EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
        Step(2);
        Until(() => IsPlaying);
        Assert.Equal(("1.0.0.2", "newest"), (moduleUpdate.version, moduleUpdate.ReadAllText("Template/Table3.json")));
        Assert.Equal("1", UtilsFunc.GetNumText(1)); // the old script is gone, too
    }

    [Fact]
    public void What_the_package_left_out_comes_when_it_is_needed()
    {
        Publish(slim: true, version: "1.0.0.0");
        Begin();
        Until(() => IsPlaying);
        var update = moduleUpdate;
        // The versions are equal, so no update runs, and the map is known to the client but
        // absent.
        Assert.Equal((false, false), (update.isFullPackage, update.AssetExist(MAP)));
        Assert.True(Wait(update.DownloadAsset(MAP)));
        Assert.Equal((true, "far away"), (update.AssetExist(MAP), update.ReadAllText($"SavedMap/{MAP}")));

        // Deleting the download makes the map absent again, so that the second way of fetching it
        // has work to do.
        File.Delete(Path.Combine(Folders.Home, "Update", "SavedMap", MAP));
        Assert.Equal(true, Last(update.DownloadAssetCo(MAP)));
        Assert.True(update.AssetExist(MAP));
        // A name that is in no list ends the steps without a result.
        Assert.Null(Last(update.DownloadAssetCo("nobody-knows-it")));

        // Runs the steps by hand with a frame after each one, and returns the last value they
        // gave, which is how they report their result.
        object? Last(IEnumerator steps)
        {
            object? last = null;
            for (; steps.MoveNext(); Step()) last = steps.Current;
            return last;
        }
    }

    [Fact]
    public void Files_may_lie_in_an_archive_until_an_update_brings_them()
    {
        using var archive = new MemoryStream();
        // The archive has to be closed before its bytes are taken, since its directory is written
        // only then.
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = new StreamWriter(zip.CreateEntry("note.txt").Open())) entry.Write("packed");
        Content.File("notes.zip", archive.ToArray()).File("note.txt", "plain");
        // Without the archive, the plain file of the same name is read.
        Assert.Equal(("packed", "plain"), (Read("note.txt", "notes.zip"), Read("note.txt", "nothing.zip")));
        FileManager.Instance.WriteAllBytes(Path.Combine(Folders.Home, "Update", "note.txt"), "updated"u8.ToArray());
        // A downloaded file goes before the entry in the archive.
        Assert.Equal("updated", Read("note.txt", "notes.zip"));

        static string Read(string entry, string archive) => new StreamReader(moduleUpdate.ReadZipFile(entry, archive)).ReadToEnd();
    }

    /// <summary>
    /// A row holds name, path, digest and size. Both name and path are refused if they climb out of
    /// the folder or start at a root, while two dots within a name are harmless.
    /// </summary>
    [Theory]
    [InlineData("../x a 0 1", false)]
    [InlineData("x ../../a 0 1", false)]
    [InlineData("x /etc/a 0 1", false)]
    [InlineData("x c:\\a 0 1", false)]
    [InlineData("x Template/a..b 0 1", true)]
    public void Rows_never_lead_out_of_the_update_folder(string row, bool isSafe) =>
        Assert.Equal(isSafe, FileItem.ReadList(row).Values.Single().IsSafe);

    [Fact]
    public void Lists_may_have_any_line_ends_and_short_rows_say_nothing()
    {
        var complaints = new List<string>();
        // The row of b has three columns where four are needed, so it is left out with one
        // complaint. The fifth column of c is ignored, and the empty end of the text counts as no
        // row.
        var items = FileItem.ReadList("a a 0 1\r\nb b 0\r\nc c 0 3 x\r\n", complaints.Add);
        Assert.Equal([("a", 1), ("c", 3)], items.Values.Select(static item => (item.name, item.size)));
        Assert.Single(complaints);
    }

    /// <summary>
    /// A blank divides the columns of a list, so a name cannot contain one. The second file shares
    /// its name with a table in another folder, and a name may stand in a list only once.
    /// </summary>
    [Theory]
    [InlineData("Template/two words.json")]
    [InlineData("SavedMap/Table1.json")]
    public void Names_that_a_list_cannot_hold_are_not_published(string file)
    {
        Directory.CreateDirectory(Path.Combine(_packed, "SavedMap"));
        File.WriteAllText(Path.Combine(_packed, file), "");
        Assert.Throws<FormatException>(() => Publisher(slim: false).Publish("1.0.0.1"));
    }

    [Fact]
    public void Steps_are_reported_where_the_server_wants_to_know_them()
    {
        Publish(version: "1.0.0.0");
        ModuleUpdate.ReportStartupInfo("nobody asks yet");
        // Reports are sent only when this is set, so it has to come before the start.
        Preferences.Set("clientdebug", 1);
        Begin();
        Until(() => IsPlaying);
        Step(60);
        // The reports are sorted by the number at their front, so the order in which they arrive
        // does not matter.
        Assert.Equal(["00_游戏启动", "01_游戏启动(取得版本号)", "02_加载语言包"], Server.Reports.Order(StringComparer.Ordinal).Take(3));
    }
}
