namespace Town;

/// <summary>The page of the yawns.</summary>
public sealed class ChapterPageRift : Component
{
    public void OnPageShow() { }

    public void OnPageHide() { }

    public void RefreshByGarden() { }
}
