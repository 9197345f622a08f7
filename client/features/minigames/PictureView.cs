namespace Town;

/// <summary>Pictures in pieces.</summary>
public static class PictureView
{
    public static void Show(string tplId, string buildingGid, bool showOnly) { }
}
