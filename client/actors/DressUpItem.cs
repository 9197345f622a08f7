namespace Town;

/// <summary>A costume on the rail of the wardrobe; the one in the middle is a little bigger.</summary>
public sealed class DressUpItem : Component
{
    const float MIDDLE = 1, ASIDE = 0.9f, GROW = 0.1f;

    public Node bg, obj_new, mask;
    public Picture icon;

    TplAccountCostume? tpl;
    bool isCenter;

    public void SetData(TplAccountCostume row, bool isChosen, Action choose)
    {
        tpl = row;
        icon.SetTexture(row.iconRound);
        mask.SetActive(ZOZire.moduleDressUp.GetCostumeData(row.id) is null);
        obj_new.SetActive(ZOZire.moduleDressUp.GetCostumeNewSign(row.id) == 1);
        isCenter = isChosen;
        bg.LocalScale = new(isChosen ? MIDDLE : ASIDE);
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

    /// <summary>The player has looked at it.</summary>
    public void Look()
    {
        if (tpl is null || ZOZire.moduleDressUp.GetCostumeNewSign(tpl.id) != 1) return;
        ZOZire.moduleDressUp.SetCostumeNewSign(tpl.id, isNew: 0);
        obj_new.SetActive(false);
    }
}
