namespace Town;

/// <summary>A new picture in the album.</summary>
public static class IllustrationActiveView
{
    [Unbuilt] public static void Show(string tplId, int num) => UnbuiltAttribute.Window();
}
