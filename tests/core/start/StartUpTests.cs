/*
 * Drives the start-up from FirstScene.Build through update checks, downloads, failures and
 * questions. Lua patches replace methods of the game to bring about each case, and an existing
 * CoroutineManager is the sign that the start has got through. The log and the opened pages are
 * collected through static hooks, which the constructor sets and Dispose puts back.
 */
namespace Town.Tests;

/// <summary>The start-up, from the first frame until the platform takes over, with everything that can come between.</summary>
public sealed class StartUpTests : ClientTest
{
    readonly LuaEnv _checks = new(static _ => []);
    readonly List<string> _steps = [];
    readonly List<Uri> _pages = [];
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still holds the opener from
    /// before the test.
    /// </summary>
    readonly Action<Uri> _opener = Browser.Opener;

    public StartUpTests() : base(sampleWorld: true)
    {
        Log.Written += Note;
        Browser.Opener = _pages.Add;
    }

    public override void Dispose()
    {
        // Log and Browser outlive the test. A hook left behind would go on collecting what later
        // tests do.
        Log.Written -= Note;
        Browser.Opener = _opener;
        _checks.Dispose();
        base.Dispose();
    }

    void Note(string text, string stack, LogKind kind) => _steps.Add(text);

    /// <summary>Sets what the next checks for updates find, one after the other. Later ones find nothing.</summary>
    void Checks(params ModuleUpdate.Result[] found) => _checks.DoString($$"""
        local found, i = { {{string.Join(", ", found.Select(static result => (int)result))}} }, 0
        patch('Town.ModuleUpdate', 'CheckUpdate', function() i = i + 1 return found[i] or 0 end)
        """);

    [Fact]
    public void Steps_follow_each_other()
    {
        Start();
        string[] all = ["加载语言包", "检查更新", "初始化AssetBundle", "初始化ShaderManager", "初始化MaterialManager", "初始化GUIManager", "创建游戏模块", "加载模板数据",
            "初始化CoroutineManager", "初始化TaskManager", "初始化SoundManager", "初始化GDSManager", "初始化PlatformSDK"];
        // Cuts each line after its first underscore. Without one, IndexOf gives -1 and the whole
        // line stays. Other lines are dropped, but a step that ran twice would appear twice and
        // fail the comparison.
        Assert.Equal(all, _steps.Select(static step => step[(step.IndexOf('_') + 1)..]).Where(all.Contains));
        Assert.Null(StartQuestion);
    }

    [Fact]
    public void Taps_on_the_first_picture_do_nothing()
    {
        (moduleMap, moduleOtherUser) = (null!, null!); // other tests have left theirs; a new process has none yet
        FirstScene.Build();
        // The taps begin only once the picture is there, and go on until the managers exist.
        Until(static () => Scene.Find("Startup") is not null);
        while (!CoroutineManager.instance.Exists()) ClickAt(CanvasScalerEx.screenSize / 2, 1, holds: 1);
        Assert.DoesNotContain(Content.Complaints, static complaint => complaint.Contains("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void The_first_picture_shows_none_of_the_samples_of_its_template()
    {
        FirstScene.Build();
        // The pattern [_] waits for exactly one progress display, so the index below is valid.
        Until(static () => Scene.Find("StartUpScreen")?.All<StartUpProgressInfo>() is [_]);
        var info = Scene.Find("StartUpScreen")!.All<StartUpProgressInfo>()[0];
        Assert.Equal(("", ""), (info.lbl_version.Value, info.lbl_progress_info.Value));
    }

    [Fact]
    public void A_failed_check_is_offered_again()
    {
        // Three failures are used up by three answers. The fourth check runs past the list, gets 0
        // and lets the start go on.
        Checks(ModuleUpdate.Result.FAIL, ModuleUpdate.Result.FAIL, ModuleUpdate.Result.FAIL);
        (moduleTpl, moduleMap) = (null!, null!); // as in a new process
        FirstScene.Build();
        for (int i = 0; i < 3; i++)
        {
            Until(static () => StartQuestion is not null);
            // The pause after the tap gives the question time to close. Otherwise the next round
            // could take the old one for a new one.
            ClickAt(Hand.PlaceOf(StartQuestion!.btn_ok)!.Value, thenWait: 30);
        }
        Until(() => CoroutineManager.instance.Exists());
        Assert.Null(StartQuestion);
    }

    /// <summary>
    /// Only a size above zero together with the wish for confirmation brings the question.
    /// 1,500,000 bytes are shown as 1.50MB, so a megabyte is a million here.
    /// </summary>
    [Theory]
    [InlineData(1_500_000, "true", "News from town! Download 1.50MB now?")]
    [InlineData(1_500_000, "false", null)]
    [InlineData(0, "true", null)]
    public void A_download_may_ask_first_and_starts_the_client_anew(int size, string confirm, string? question)
    {
        // The first check returns 1 and later ones 0, which works because 0 counts as true in Lua.
        // The download succeeds at once, and the new start checks again: hence two checks in the
        // log.
        _checks.DoString($$"""
            local checked = false
            patch('Town.ModuleUpdate', 'CheckUpdate', function(self)
              self.totalSize, self.downloadConfirm = {{size}}, {{confirm}}
              local result = checked and 0 or 1
              checked = true
              return result
            end)
            patch('Town.ModuleUpdate', 'DoUpdate', function() return true end)
            """);
        FirstScene.Build();
        if (question is not null)
        {
            Until(static () => StartQuestion is not null);
            Assert.Equal(question, StartQuestion!.uiTips.Value);
            AnswerStart(ok: true);
        }
        Until(() => CoroutineManager.instance.Exists());
        Assert.Equal(2, _steps.Count(static step => step.EndsWith("检查更新", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_download_shows_how_far_it_is_and_may_fail()
    {
        // Half of 12,345,678 bytes is 6,172,839, shown as 6.2 of 12.3 MB. Returning false makes
        // the download fail after this report, and declining the question then quits.
        _checks.DoString("""
            patch('Town.ModuleUpdate', 'CheckUpdate', function(self) self.totalSize = 12345678 return 1 end)
            patch('Town.ModuleUpdate', 'DoUpdate', function(self, progress) progress:Report(0.5) return false end)
            """);
        FirstScene.Build();
        Until(static () => StartQuestion is not null);
        Assert.Equal("50%   6.2 of 12.3 MB", StartUpProgressInfo.Instance!.lbl_progress_info.Value);
        AnswerStart(ok: false);
        Assert.True(Loop.IsQuitting);
    }

    [Fact]
    public void A_start_that_fails_says_why_and_can_be_tried_again()
    {
        // Without players, the first module that wants to hear of them fails.
        _checks.DoString("""
            local init, failed
            init = patch('Town.ModuleMail', 'Init', function(self)
              local modules = static('Town.ZOZire')
              local users = modules.moduleUser
              if not failed then failed, modules.moduleUser = true, nil end
              local ok, problem = pcall(init, self)
              modules.moduleUser = users
              if not ok then error(problem, 0) end
            end)
            """);
        // The patch takes moduleUser away only during the first Init of the mail module and
        // restores it before passing the error on, so the second try finds everything in place.
        FirstScene.Build();
        Until(static () => StartQuestion is not null);
        Assert.Contains("Object reference", StartQuestion!.uiTips.Value, StringComparison.Ordinal);
        Step(100);
        ExpectError("starting the game: ");
        AnswerStart(ok: true);
        Until(() => CoroutineManager.instance.Exists());
        Assert.Null(StartQuestion);
    }

    [Fact]
    public void An_outdated_client_only_leads_to_the_store()
    {
        _checks.DoString(
            "patch('Town.ModuleUpdate', 'CheckUpdate', function(self) self.storeUrl = 'https://town.example/get' return 2 end)");
        FirstScene.Build();
        AnswerStart(ok: true);
        // The question comes back after the store has opened, so a second answer opens the page
        // again.
        AnswerStart(ok: true);
        Assert.Equal(["https://town.example/get", "https://town.example/get"], _pages.Select(static page => page.AbsoluteUri));
        Never(static () => CoroutineManager.instance.Exists(), 1.7f);
        Assert.DoesNotContain(_steps, static step => step.Contains("AssetBundle", StringComparison.Ordinal));
    }

    /// <summary>
    /// The limit is five minutes, and exactly five minutes still counts as short: only the extra
    /// millisecond leads to a restart.
    /// </summary>
    [Theory]
    [InlineData(300_000, false)]
    [InlineData(300_001, true)]
    public void A_long_sleep_starts_the_client_anew(int milliseconds, bool restarts)
    {
        Start();
        var before = StartObject;
        // No pause came before this call, so it must not be taken for the end of a sleep.
        Sleep(false); // some systems begin by reporting that the game is in front
        Sleep(true);
        Time.Now += TimeSpan.FromMilliseconds(milliseconds);
        Sleep(false);
        Assert.Equal(restarts, !before.Exists());
        Step();
        Until(() => CoroutineManager.instance.Exists());

        // RaisePause is not public and is static, hence the reflection and the null target.
        static void Sleep(bool paused) =>
            typeof(Loop).GetMethod("RaisePause", System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic)!
                .Invoke(null, [paused]);
    }
}
