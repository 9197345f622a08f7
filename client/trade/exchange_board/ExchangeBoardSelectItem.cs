namespace Town;

/// <summary>A choice for a new wish: what is given, how much of it, or what is wanted.</summary>
public sealed class ExchangeBoardSelectItem : Component
{
    /// <summary>The three kinds.</summary>
    public const int ITEM = 0, AMOUNT = 1, WANTED = 2;

    public Node obj_icon, obj_num;
    public Picture itemIcon;
    public Text exItemNum, num;

    /// <summary>The id of the good, or the amount.</summary>
    [NonSerialized] public string data = "";

    public void SetData(string info, int type, int exNum)
    {
        data = info;
        obj_icon.SetActive(type != AMOUNT);
        obj_num.SetActive(type == AMOUNT);
        exItemNum.Node.SetActive(type == WANTED);
        if (type == AMOUNT) num.Value = info;
        else if (moduleTpl.GetItemTpl(info) is { icon.Length: > 0 } row) itemIcon.SetTexture(row.icon);
        if (type == WANTED) updateNum($"x{exNum}");
    }

    public void updateNum(string exNum) => exItemNum.Value = exNum;
}
