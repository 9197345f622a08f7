/*
 * Leads from an advert to its present, and separately shows how spending opens shelves. After the
 * advert, RiftShopAdBuyView reports it to moduleRift and passes its icon's place and size to
 * RiftShopRewardView, where the present flies in, then pulses and shakes until a tap claims it. If
 * the present is already waiting, Show skips the flight. RiftShopSumView fills one RiftShopSumItem
 * for each shelf with a cost limit, and both measure progress by moduleRift.shopCost.
 */
namespace Town;

/// <summary>Offers a present in the rift shop for watching an advert.</summary>
public sealed class RiftShopAdBuyView : LayoutBase
{
    public Node mask, btnClose, btnBuy;
    public Image rawIcon;
    public Text txtRemain;

    public static void Show() => Open<RiftShopAdBuyView>(static view => view.SetData());

    protected override void OnCreated() => btnBuy.OnTap(() => ModuleAd.PlayAdvert(() => Finish().Forget()));

    void SetData()
    {
        rawIcon.ShowGoods(moduleRift.baseTpl.GetAdGoodsTpl(), isBig: true);
        txtRemain.Value = UtilsFunc.I18n("ui.rift.shop.ads.remain", moduleRift.adRemainTimes);
    }

    async Task Finish()
    {
        // If the report yields false, the offer stays open and no present appears.
        if (!await Here(moduleRift.RiftShopAdFinish())) return;
        // This comes before Hide because the flight starts from where the icon stands in this
        // window.
        RiftShopRewardView.ShowAnim(rawIcon);
        Hide();
    }
}

/// <summary>The present for watching an advert. It shakes until the player takes it.</summary>
public sealed class RiftShopRewardView : LayoutBase
{
    const float FLY = 0.6f, PULSE = 1.6f, REST = 2;

    /// <summary>
    /// The turns take 0.5 seconds together and end at 0, so the present stands upright for the 2
    /// seconds of REST.
    /// </summary>
    static readonly (float Angle, float Time)[] Shakes = [(-15, 0.05f), (14, 0.1f), (-12, 0.1f), (9, 0.1f), (-5, 0.1f), (0, 0.05f)];

    /// <summary>Doesn't close the window when it is tapped: only the present does.</summary>
    public Node mask;
    public Image imageBg, rawIcon;

    Color _color;
    Sequence? _tween;

    public static void Show() => Open<RiftShopRewardView>(static view => view.Wait());

    /// <summary>Opens the window, with the present flying in from a picture.</summary>
    public static void ShowAnim(Image icon)
    {
        // Place and size are read at once and not inside the callback, since the window that owns
        // the icon is hidden right after this call.
        var place = icon.Node.Position;
        var size = icon.Node.Rect.Size;
        Open<RiftShopRewardView>(view => view.FlyIn(place, size));
    }

    protected override void OnCreated()
    {
        // The colour as it was laid out. The fades change the alpha of the picture, so OnShow and
        // both fades start out from this copy.
        _color = imageBg.Color;
        rawIcon.OnTap(() => HideAfter(moduleRift.RiftShopAdReward()));
    }

    protected override void CloseByHand() { }

    public override void OnShow()
    {
        // The pulse and the shaking loop without end. They have to be stopped before the values
        // are reset, or they would go on changing them.
        Stop();
        mask.OnTap((Action?)null);
        rawIcon.ShowGoods(moduleRift.baseTpl.GetAdGoodsTpl(), isBig: false);
        rawIcon.Color = Color.White;
        imageBg.Color = _color;
        rawIcon.Node.ResetPlace();
    }

    public override void OnHide() => Stop();

    void Stop()
    {
        _tween?.Kill();
        _tween = null;
        foreach (var picture in (Image[])[imageBg, rawIcon])
        {
            Tweens.Kill(picture);
            Tweens.Kill(picture.Node);
        }
    }

    void FlyIn(Vector3 place, Vector2 size)
    {
        var present = rawIcon.Node;
        present.Position = place;
        // A present 100 wide that comes from an icon 200 wide starts at scale 2, and so looks as
        // large as the icon before it shrinks to 1.
        present.LocalScale = new(size / present.Rect.Size, 1);
        imageBg.Color = _color with { A = 0 };
        // The present can't be taken in flight; Wait turns its taps on again.
        rawIcon.Hits = false;
        present.LocalMove(Vector3.Zero, FLY);
        present.Scale(1, FLY);
        // The background waits for the flight and then takes as long again to appear, so Wait
        // begins after 1.2 seconds.
        imageBg.Fade(_color.A, FLY).SetDelay(FLY).OnComplete(Wait);
    }

    void Wait()
    {
        rawIcon.Hits = true;
        // The alpha swings between its normal value and twice that, at most 1: 0.3 goes up to 0.6,
        // and 0.7 up to 1.
        imageBg.Fade(MathF.Min(1, 2 * _color.A), PULSE).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
        _tween?.Kill();
        _tween = Tweens.Sequence(rawIcon.Node);
        foreach (var (angle, time) in Shakes) _tween.Append(rawIcon.Node.LocalRotate(new(0, 0, angle), time));
        _tween.AppendPause(REST).SetLoops(-1);
    }
}

/// <summary>How much the player has spent in the rift shop, and which shelves that has opened.</summary>
public sealed class RiftShopSumView : LayoutBase
{
    public Node mask, btnClose;
    public Slider sliderProg;
    public RiftShopSumItem[] items;
    public Picture rawCoin;
    public Text txtSum;

    List<RiftShopSumItem> _items = [];

    public static void Show() => Open<RiftShopSumView>(static view => view.SetData());

    protected override void OnCreated()
    {
        // A list of its own, because SetData adds copies of the last item when there are more
        // shelves than items. It therefore needs at least one item laid out.
        _items = [.. items];
        rawCoin.ShowCoin();
    }

    void SetData()
    {
        int spent = moduleRift.shopCost;
        txtSum.Value = $"{spent}";
        // Shelves without a cost are open from the start and have no place on the bar. The rest
        // must be in rising order, as ShareOf measures each from the limit before it.
        TplRiftShopLib[] shelves =
            [.. moduleTpl.riftShopLibs.Where(static shelf => shelf.costLimit >= 1).OrderBy(static shelf => shelf.costLimit)];
        while (_items.Count < shelves.Length) _items.Add(_items[^1].Node.Copy(_items[^1].Node.Parent).Get<RiftShopSumItem>()!);
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.SetActive(i < shelves.Length);
            if (i < shelves.Length) _items[i].SetData(shelves[i]);
        }
        sliderProg.Value = ShareOf(spent, [.. shelves.Select(static shelf => shelf.costLimit)]);
    }

    /// <summary>How far the bar is filled. Each shelf has an equal part of it, however much it takes.</summary>
    public static float ShareOf(int spent, int[] limits)
    {
        if (limits is []) return 0;
        float sum = 0;
        for (int i = 0; i < limits.Length; i++)
        {
            int from = i == 0 ? 0 : limits[i - 1];
            // With limits 100 and 300 and 200 spent, the first shelf gives 1 and the second (200 -
            // 100) / 200 = 0.5, so the bar stands at 1.5 / 2 = 0.75. Shelves further on come out
            // negative and are clamped to 0.
            sum += spent >= limits[i] ? 1 : Math.Clamp((spent - from) / (float)Math.Max(1, limits[i] - from), 0, 1);
        }
        return sum / limits.Length;
    }
}

/// <summary>A shelf, and how much the player has to spend to open it.</summary>
public sealed class RiftShopSumItem : Component
{
    public Node imageTip, imageDone, txtUnlock;
    public Picture rawIcon, rawCoin;
    public Text txtCost;
    public GuildActTipsSimple tips;

    TplRiftShopLib _tpl;

    protected override void OnCreated()
    {
        rawCoin.ShowCoin();
        imageTip.OnTap(() =>
        {
            // Compared at the tap and not remembered from SetData, so the answer follows what has
            // been spent by then.
            if (moduleRift.shopCost >= _tpl.costLimit) moduleView.ShowStaticTipsWithId("ui.rift.shop.cost.added", HUDController.NEWS);
            else tips.Show(imageTip);
        });
    }

    public void SetData(TplRiftShopLib tpl)
    {
        _tpl = tpl;
        bool isOpen = moduleRift.shopCost >= tpl.costLimit;
        imageDone.SetActive(isOpen);
        txtUnlock.SetActive(isOpen);
        txtCost.Value = $"{tpl.costLimit}";
        if (moduleTpl.GetRiftShopGoodsByLib(tpl.libId) is [var first, ..]) rawIcon.ShowGoods(first, isBig: false);
    }
}
