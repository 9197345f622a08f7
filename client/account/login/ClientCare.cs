namespace Town;

/// <summary>What a player can do when the game itself is in trouble. The title, the loading screen and the settings offer it.</summary>
public static class ClientCare
{
    public static void Wire(Node cleanup, Node uploadLog, Node help)
    {
        cleanup.OnTap(OfferCleanup);
        uploadLog.OnTap(OfferLogUpload);
        help.OnTap(static () => PlatformManager.Instance.PlatformSDK.ShowFAQs(true));
    }

    public static void OfferCleanup() =>
        MessageView.Show("ui.title.cleanup", CommonTexts.CLEAN_UP, "ui.button.cleanup", static () => moduleUpdate.CleanCache(true),
            top: true);

    public static void OfferLogUpload() =>
        MessageView.Show(CommonTexts.SEND_LOG, CommonTexts.ABOUT_LOG, CommonTexts.SEND_LOG, static () => Upload().Forget(), top: true);

    static async Task Upload()
    {
        await moduleUser.UploadDebugLog();
        MessageView.Show(CommonTexts.SERVICE, CommonTexts.THANKS_FOR_LOG, CommonTexts.ALL_RIGHT, center: true);
    }
}
