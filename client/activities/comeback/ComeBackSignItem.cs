/*
 * Shows one day's gifts and lets the player claim them if the day is today's and still open.
 */
namespace Town;

/// <summary>One day of a returning player's week, with its gifts.</summary>
public sealed class ComeBackSignItem : Component
{
    public Node bg_normal, bg_special, obj_canget, obj_received;
    public Text lbl_day;
    public CommonItem[] rewards;

    public void SetData(TplComeBackGiftSign tpl, RespComeBackData data)
    {
        int day = tpl.id.ToInt();
        bool isToday = day == data.giftSignDay, canClaim = isToday && data.giftSignStatus == 0;
        bg_special.SetActive(tpl.isSpecial != 0);
        bg_normal.SetActive(tpl.isSpecial == 0);
        obj_canget.SetActive(canClaim);
        // Earlier days count as received by their number alone. On day 3 with status 0, days 1 and
        // 2 are marked, 3 can be claimed, and 4 shows neither.
        obj_received.SetActive(day < data.giftSignDay || (isToday && !canClaim));
        lbl_day.Value = UtilsFunc.I18n("ui.comeback.day", day);
        rewards.ShowRewards(tpl, tellsOne: false);
        obj_canget.OnTap(() => moduleComeBack.GetComeBackGiftSign().Forget());
    }
}
