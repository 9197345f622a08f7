namespace Town;

/// <summary>A costume on the rail of the wardrobe; the one in the middle is a little bigger.</summary>
public sealed class DressUpItem : Component
{
    const float MIDDLE = 1, ASIDE = 0.9f, GROW = 0.1f;

    public Node bg, obj_new, mask;
    public Picture icon;

    TplAccountCostume? tpl;
    bool isCenter;

    /// <summary>Fills the cell. This happens all the time while the rail moves, so the cell is only redrawn for another costume.</summary>
    public void SetData(TplAccountCostume row, Action choose)
    {
        if (row != tpl)
        {
            tpl = row;
            icon.SetTexture(row.iconRound);
            DressUpView.Shift(icon, row.roundPos);
            bg.LocalScale = new(isCenter ? MIDDLE : ASIDE);
        }
        mask.SetActive(moduleDressUp.GetCostumeData(row.id) is null);
        obj_new.SetActive(moduleDressUp.GetCostumeNewSign(row.id) == 1);
        Node.OnTap(choose);
    }

    public bool IsCenter
    {
        get => isCenter;
        set
        {
            if (value == isCenter) return;
            isCenter = value;
            Tweens.Kill(bg);
            bg.Scale(value ? MIDDLE : ASIDE, GROW);
        }
    }
}
