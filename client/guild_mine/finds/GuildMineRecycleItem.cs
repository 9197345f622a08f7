namespace Town;

/// <summary>A stack of finds; it has a mark while it is chosen.</summary>
public sealed class GuildMineRecycleItem : Component
{
    public Picture icon;
    public Text lblCount;
    public Node obj_select;

    public string GId { get; private set; } = "";

    public void SetGid(string gId, bool isSelect)
    {
        GId = gId;
        if (moduleItem.GetItemByGid(gId) is not { } stack) return;
        icon.SetTexture(moduleTpl.GetItemTpl(stack.tplId)?.icon);
        lblCount.Value = $"{stack.stack}";
        obj_select.SetActive(isSelect);
    }
}
