/*
 * Starts the client from a package without the files of map 101, which the server offers on
 * demand. The constructor publishes a full release, gives the client that release's lists and then
 * removes the map's files, so the client knows what it lacks. The tests then take away a bundle,
 * disturb the server or damage the map, and check that windows, login and downloads come through.
 */
using Town.Pack;
using Town.Server;

namespace Town.Tests;

/// <summary>The sample world from a package that leaves a map out, and has lost a bundle.</summary>
public sealed class SlimPackageTests : GameTest
{
    static readonly string[] OnDemand = ["scene_map_101", "block_data_101", "fog_data_101"];

    public SlimPackageTests() : base(sampleWorld: true)
    {
        new Publisher(TestContent.Packed, Server.World.Releases, OnDemand).Publish("1.0.0.0");
        // Both lists have to come from the release, or the client could not ask for the absent
        // files by name and digest.
        foreach (string list in new[] { FileItem.LIST_FILE, FileItem.EXTRA_FILE })
            Content.File(list, File.ReadAllText(Path.Combine(Server.World.Releases, "android", "1.0.0.0", list)));
        foreach (string name in OnDemand) Content.Remove("SavedMap/" + name);
    }

    /// <summary>
    /// Waits for the start window and says yes. Its button has to work while other windows are
    /// still loading, because the load that keeps them busy is the one that waits for this answer.
    /// </summary>
    void Agree()
    {
        Until(static () => StartQuestion is not null);
        Assert.True(EventListener.Get(StartQuestion!.btn_ok).answersWhileBusy);
        AnswerStart(ok: true);
    }

    [Fact]
    public void A_window_whose_bundle_is_lost_opens_as_soon_as_the_server_answers()
    {
        Content.Remove(Job.Bundles + "layout");
        Server.Faults.Content = ContentFault.Unreachable;
        Start();
        LoginView.s_SetBtnsActive(true);
        Opened<LoginView>();
        var window = moduleView.ShowLayout(LayoutType.LanguageSwitchView);
        Agree();
        // The server is still out of reach, so the first yes leads to the same question again.
        // That makes two failed downloads, as expected below.
        Until(static () => StartQuestion is not null);
        Assert.True(GUIManager.Instance.IsBusy);
        ExpectError("/assets/layout", times: 2);
        Server.Faults.Content = ContentFault.None;
        Agree();
        Assert.NotNull(Wait(window));
        Assert.Null(StartQuestion);
    }

    [Fact]
    public void Nobody_waits_at_the_title_for_news_that_takes_long_to_load()
    {
        Content.Remove(Job.Bundles + "layout");
        // The news needs a window from the lost bundle, so showing it cannot finish while the
        // server is unreachable.
        Server.Faults.NextHttp("/platform/getNoticeBerforeLogin.php", """{"noticeData":[{"content":"one"}]}""");
        Server.Faults.Content = ContentFault.Unreachable;
        Start();
        LoginView.s_SetBtnsActive(false);
        Until(static () => StartQuestion is not null);
        LoginView.s_SDKLogin("told", "", "");
        // The login shows its progress although the question about the bundle is still open.
        Until(static () => Window<LoginView>()!.progressLoading.Node.ActiveSelf, 5);
        ExpectError("/assets/layout");
    }

    [Fact]
    public void Other_maps_come_while_one_plays()
    {
        Start();
        var told = new List<int>();
        EventManager.Instance.RegisterEvent(MapAssetsDownload.EVENT_PREDOWNLOAD_PROGRESS, data => told.Add((int)data[0]!));
        MapAssetsDownload.StartDownload(["101"]);
        Assert.Equal((true, "101"), (MapAssetsDownload.IsDownload, MapAssetsDownload.MapId));
        PreDownloadView.Show();
        Until(() => !MapAssetsDownload.IsDownload);
        Assert.All(OnDemand, static name => Assert.True(moduleUpdate.AssetExist(name)));
        // Progress never goes back: the numbers equal their own sorted copy, and the last one is
        // the full size.
        Assert.Equal(told.Order(), told);
        Assert.Equal(MapAssetsDownload.totalSize, told[^1]);
        Until(() => GUIManager.Instance.GetLayoutData(LayoutType.PreDownloadView)?.LayoutIntance is null);
    }

    [Fact]
    public void A_damaged_map_ends_the_download()
    {
        File.WriteAllText(Path.Combine(Server.World.Releases, "android", "1.0.0.0", "SavedMap", "scene_map_101"), "{");
        // The list gets the digest and size of the damaged file, so the download itself is
        // accepted and the damage shows only when the map is read.
        string list = Path.Combine(Folders.Content, FileItem.EXTRA_FILE), digest = FileItem.Digest("{"u8.ToArray());
        Content.File(FileItem.EXTRA_FILE, string.Join('\n', File.ReadLines(list).Select(row =>
            row.StartsWith("scene_map_101 ", StringComparison.Ordinal) ? $"scene_map_101 SavedMap/scene_map_101 {digest} 1" : row)));
        Start();
        MapAssetsDownload.StartDownload(["101"]);
        Until(static () => !MapAssetsDownload.IsDownload);
        // The file counts as present, and the download still ends instead of waiting for a map
        // that cannot be read.
        Assert.True(moduleUpdate.AssetExist("scene_map_101"));
    }

    [Fact]
    public void A_stopped_download_fetches_nothing_more()
    {
        Start();
        Server.Faults.Content = ContentFault.Slow;
        MapAssetsDownload.StartDownload(["101"]);
        // Ten frames let the slow download begin, so that there is something to stop.
        Step(10);
        MapAssetsDownload.StopDownload();
        Step(600);
        Assert.Equal((false, false), (MapAssetsDownload.IsDownload, moduleUpdate.AssetExist("scene_map_101")));
    }
}
