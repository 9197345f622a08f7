namespace Town;

/// <summary>Announces a new kite as the player has painted it. One that nobody has painted looks as in the shop.</summary>
public sealed class ShowKiteView : ShowBuildingView
{
    public TurkeyDrawRootItem kite;

    protected override Node ShowPicture(string id, string[]? icon)
    {
        string pattern = moduleTurkeyDraw.GetTplIdByBuildingId(id.ToInt()) ?? "";
        string painting = moduleTurkeyDraw.GetContent(pattern);
        tips_tex.Node.SetActive(painting == "");
        kite.Node.SetActive(painting != "");
        if (painting == "") return base.ShowPicture(id, icon);
        kite.SetData(pattern, painting);
        return kite.Node;
    }
}
