/*
 * Shows the friendship level of the character given to SetData, and hides itself if there is no
 * record of one. Refresh reads the record anew, so it can be called again after the level has
 * changed; it also closes the explanation.
 */
namespace Town;

/// <summary>How well a character knows the player. A tap says what that is good for.</summary>
public sealed class FavorabilityTipsItem : Component
{
    public Text lbl_level, lbl_title, lbl_desc;
    public Picture img_bg;
    public Node btn_info, obj_tips, btn_close;

    string _curNpcId = "";

    public void SetData(string npcId)
    {
        _curNpcId = npcId;
        Refresh();
    }

    public void Refresh()
    {
        btn_info.OnTap(() => obj_tips.SetActive(true));
        btn_close.LeadsBack(() => obj_tips.SetActive(false));
        obj_tips.SetActive(false);
        var known = moduleFavorability.GetNpcFavorabilityData(_curNpcId);
        Node.SetActive(known is not null);
        if (known is null) return;
        lbl_level.Value = $"{known.level}";
        lbl_title.Value = UtilsFunc.I18n(CommonTexts.FRIENDSHIP, known.level);
        // Without a table row for this level, the background and description stay as they were.
        if (moduleFavorability.GetFavorabilityLevelTplByNpcAndLv(_curNpcId, known.level) is not { } level) return;
        img_bg.SetTexture(level.bgIcon);
        lbl_desc.Value = UtilsFunc.I18n(CommonTexts.FRIENDS_PAY, level.orderBoardRewardRatio);
    }
}
