namespace Town;

/// <summary>Everything that the game asks of its platform. What a platform doesn't offer does nothing.</summary>
public abstract class PlatformSDK
{
    /// <summary>Takes the values of an answer, in the order in which the platform names them.</summary>
    public delegate void Callback(object?[] values);

    public virtual void Init() { }

    public virtual void SDKLogin() { }

    public virtual void SDKLogout() { }

    [ForScripts] public virtual void SDKExit() => Loop.Quit();

    /// <summary>Leads back to the title, where somebody else can sign in.</summary>
    public virtual void SDKSwitchAccount() { }

    /// <summary>Opens the place where players see and change their account.</summary>
    public virtual void SDKShowUserCenter() { }

    public virtual void SDKReportRoleCreate() { }

    public virtual void SDKReportRoleLogin() { }

    public virtual void SDKReportRoleLevelup() { }

    /// <param name="language">As the platform calls it, see <see cref="SettingManager.VexaLangType"/>.</param>
    public virtual void SDKChangeLanguage(string language) { }

    /// <summary>Begins a purchase. If the store sells it, <see cref="ModulePayment.RechargeCallback"/> is called.</summary>
    /// <param name="ext">What the server is to give for it, see <see cref="ModulePayment.RechargeCallback"/>.</param>
    public virtual void SDKRecharge(string goodsId, string ext, string? name = null, int third = 0) { }

    public virtual void FacebookShare(string imagePath) { }

    [ForScripts] public virtual void FacebookInvite() { }

    /// <summary>Asks for the price in the store, in the player's own currency. The callback gets null if it isn't sold there.</summary>
    public virtual void SDKQueryPrice(string goodsId, Action<string?>? callback) { }

    public virtual void JumptoReview() { }

    /// <param name="callback">Called with "ok" when it has been saved.</param>
    public virtual void SaveToAlbum(string filePath, Action<string>? callback) { }

    [ForScripts] public virtual void GetUnreadMsgCount(Action<int>? callback) { }

    public virtual void ShowSupport(bool showRobot) { }

    public virtual void ShowFAQs(bool showRobot) { }

    // ---- a wall of offers: rewards for things to do

    public virtual bool TapJoyIsAdReady(string placementName) => false;

    public virtual void TapJoyShowAd(string placementName) { }

    public virtual void TapJoySetUserId(string userId) { }

    // ---- what advertisers want to know

    public virtual void GetAdId(Action<string>? callback) { }

    public virtual void AdjustCustomEvent(string token) { }

    [ForScripts] public virtual void AdjustAdRevenue(string source, string jsonStr) { }

    public virtual void AdjustSDKInit() { }

    /// <summary>Opens another program. Returns false if it isn't installed.</summary>
    public virtual bool OpenAppByScheme(string scheme) => false;
}

/// <summary>For a game without any platform behind it: nobody signs in, and pictures are saved nowhere.</summary>
[ForScripts]
public sealed class DebugPlatformSDK : PlatformSDK
{
    public override void Init() => LoginView.s_SetBtnsActive(true);

    public override void SDKSwitchAccount() => moduleView.ShowLoginView().Forget();

    public override void SaveToAlbum(string filePath, Action<string>? callback) => callback?.Invoke("ok");
}
