namespace Town;

/// <summary>A thing in a bag and how many of it there are.</summary>
public sealed class BagLayoutUIItem : Component
{
    public Picture icon;
    public Text lblCount;

    /// <summary>Shows how many of an item there are, over all its stacks.</summary>
    public void SetData(int ID, int bagType = 0) =>
        Show(ItemConfig.GetRow(ID)?.icon, BagDataManager.Instance.GetItemCountById(ID, bagType));

    /// <summary>Shows one stack. A tap on it opens its description.</summary>
    public void SetGid(string gId, BagLayoutUITips tips, bool isTipRight)
    {
        if (moduleItem.GetItemByGid(gId) is { } stack) Show(moduleTpl.GetItemTpl(stack.tplId)?.icon, stack.stack);
        this.OnTap(() =>
        {
            Node.Pulse(0.9f);
            if (moduleItem.GetItemByGid(gId) is { } left) tips.SetData(left.tplId.ToInt(), gId, Node, isTipRight);
        });
    }

    /// <summary>Shows an empty cell.</summary>
    public void SetFree()
    {
        icon.SetTexture();
        lblCount.Node.SetActive(false);
    }

    void Show(string[]? picture, int count)
    {
        icon.SetTexture(); // or the previous picture would flash up
        icon.SetTexture(picture);
        lblCount.Node.SetActive(true);
        lblCount.Value = $"{count}";
    }
}
