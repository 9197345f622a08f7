namespace Town;

/// <summary>Maps are on their way to the player while he plays.</summary>
public sealed class PreDownloadEntry : MainMenuEntry
{
    protected override LayoutType Window => LayoutType.PreDownloadView;

    public override bool IsOpen => MapAssetsDownload.IsDownload;

    public override IEnumerable<(ModuleBase?, string)> News => [(null, MapAssetsDownload.EVENT_PREDOWNLOAD_ISRUNNING)];

    protected override void OnTapped() => PreDownloadView.Show();
}
