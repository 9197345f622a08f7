namespace Town;

/// <summary>The button of the main menu that is there while other maps are being downloaded.</summary>
public sealed class PreDownloadEntry : MainMenuEntry
{
    public override bool IsOpen => MapAssetsDownload.IsDownload;

    public override IEnumerable<(ModuleBase?, string)> News => [(null, MapAssetsDownload.EVENT_PREDOWNLOAD_ISRUNNING)];

    protected override void OnTapped() => PreDownloadView.Show();
}
