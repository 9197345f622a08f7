/*
 * Displays the progress that MapAssetsDownload holds, keeping no copy of its own. OnShow fills the
 * window once, then events run the same handlers again until the download stops and the window
 * hides.
 */
namespace Town;

/// <summary>Shows how far the download of other maps has come.</summary>
public sealed class PreDownloadView : LayoutBase
{
    public Node mask, btnClose;
    public Text txtTitle, txtMessage, txtProgress;
    public Slider sliderProg;

    public static void Show()
    {
        if (MapAssetsDownload.IsDownload) Open<PreDownloadView>();
        else Log.Info("-------- 没有正在进行的预下载");
    }

    public override void OnShow()
    {
        if (!MapAssetsDownload.IsDownload)
        {
            Hide();
            return;
        }
        txtTitle.Value = UtilsFunc.I18n("ui.predownload.title");
        // The handlers ignore their argument and read MapAssetsDownload, so empty arrays suffice
        // to fill the window before any event arrives.
        OnMapStart([]);
        OnProgress([]);
        Listen(MapAssetsDownload.EVENT_PREDOWNLOAD_ISRUNNING, OnIsRunning);
        Listen(MapAssetsDownload.EVENT_PREDOWNLOAD_MAPSTART, OnMapStart);
        Listen(MapAssetsDownload.EVENT_PREDOWNLOAD_PROGRESS, OnProgress);
    }

    void OnIsRunning(object?[] data)
    {
        if (!MapAssetsDownload.IsDownload) Hide();
    }

    void OnMapStart(object?[] data) =>
        txtMessage.Value = UtilsFunc.I18n("ui.predownload.message",
            UtilsFunc.I18n(moduleTpl.GetMapTpl(MapAssetsDownload.MapId)?.nameId ?? ""));

    void OnProgress(object?[] data)
    {
        float done = MapAssetsDownload.downlSize, all = MapAssetsDownload.totalSize;
        // A total below 1 leaves the bar at 0 and avoids dividing by zero; 50,000,000 of
        // 200,000,000 bytes gives 0.25, which is passed on as 25 percent.
        sliderProg.Value = all < 1 ? 0 : done / all;
        txtProgress.Value = all < 1
            ? ""
            : $"{UtilsFunc.Percent(sliderProg.Value * 100, "F2")}({Size(done)}/{Size(all)})";

        // Megabytes are decimal here: 1,500,000 bytes count as 1.5.
        static string Size(float bytes) => UtilsFunc.Number(bytes / 1e6, "F3") + "MB";
    }
}
