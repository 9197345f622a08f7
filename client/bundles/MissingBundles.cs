namespace Town;

/// <summary>Waits for bundles that are still being packed. Fetches others that are missing or damaged, one after the other, and asks the
/// player when that fails.</summary>
static class MissingBundles
{
    /// <summary>Downloads wait for each other, because there is only one dialog. Each run of the client has its own queue.</summary>
    static (CancellationToken Run, Task Last) _queue = (default, Task.CompletedTask);

    /// <summary>Waits until these bundles exist, or nothing is being packed any more: the first game in a new checkout begins before
    /// everything is packed.</summary>
    /// <param name="tell">Called with the share that is there, if that isn't all from the beginning.</param>
    public static async Task UntilPacked(CancellationToken run, string[] names, Action<float>? tell = null)
    {
        const int A_WHILE = 200;

        int missing = names.Count(IsMissing);
        for (int left = missing; left > 0 && Packing.IsGoingOn(Folders.Content); left = names.Count(IsMissing))
        {
            tell?.Invoke(1 - (float)left / missing);
            await Clock.Delay(A_WHILE, run);
        }
        if (missing > 0) tell?.Invoke(1);
    }

    /// <summary>Whether a bundle is still being packed.</summary>
    public static bool IsLate(string name) => IsMissing(name) && Packing.IsGoingOn(Folders.Content);

    /// <summary>Makes the packer see to these bundles next, as far as they are missing.</summary>
    public static void Want(params IEnumerable<string> names)
    {
        foreach (string name in names)
            if (IsLate(name)) Packing.Want(Folders.Content, name);
    }

    /// <summary>Tells players who look at a window that something in it is still being packed, unless it comes in a moment.</summary>
    public static async Task Explain(Task loading)
    {
        const int A_MOMENT = 700;

        await Delay(A_MOMENT);
        if (!loading.IsCompleted && GUIManager.Instance.IsWindowOpen) SayLate();
    }

    public static void SayLate()
    {
        const string LATE = "ui.painting";

        // The title has a line of its own: the usual tips may themselves be late there.
        if (moduleView.GetLayout(LayoutType.LoginView) is LoginView title) title.lbl_tips.Value = UtilsFunc.I18n(LATE);
        else moduleView.ShowStaticTipsWithId(LATE, HUDController.NEWS);
    }

    /// <summary>Whether a bundle isn't there yet. The list of all bundles is there from the beginning: what it doesn't name never
    /// comes.</summary>
    static bool IsMissing(string name) =>
        AssetBundleManager.AssetBundleManifestObject?.All.Contains(name) != false
        && !File.Exists(AssetBundleManager.GetActualAssetBundlePath(name));

    /// <summary>Whether a bundle can be downloaded. Full packages have nothing to download, and the server only has what
    /// its lists name.</summary>
    public static bool CanFetch(string name) =>
        !moduleUpdate.isFullPackage && moduleUpdate.resUrl != "" && moduleUpdate.GetAssetSize(name) > 0;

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
            bool came = await moduleUpdate.DownloadAsset(name, null, run);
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
        bool again = await dialog.Show(CommonTexts.SERVICE, CommonTexts.NO_DOWNLOAD);
        if (dialog.Exists()) dialog.Hide();
        return again;
    }
}
