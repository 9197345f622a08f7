namespace Town;

/// <summary>The shop that sells gold or gems for real money. Gifts for the player's level come first.
/// When it opens, it only shows the beginning of the list.</summary>
public sealed class PaymentView : LayoutBase
{
    public const int GOLD = 1, GEMS = 2;

    const int FEW = 4, MOST_IN_SIGHT = 4;

    public Node mask, btn_close;
    public Picture image_finance;
    public Text lbl_finance_num;
    public LoopList gv_pay, gv_simple;

    int moneyType = GOLD, length;
    bool showMore, isActivity, hasTapJoy;
    List<string> payIDList = [];

    /// <summary>For each card, whether it has already faded in.</summary>
    bool[] isTween = [];

    public override bool HideMainMenu => true;

    /// <param name="moneyType"><see cref="GOLD"/> or <see cref="GEMS"/>.</param>
    /// <param name="showMore">Whether to show the whole list, not just the beginning.</param>
    /// <param name="isActivity">Whether to show only goods, without gifts and the pass.</param>
    public static void Show(int moneyType, bool showMore = false, bool isActivity = false)
    {
        if (moduleUser.payClosed)
            GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n(CommonTexts.SHOP_IS_CLOSED),
                CommonTexts.SHOP_IS_CLOSED, "FFFFFF");
        else if (StoryDataManager.Instance.IsCurrentStoryPlaying()) moduleView.ShowStaticTipsWithId("ui.insufficient");
        else Open<PaymentView>(view => view.SetData(moneyType, showMore, isActivity));
    }

    public static void ShowMore()
    {
        if (moduleView.GetLayout(LayoutType.PaymentView) is not PaymentView open) return;
        open.showMore = true;
        open.Refresh(firstShow: true, needMove: true);
    }

    public override void OnShow()
    {
        Listen(modulePayment, ModulePayment.EVENT_PAYLEVELGIFT_NEW,
            (_, param) => { if (param is [int type, ..] && type == moneyType) Refresh(firstShow: false, needMove: false); });
        Listen(moduleActivity, ModuleActivity.EVENT_ACTIVITY_UPDATE,
            () => Refresh(firstShow: false, needMove: false)); // a sale may have ended
        // What is used up disappears before the goods come, otherwise somebody might pay for more than they get.
        foreach (string sold in (string[])[ModulePayment.EVENT_PAYPREFERENTIAL_UPDATE, ModulePayment.EVENT_PAYLEVELGIFT_UPDATE])
            Listen(modulePayment, sold, () => Refresh(firstShow: false, needMove: false));
        Listen(moduleSeasonPass, ModuleSeasonPass.SEASONPASS_INFO_UPDATE,
            (_, param) => { if (param is [true, ..]) Refresh(firstShow: false, needMove: false); });
        Listen(EventConfig.PLAYER_MONEY_CHANGE, _ => Refresh(firstShow: false, needMove: false));
        Listen(EventConfig.PLAYER_GEM_CHANGE, _ => ShowFinance());
        Listen(moduleAd, ModuleAd.EVENT_OFFER_WALL_UPDATE, () => Refresh(firstShow: true, showMore));
    }

    /// <summary>After the whole list was open, nothing in it counts as new any more.</summary>
    public override void OnHide()
    {
        if (showMore && !isActivity && modulePayment.GetPayLevelNew(moneyType)) modulePayment.SetPayLevelNew(moneyType, isNew: false);
    }

    void SetData(int moneyType, bool showMore, bool isActivity)
    {
        this.moneyType = moneyType;
        this.showMore = showMore;
        this.isActivity = isActivity;
        Refresh(firstShow: true, needMove: false);
    }

    void ShowFinance()
    {
        image_finance.SetTexture("itemicon", moneyType == GOLD ? "item-coin" : "item-gem");
        var player = PlayerDataManager.Instance.Player;
        lbl_finance_num.Value = $"{(moneyType == GOLD ? player?.GoldNum : player?.GemNum) ?? 0}";
    }

    void Refresh(bool firstShow, bool needMove)
    {
        hasTapJoy = ModulePayment.HasOfferWall;
        ShowFinance();
        payIDList = showMore
            ? modulePayment.GetPayIDList(moneyType, out length, isActivity)
            : modulePayment.GetSimplePayIDList(moneyType, out length, isActivity);
        if (!showMore && payIDList.Count < FEW)
        {
            ShowMore();
            return;
        }
        if (firstShow) isTween = new bool[payIDList.Count];
        else Array.Resize(ref isTween, Math.Max(isTween.Length, payIDList.Count));

        gv_pay.Node.SetActive(showMore);
        gv_simple.Node.SetActive(!showMore);
        var list = showMore ? gv_pay : gv_simple;
        list.Show<CommonPayItem>(payIDList.Count, (card, index) => card.SetData(new(payIDList[index], index, this)
        {
            IsGoods = index >= length, IsFirstGoods = index == length, EndsInMore = !showMore && index == payIDList.Count - 1,
            HasOfferWall = hasTapJoy, MoneyType = moneyType, IsShort = !showMore
        }));
        if (needMove) gv_pay.ScrollTo(payIDList.Count > MOST_IN_SIGHT ? payIDList.Count - MOST_IN_SIGHT : 0, payIDList.Count * 120);
    }

    /// <summary>Whether a card still has to fade in. True only once for each card.</summary>
    internal bool ComesUp(int card)
    {
        if (isTween[card]) return false;
        return isTween[card] = true;
    }
}
