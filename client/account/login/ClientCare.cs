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
        MessageView.Show("ui.title.cleanup", "100032", "ui.button.cleanup", static () => ZOZire.moduleUpdate.CleanCache(true), top: true);

    public static void OfferLogUpload() => MessageView.Show("100037", "100038", "100037", static () => Upload().Forget(), top: true);

    static async Task Upload()
    {
        await ZOZire.moduleUser.UploadDebugLog();
        MessageView.Show(CommonTexts.SERVICE, "100036", CommonTexts.ALL_RIGHT, center: true);
    }
}
