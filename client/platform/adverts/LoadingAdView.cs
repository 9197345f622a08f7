namespace Town;

/// <summary>Waits for an advert. If that takes too long, the player gets its reward without one.</summary>
public sealed class LoadingAdView : LayoutBase
{
    const float HOP = 0.3f, CYCLE = 1.4f;

    public Node mask, btn_cancel, obj_collect, btn_collect;
    public Text txt_countdown;
    public Node star_1, star_2, star_3, star_1_target, star_2_target, star_3_target;

    /// <summary>Whether it is still waiting. Set again if an advert couldn't be shown.</summary>
    public bool isWaiting;

    int remainTime, endTime;
    Action? _onFinish;

    /// <param name="onFinish">Gives the reward of the advert.</param>
    public static void Show(Action? onFinish) => Open<LoadingAdView>(view => view.SetData(onFinish));

    protected override void OnCreated()
    {
        Hop(star_1, star_1_target, 0);
        Hop(star_2, star_2_target, 0.2f);
        Hop(star_3, star_3_target, 0.3f);

        static void Hop(Node star, Node target, float delay)
        {
            var from = star.LocalPosition;
            var to = target.LocalPosition;
            var hops = Tweens.Sequence(star);
            hops.Append(Tweens.Value(star, HOP, () => star.LocalPosition, place => star.LocalPosition = place, to).SetDelay(delay));
            hops.Append(Tweens.Value(star, HOP, () => star.LocalPosition, place => star.LocalPosition = place, from));
            hops.AppendPause(CYCLE - 2 * HOP - delay);
            hops.SetLoops(-1);
        }
    }

    public override void OnShow()
    {
        obj_collect.SetActive(false);
        txt_countdown.Value = UtilsFunc.formatH2M2S2Timer(ModuleAd.AD_MAX_WAIT_TIME);
        btn_cancel.OnTap(Hide);
    }

    public override void OnHide()
    {
        isWaiting = false;
        remainTime = endTime = 0;
        _onFinish = null;
    }

    public void SetData(Action? onFinish)
    {
        isWaiting = true;
        _onFinish = onFinish;
        remainTime = ModuleAd.AD_MAX_WAIT_TIME;
        endTime = Now + remainTime;
        btn_collect.OnTap(Finish);
    }

    void Finish()
    {
        var reward = _onFinish;
        _onFinish = null;
        Hide();
        reward?.Invoke();
    }

    protected override void Update()
    {
        txt_countdown.Node.SetActive(isWaiting); // after an advert that was closed early, there is nothing to wait for
        if (_onFinish is null || endTime == 0 || !isWaiting) return;
        remainTime = endTime - Now;
        txt_countdown.Value = UtilsFunc.formatH2M2S2Timer(Math.Max(0, remainTime));
        if (remainTime < 1)
        {
            isWaiting = false;
            obj_collect.SetActive(true);
        }
        else if (moduleUser.IsAdOpen() && moduleSDK.IsAdRewardReady())
        {
            isWaiting = false;
            var reward = _onFinish; // kept, as losing the connection during the advert closes this window
            ModuleAd.PlayAdvert(() =>
            {
                Hide();
                reward();
            });
        }
    }
}
