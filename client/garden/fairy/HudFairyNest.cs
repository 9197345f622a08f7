namespace Town;

/// <summary>The panel over the nest: how many fairies live there, how many sleep and for how long, and buttons that wake them.</summary>
public sealed class HudFairyNest : PassingHud
{
    public Node obj_tips, obj_cd, btn_speed_gem, btn_speed_ad, iconLoading, iconAd;
    public Slider cd_slider;
    public Text txt_timer, txt_gem_cost, txt_fairy_rest_count, txt_fairy_count;

    int _adLeftCount;
    GemCountdown _rest;

    protected override void OnCreated()
    {
        _rest = new(txt_timer, txt_gem_cost, GetSpeedupCostGem);
        obj_cd.SetActive(false);
        obj_tips.SetActive(false);
        btn_speed_gem.OnTap(() =>
        {
            if (moduleNet.IsWaiting<ReqSpeedUpFairyRest>()) return; // this one is as good as awake, and the next costs more
            CostGemConfirmView.ShowHurry(_rest.Price, _rest.Left, () => WakeForGems().Forget());
        });
        btn_speed_ad.OnTap(() =>
        {
            if (moduleSDK.IsAdRewardReady()) GardenFairySpeedView.Show(Watch);
            else moduleView.ShowStaticTipsWithId("ui.ad.tips.notready");
        });
        RefreshBar();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, OnNews);
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, OnNews);
        OnNews();
    }

    protected override Node Label => obj_tips;

    void OnNews()
    {
        RefreshTips();
        RefreshBar();
    }

    public void ShowTips()
    {
        RefreshTips();
        obj_tips.SetActive(true);
        obj_tips.Grow();
    }

    public void RefreshTips() => txt_fairy_count.Value = $"{moduleGarden.GetFairyCount()}({moduleGarden.GetFairyRestCount()})";

    public void RefreshBar()
    {
        RefreshTimer();
        _adLeftCount = moduleGarden.GetBaseData()?.advertisementSpeedUpCount ?? _adLeftCount;
        int resting = moduleGarden.GetFairyRestCount();
        txt_fairy_rest_count.Value = $"({resting})";
        obj_cd.SetActive(resting > 0);
        btn_speed_gem.SetActive(resting > 0);
        btn_speed_ad.SetActive(resting > 0 && resting >= moduleGarden.GetFairyCount() && _adLeftCount > 0 && moduleUser.IsAdOpen());
    }

    public void RefreshTimer()
    {
        int left = moduleGarden.GetFairyRemainTime();
        _rest.ShowLeft(left);
        cd_slider.Value = Settings.FairyRestTime == 0 ? 0 : Math.Clamp(1 - left / (float)Settings.FairyRestTime, 0, 1);
    }

    /// <summary>The gems for waking the fairy with the least time left. They get fewer as it sleeps.</summary>
    public int GetSpeedupCostGem(int remainTime) => Gardening.HurryPrice(remainTime, Settings.FairyRestTime, Settings.FairySpeedUpRestCost);

    protected override void Update()
    {
        if (!obj_cd.ActiveSelf) return;
        RefreshTimer();
        if (!btn_speed_ad.ActiveSelf) return;
        bool isReady = moduleSDK.IsAdRewardReady();
        iconAd.SetActive(isReady);
        iconLoading.SetActive(!isReady);
    }

    async Task WakeForGems()
    {
        await Here(moduleGarden.SpeedUpFairyRest("superMoney"));
        RefreshBar();
    }

    /// <summary>Shows an advert, after which all fairies are awake.</summary>
    void Watch() => moduleAd.WatchStaticAd(() =>
    {
        btn_speed_ad.SetActive(false);
        if (moduleGarden.GetFairyRestCount() > 0) // else they woke up during the film
            moduleGarden.SpeedUpFairyRest("advertisement").Forget();
    });
}

/// <summary>Asks whether an advert may wake the fairies.</summary>
public sealed class GardenFairySpeedView : LayoutBase
{
    public Node mask, btn_close, btn_ok;

    Action? func_ok;

    public static void Show(Action ok) => Open<GardenFairySpeedView>(view => view.func_ok = ok);

    protected override void OnCreated() => btn_ok.OnTap(OnClickOK);

    /// <summary>Takes the question back as soon as they are awake without it.</summary>
    public override void OnShow() => Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, () =>
    {
        if (moduleGarden.GetFairyRestCount() == 0) Expire();
    });

    public void OnClickOK()
    {
        Hide();
        func_ok?.Invoke();
    }
}
