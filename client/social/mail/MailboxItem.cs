/*
 * Fills the cells for letters in the list and for gifts in an open letter. MailboxView calls
 * SetData on both, and each call sets all texts and pictures anew, so nothing of an earlier letter
 * or gift is left in a cell that is used again.
 */
namespace Town;

/// <summary>A letter in the list.</summary>
public sealed class MailboxItem : Component
{
    public Text title, outline, time;
    public Image outlineIcon;
    public Node btn_readMsg;

    /// <summary>The marks for a letter with a gift in it, and for one that isn't read yet.</summary>
    public Node giftIcon, noticeIcon;

    public void SetData(RespMail.Summary mail)
    {
        time.Value = UtilsFunc.GetDateStringForCurLang(mail.sendTime, "d");
        // A letter that is read but not claimed loses the notice mark and keeps the gift mark.
        giftIcon.SetActive(mail.isReward && mail.status != RespMail.CLAIMED);
        noticeIcon.SetActive(mail.status == RespMail.UNREAD);
        // With a mailId the words come from the template row; without one, or if the row is
        // missing, from the summary itself.
        var row = mail.mailId == "" ? null : moduleTpl.GetMailTpl(mail.mailId);
        if (mail.mailId != "" && row is null) Log.Warning($"邮件id {mail.mailId} 不存在");
        title.Value = Words(row?.title ?? mail.title, "未填写title!");
        outline.Value = Words(row?.outline ?? mail.outline, "未填写outline!");
        outlineIcon.SetTexture(row?.outlineIcon ?? mail.outlineIcon);
    }

    static string Words(string key, string complaint)
    {
        // An empty key is logged and shown as no text, and is not looked up.
        if (key != "") return UtilsFunc.I18n(key);
        Log.Warning(complaint);
        return "";
    }
}

/// <summary>A gift that lies in a letter.</summary>
public sealed class MailboxRewardItem : Component
{
    public Image item_icon;
    public Text item_num, item_name;

    public void SetData(RewardItemData reward)
    {
        item_icon.SetTexture(reward.icon);
        item_num.Value = $"x{reward.rewardCount}";
        item_name.Value = UtilsFunc.I18n(reward.nameId);
        moduleView.BindTipsForReward(item_icon.Node, reward.rewardId, reward.rewardType, reward.rewardCount);
    }
}
