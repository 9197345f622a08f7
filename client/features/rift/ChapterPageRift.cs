namespace Town;

/// <summary>The page of the yawns.</summary>
public sealed class ChapterPageRift : Component
{
    [Unbuilt] public void OnPageShow() { }

    [Unbuilt] public void OnPageHide() { }

    [Unbuilt] public void RefreshByGarden() { }
}
