namespace Town;

// Rewarded adverts: those of a network, or the game's own, as the server says for each account.
public sealed partial class ModuleSDK
{
    const int SHORTEST_RETRY = 10, LONGEST_RETRY = 30;
    const string AGREEMENT = "GDPR_Agreement";

    /// <summary>Gives the reward of the advert that is on the screen.</summary>
    Action? _rewardAdCb;

    bool _rewardAdOpened, _rewardAdReward, _isAppLovinSDKInited, _needLoadAdOnInit, _needGDPRConfirm, _adSDKInited;
    string _lastAdUrl = "";

    static void Debug(string text) => Log.Info($"~~~~~~~~~~~~~~~~~~~~~~~~ {text}");

    /// <summary>Listens to the network of adverts, and starts it.</summary>
    public void InitializeAppLovinSDK()
    {
        _needGDPRConfirm = false;
        AdNetwork.Inited += OnAdInited;
        AdNetwork.Loaded += OnAdLoaded;
        AdNetwork.LoadFailed += OnAdLoadFailed;
        AdNetwork.Displayed += OnAdShowed;
        AdNetwork.DisplayFailed += OnAdShowFailed;
        AdNetwork.Clicked += OnAdClicked;
        AdNetwork.Paid += OnAdPaid;
        AdNetwork.Rewarded += OnAdRewarded;
        AdNetwork.Hidden += OnAdClosed;
        AdNetwork.Begin();
    }

    void LeaveAdverts()
    {
        AdNetwork.Inited -= OnAdInited;
        AdNetwork.Loaded -= OnAdLoaded;
        AdNetwork.LoadFailed -= OnAdLoadFailed;
        AdNetwork.Displayed -= OnAdShowed;
        AdNetwork.DisplayFailed -= OnAdShowFailed;
        AdNetwork.Clicked -= OnAdClicked;
        AdNetwork.Paid -= OnAdPaid;
        AdNetwork.Rewarded -= OnAdRewarded;
        AdNetwork.Hidden -= OnAdClosed;
    }

    void OnAdInited(bool mustAsk)
    {
        int answer = Preferences.GetInt(AGREEMENT, -1);
        if (!mustAsk) Debug("the player needn't be asked for consent");
        else if (answer < 0) _needGDPRConfirm = true;
        else SetAdConsent(answer != 0);
        _isAppLovinSDKInited = true;
        PlatformManager.Instance.PlatformSDK.AdjustSDKInit();
        if (_needLoadAdOnInit) LoadAppLovinRewardedAd();
    }

    static void OnAdLoaded() => Debug("advert loaded");

    static void OnAdClicked() => Debug("advert clicked");

    static void OnAdPaid() => Debug("advert paid");

    void OnAdLoadFailed(string message)
    {
        Log.Warning($"no advert: {message}");
        TimerManager.Instance.DelayCallFunc(_ => { if (!_destroyed) LoadAppLovinRewardedAd(); },
            Luck.Dice().Next(SHORTEST_RETRY, LONGEST_RETRY));
    }

    void OnAdShowed() => (_rewardAdOpened, _rewardAdReward) = (true, false);

    void OnAdShowFailed()
    {
        LoadAppLovinRewardedAd();
        if (moduleView?.GetLayout(LayoutType.LoadingAdView) is LoadingAdView waiting) waiting.isWaiting = true;
    }

    /// <summary>The reward is only given when the advert has left the screen.</summary>
    void OnAdRewarded()
    {
        _rewardAdReward = _rewardAdOpened;
        if (!_rewardAdOpened) CallRewadAdCb();
    }

    void OnAdClosed()
    {
        LoadAppLovinRewardedAd();
        _rewardAdOpened = false;
        if (!_rewardAdReward) return;
        _rewardAdReward = false;
        CallRewadAdCb();
    }

    void CallRewadAdCb() => TaskManager.instance.OrNull()?.AddMainThreadTasks(() =>
    {
        if (_rewardAdCb is not { } reward) return;
        Log.Info("call RewardAd Callback");
        _rewardAdCb = null;
        reward();
    });

    static void LoadAppLovinRewardedAd()
    {
        Debug("load an advert");
        AdNetwork.Load();
    }

    // ---- getting ready

    /// <summary>To be called with each login and each new level, as there are only adverts from a certain level on.</summary>
    public void InitAdSDK()
    {
        Log.Info("call InitAdSDK");
        if (IsPoolMemDevice()) Log.Info("Not init because of pool memory");
        else if (moduleUser.GetLevel() < Settings.AdMinLevel)
            Log.Info("Not init because of low level");
        else if (moduleUser.GetAdStatus() != QMConfig.AD_STATUS_NORMAL)
        {
            Log.Info("Preload Video AD");
            _PreloadVideoAd().Forget();
        }
        else if (!_adSDKInited)
        {
            _adSDKInited = true;
            Log.Info("Init AdvertisingSDK");
            _InitAdvertisingSDK();
        }
    }

    void _InitAdvertisingSDK()
    {
        Log.Info("call _InitAdvertisingSDK");
        if (_isAppLovinSDKInited) LoadAppLovinRewardedAd();
        else _needLoadAdOnInit = true;
    }

    async Task _PreloadVideoAd()
    {
        await FindFilm();
        if (_lastAdUrl != "" && !_destroyed) VideoAdPlayer.instance?.Preload(_lastAdUrl, null);
    }

    /// <summary>Asks the server for the address of an advert. Without an answer, the last one is kept.</summary>
    async Task FindFilm()
    {
        if (await moduleNet.PostsAsync(QMConfig.URLS_ADS, new { }) is { } reply && (int?)reply["err"] == 0
                && (string?)reply["url"] is { } url)
            _lastAdUrl = url;
    }

    // ---- showing one

    public bool IsAdRewardReady() =>
        moduleUser.GetAdStatus() == QMConfig.AD_STATUS_INTERNAL ? VideoAdPlayer.instance is { preloaded: true } : AdNetwork.IsReady;

    /// <param name="sdk">Whether to show one from the network, rather than one of the game's own.</param>
    /// <param name="onRewarded">Called once, and only if the player has earned the reward.</param>
    public async void ShowRewardAd(bool sdk, Action onRewarded)
    {
        Log.Info("call ShowRewardAd");
        if (IsPoolMemDevice() || !moduleUser.IsAdSDKEnabled()) Log.Info("pool memory or sdk not enabled");
        else if (sdk) ShowSDKRewardAd(onRewarded);
        else
        {
            await FindFilm();
            if (_lastAdUrl != "" && !_destroyed) ShowSelfRewardAd(_lastAdUrl, onRewarded);
        }
    }

    public void ShowSDKRewardAd(Action onRewarded)
    {
        Log.Info("call ShowSDKRewardAd");
        if (!AdNetwork.IsReady)
        {
            Debug("there is no advert");
            return;
        }
        _rewardAdCb = onRewarded;
        AdNetwork.Show();
    }

    public void ShowSelfRewardAd(string url, Action onRewarded) =>
        VideoAdPlayer.instance?.Preload(url, () => VideoAdPlayer.instance?.Show(onRewarded));

    [ForScripts] public void ShowRewardTest() => AdNetwork.ShowDebugger();

    // ---- may adverts know who is watching?

    static void SetAdConsent(bool agrees)
    {
        Log.Info($"the player agrees to personal adverts: {agrees}");
        AdNetwork.SetConsent(agrees);
    }

    /// <summary>Asks the player, if that is still necessary. Returns whether they are being asked; then <paramref name="onClose"/> follows
    /// the answer.</summary>
    public bool CheckAndShowGDPRView(Action? onClose)
    {
        if (!_needGDPRConfirm) return false;
        _needGDPRConfirm = false;
        if (Preferences.GetInt(AGREEMENT, -1) is >= 0 and var answer)
        {
            SetAdConsent(answer != 0);
            return false;
        }
        GDPRAgreementView.Show(agrees =>
        {
            Preferences.Set(AGREEMENT, agrees ? 1 : 0);
            SetAdConsent(agrees);
            onClose?.Invoke();
        });
        return true;
    }
}
