using System.Globalization;
using static Town.RespPayTimeLimit;

namespace Town;

/// <summary>The window of offers that end soon. It shows one of three panels: a choice of two, a chain, or all single packs.</summary>
public sealed class PayTimeLimitView : LayoutBase
{
    const int PACKS = QMConfig.PAYTIMELIMIT_VIEW_TYPE_COMBINE, SINGLE = QMConfig.PAYTIMELIMIT_VIEW_TYPE_NORMAL;

    /// <summary>Windows that may open above an offer that came by itself. Any other window closes it.</summary>
    static readonly LayoutType[] ignoredViews =
    [
        LayoutType.PayTimeLimitView, LayoutType.ClaimRewardsView, LayoutType.CostGemConfirmView, LayoutType.ConfirmView,
        LayoutType.ItemTipsView, LayoutType.ItemTipsWithGoView, LayoutType.CommonTipsView, LayoutType.CommonRewardTipsView,
        LayoutType.CommonHorizontalTipsView, LayoutType.CommonHorizontalRewardTipsView, LayoutType.CommonChestRewardAnimView,
        LayoutType.CropsInfoView, LayoutType.CropsTipsInfoView, LayoutType.NPCAssistantView, LayoutType.ShowBuildingView
    ];

    public PayTimeLimitSelectView selectView;
    public PayContinuityView continuityView;
    public PayMultiView multiView;
    public Node mask;

    int _index, view_type;
    Action? _onHide;
    bool _hasCombine, _isAutoReopen;
    RespPayTimeLimit.Info? _info;

    static bool InGuildMine => moduleMap.IsNearDreams();

    public override bool HideMainMenu => true;

    /// <param name="index">Which of the two buttons of the main menu it belongs to.</param>
    /// <param name="isAutoReopen">Whether it opens by itself. Then it closes as soon as the player opens another window.</param>
    public static void Show(int index, Action? onHide, bool isAutoReopen) =>
        Open<PayTimeLimitView>(view => view.SetData(index, onHide, isAutoReopen),
            asset: modulePayment.GetPayTimeInfoByIndex(index, InGuildMine)?.uiPrefab is { Length: > 0 } own
                ? own : nameof(PayTimeLimitView));

    public override void OnShow()
    {
        Listen(modulePayment, ModulePayment.EVENT_PAYMENT_UPDATE, EventPayTimeLimitUpdate);
        Listen(EventConfig.EVENT_UI_SHOW, EventUIShow);
    }

    public override void OnHide()
    {
        var onHide = _onHide;
        _onHide = null;
        _isAutoReopen = false;
        modulePayment.ResetCheck();
        onHide?.Invoke();
    }

    public void SetData(int index, Action? onHide, bool isAutoReopen)
    {
        _onHide = onHide;
        _isAutoReopen = isAutoReopen;
        modulePayment.SetPayTimeLimitOpenTime();
        _hasCombine = modulePayment.GetCombineInfoList(InGuildMine).Count > 0;
        bool showsPacks = _hasCombine && index == 0;
        view_type = showsPacks ? PACKS : SINGLE;
        multiView.Node.SetActive(showsPacks);
        selectView.Node.SetActive(false);
        continuityView.Node.SetActive(false);
        if (showsPacks)
        {
            multiView.SetData();
            return;
        }
        _index = _hasCombine ? 0 : index;
        _info = Single;
        if (_info is not { } offer)
        {
            Hide();
            return;
        }
        switch (modulePayment.GetLimitType(offer.scheduleId, InGuildMine))
        {
            case ModulePayment.PayTimeLimitType.select:
                selectView.Node.SetActive(true);
                selectView.SetData(offer);
                break;
            case ModulePayment.PayTimeLimitType.continuity:
                continuityView.Node.SetActive(true);
                continuityView.SetData(_index);
                break;
            default:
                Hide();
                break;
        }
        modulePayment.OpenPayTimeLimitInterface(offer.scheduleId, offer.tplIds).Forget();
    }

    RespPayTimeLimit.Info? Single => modulePayment.GetPayTimeLimitInfo(InGuildMine)?.ElementAtOrDefault(_index);

    void EventPayTimeLimitUpdate()
    {
        bool stays = view_type == PACKS ? modulePayment.GetCombineInfoList(isGuildMine: false).Count > 0
            : Single is { } now && (now.type == CHAIN || (now.scheduleId == _info?.scheduleId && now.status == RUNNING));
        if (!stays) Expire();
        else if (view_type == SINGLE && Single is { type: not CHAIN } offer) selectView.SetData(offer); // one of two was bought
    }

    void EventUIShow(object?[] param)
    {
        if (_isAutoReopen && param is [LayoutData { layout_type: var opened }, ..] && opened != GUIManager.Instance.MainMenuType
                && !ignoredViews.Contains(opened))
            Hide();
    }

    // ---- what all panels have in common

    /// <summary>Shows the price of a pack in gems or money, and what its contents would cost one by one.</summary>
    public static void ShowPrice(TplPayTimeLimit tpl, Node gemNode, Text textGemPrice, Text textPrice, Text textOldPrice)
    {
        bool costsGems = tpl.payGoodsId == "";
        gemNode.SetActive(costsGems);
        textPrice.Node.SetActive(!costsGems);
        textOldPrice.Node.SetActive(tpl.discount is > 0 and < 100);
        if (costsGems)
        {
            textGemPrice.Value = $"{tpl.superMoney}";
            if (tpl.discount > 0) textOldPrice.Value = $"{(tpl.superMoney * 100 + tpl.discount - 1) / tpl.discount}";
        }
        else
            StorePrice.Show(textPrice, tpl.payGoodsId,
                price => { if (FullPrice(price, tpl.discount) is { } full) textOldPrice.Value = full; });
    }

    /// <summary>The price without the discount; null if there is no discount, or no number in the price.</summary>
    public static string? FullPrice(string price, int discount)
    {
        if (discount <= 0) return null;
        try
        {
            string full = (UtilsFunc.GetFinanceValue(price) / discount * 100).ToString("#,0.00", CultureInfo.InvariantCulture);
            return UtilsFunc.Price(UtilsFunc.GetFinanceSign(price) + (full.EndsWith(".00", StringComparison.Ordinal) ? full[..^3] : full));
        }
        catch (FormatException failure)
        {
            Log.Error($"显示价格时出现异常：price={price}, stacktrace={failure.StackTrace}");
            return null;
        }
    }

    /// <summary>Shows who stands beside an offer. The pack may name somebody, and their size.</summary>
    internal static void ShowWho(Picture picture, string[]? npcIcon, string otherwise)
    {
        bool isNamed = npcIcon is { Length: > 1 };
        picture.SetTexture(isNamed ? npcIcon![0] : "faces", isNamed ? npcIcon![1] : otherwise);
        picture.Node.LocalScale = new(isNamed && npcIcon is [_, _, var size]
                && float.TryParse(size, CultureInfo.InvariantCulture, out float scale)
            ? new Vector2(scale)
            : Vector2.One, 1);
    }

    internal static string TimeLeft(RespPayTimeLimit.Info offer) => UtilsFunc.formatH2M2S2Timer(Math.Max(0, offer.endTime.ToInt() - Now));
}
