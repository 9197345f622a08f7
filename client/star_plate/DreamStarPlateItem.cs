namespace Town;

/// <summary>The star plate of a player, with up to three gems, as it hangs on their card.</summary>
public sealed class DreamStarPlateItem : Component
{
    /// <summary>The plate's level, on its rim.</summary>
    public Node objSegment;
    public Text lblSegment;
    public Image imgBG;
    public Image[] imgGems;

    /// <summary>An outline for each slot, shown around the one that is being filled.</summary>
    public Node[] objGemOutlines;

    RespDreamStarPlate.Plate? _curPlate;
    bool _isSelf = true;

    /// <summary>Takes over a plate without drawing it yet.</summary>
    public void SetData(RespDreamStarPlate.Plate? plate, bool isSelf) => (_curPlate, _isSelf) = (plate, isSelf);

    /// <summary>Draws the whole plate, with no slot chosen.</summary>
    public void Show(RespDreamStarPlate.Plate? plate, bool isSelf)
    {
        SetData(plate, isSelf);
        RefreshGemDisplay();
        RefreshBGDisplay();
        RefreshLevelDisplay();
        SetSelection(-1);
    }

    public void RefreshLevelDisplay()
    {
        if (_curPlate is not null) lblSegment.Value = $"{_curPlate.level}";
    }

    public void RefreshBGDisplay()
    {
        if (moduleTpl.GetDreamStarPlateBackgroundTpl(_curPlate?.background) is { icon.Length: 2 } tpl) imgBG.SetTexture(tpl.icon);
    }

    public void RefreshGemDisplay()
    {
        for (int i = 0; i < imgGems.Length; i++)
        {
            string gem = _curPlate?.gemIds.ElementAtOrDefault(i) ?? "";
            string[]? icon = gem == "" ? null : moduleDreamStarPlate.GetGemIcon(gem, _isSelf ? null : _curPlate);
            imgGems[i].Color = icon is null ? Color.Clear : Color.White;
            if (icon is not null) imgGems[i].SetTexture(icon);
        }
    }

    /// <param name="pos">The slot that is being filled; -1 for none.</param>
    public void SetSelection(int pos)
    {
        for (int i = 0; i < objGemOutlines.Length; i++) objGemOutlines[i].SetActive(i == pos);
    }

    /// <summary>Lets the level say what it means while it is held.</summary>
    public void EnableLevelTips() => moduleView.BindCommonTips(objSegment, "", UtilsFunc.I18n("ui.dreamstarplate.tips.level"));
}
