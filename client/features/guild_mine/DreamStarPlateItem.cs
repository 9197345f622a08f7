namespace Town;

/// <summary>A plate of night sky with up to three gems, as it hangs on a player's card.</summary>
public sealed class DreamStarPlateItem : Component
{
    public Node objSegment;
    public Text lblSegment;
    public Image imgBG;
    public Image[] imgGems;

    RespDreamStarPlate.Plate? _curPlate;
    bool _isSelf = true;

    /// <summary>Shows nothing yet.</summary>
    public void SetData(RespDreamStarPlate.Plate? plate, bool isSelf) => (_curPlate, _isSelf) = (plate, isSelf);

    public void RefreshLevelDisplay() => lblSegment.Value = $"{_curPlate?.level}";

    public void RefreshBGDisplay()
    {
        if (ZOZire.moduleTpl.GetDreamStarPlateBackgroundTpl(_curPlate?.background) is { icon.Length: 2 } tpl) imgBG.SetTexture(tpl.icon);
    }

    public void RefreshGemDisplay()
    {
        for (int i = 0; i < imgGems.Length; i++)
        {
            string gem = _curPlate?.gemIds.ElementAtOrDefault(i) ?? "";
            string[]? icon = gem == "" ? null : ZOZire.moduleDreamStarPlate.GetGemIcon(gem, _isSelf);
            imgGems[i].Color = icon is null ? Color.Clear : Color.White;
            if (icon is not null) imgGems[i].SetTexture(icon);
        }
    }

    /// <summary>Holding the star says what its number means.</summary>
    public void EnableLevelTips() => ZOZire.moduleView.BindCommonTips(objSegment, "", UtilsFunc.I18n("ui.dreamstarplate.tips.level"));
}
