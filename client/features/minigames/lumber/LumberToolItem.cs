/*
 * Fills a tool's entry from its template, greyed when its cost can't be met; without a two-part
 * icon name the picture stays as it was.
 */
namespace Town;

/// <summary>A tool to choose in the felling game.</summary>
public sealed class LumberToolItem : Component
{
    public Picture icon;
    public Text count;
    public Node chosen;

    public void SetData(TplLumberTool tool, bool isChosen)
    {
        chosen.SetActive(isChosen);
        count.Value = LumberView.CountOf(tool);
        icon.SetGreyColor(LumberView.Lacks(tool));
        if (moduleTpl.GetItemTpl(tool.costId) is { icon.Length: 2 } item) icon.SetTexture(item.icon);
    }
}
