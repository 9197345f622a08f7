namespace Town;

/// <summary>Fetches bundles that are missing or damaged, one after the other, and asks the player when that fails.</summary>
static class MissingBundles
{
    /// <summary>Downloads wait for each other, because there is only one dialog. Each run of the client has its own queue.</summary>
    static (CancellationToken Run, Task Last) _queue = (default, Task.CompletedTask);

    /// <summary>Waits until these bundles exist, or nothing is being packed any more: the first game in a new checkout begins before
    /// everything is packed.</summary>
    public static async Task UntilPacked(CancellationToken run, params string[] names)
    {
        const int A_WHILE = 200;

        while (Array.Exists(names, IsMissing) && Packing.IsGoingOn(Folders.Content)) await Clock.Delay(A_WHILE, run);

        // The list of all bundles is there from the beginning: what it doesn't name never comes.
        static bool IsMissing(string name) =>
            AssetBundleManager.AssetBundleManifestObject?.All.Contains(name) != false
            && !File.Exists(AssetBundleManager.GetActualAssetBundlePath(name));
    }

    /// <summary>Whether a bundle can be downloaded. Full packages have nothing to download, and the server only has what
    /// its lists name.</summary>
    public static bool CanFetch(string name) =>
        !ZOZire.moduleUpdate.isFullPackage && ZOZire.moduleUpdate.resUrl != "" && ZOZire.moduleUpdate.GetAssetSize(name) > 0;

    /// <summary>Downloads a bundle, however long it takes. If the player gives up, the client restarts.</summary>
    public static Task<Bundle?> Fetch(string name, CancellationToken run)
    {
        var fetching = FetchAfter(_queue.Run == run ? _queue.Last : Task.CompletedTask, name, run);
        _queue = (run, fetching);
        return fetching;
    }

    static async Task<Bundle?> FetchAfter(Task before, string name, CancellationToken run)
    {
        await Task.WhenAny(before);
        for (bool isSecond = false; ; isSecond = !isSecond)
        {
            bool came = await ZOZire.moduleUpdate.DownloadAsset(name, null, run);
            run.ThrowIfCancellationRequested();
            if (came && await Bundle.Open(AssetBundleManager.GetActualAssetBundlePath(name)) is { } bundle) return bundle;
            if (came && !isSecond) continue; // try again once: it may have been damaged on the disk
            if (await AskAgain()) continue;
            EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
            throw new OperationCanceledException();
        }
    }

    /// <summary>Asks the player without opening a window: windows may be waiting for this very bundle.</summary>
    static async Task<bool> AskAgain()
    {
        if (Scene.Find("Startup")?.Get<StartUp>()?.startup_confirm_dialog is not { } dialog) return false;
        bool again = await dialog.Show("100000", "100005");
        if (dialog.Exists()) dialog.Hide();
        return again;
    }
}
