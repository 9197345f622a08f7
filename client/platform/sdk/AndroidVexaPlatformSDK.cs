/*
 * Passes each request to the platform as a name with values, through _Call or, where the result is
 * needed at once, through Ask. A callback at the end of the values is registered with the receiver
 * under the name plus "Response", and the receiver runs it when that answer comes. Login is a
 * chain: Init starts the platform, then SDKLogin gets past the terms and the consent question
 * before it asks for a ticket, and runs again after the consent question or a late start. Prices
 * are cached by product.
 */
namespace Town;

/// <summary>Turns what the game asks of its platform into calls by name, and handles the answers.</summary>
public sealed class AndroidVexaPlatformSDK : PlatformSDK
{
    const string OK = "ok";

    /// <summary>The store's prices by product. Two kinds of goods may be the same product there.</summary>
    readonly Dictionary<string, string> _priceCache = [];

    /// <summary>
    /// Callers waiting for a price, one per product. Each leaves when its answer comes.
    /// </summary>
    readonly Dictionary<string, Action<string?>> _dictCallback = [];

    AndroidVexaPlatformCallBack mCallBack = new();
    bool _initSuccess;

    static IPlatform ActivityInstance => PlatformManager.Outside;

    static RespGameInit.Account? Account => moduleUser?.account;

    /// <param name="args">A callback at the end isn't passed on, but called with the answer.</param>
    public void _Call(string name, params object?[]? args)
    {
        args ??= [];
        Log.Info($"Call android SDK function: {name}({string.Join(",", args)})");
        if (args is [.., Callback callback])
        {
            // Registered before the call, so that no answer can come too early. "sdkLogin" waits
            // for "sdkLoginResponse", and a later call of the same name replaces the callback.
            mCallBack.SetCallback(name + "Response", callback);
            args = args[..^1];
        }
        ActivityInstance.Call(name, args);
    }

    static object? Ask(string name, params object?[] args) => ActivityInstance.Ask(name, args);

    // ---- who plays

    /// <summary>Opens the title. Players who have agreed to the terms before go straight on into the game.</summary>
    public override void Init()
    {
        // A fresh receiver knows none of the earlier callbacks. It must be handed over before
        // "sdkInit", or the answer would go to the old one.
        mCallBack = new();
        _Call("setCallBack", mCallBack);
        LoginView.s_SetBtnsActive(show: false, () => _Call("sdkInit", (Callback)(answer =>
        {
            _initSuccess = answer is [true, ..];
            SDKLogin();
        })));
        ModuleSDK.GetDeviceAdId();
    }

    public override void SDKLogin()
    {
        if (Preferences.GetInt(UserAgreementView.ANSWER) != 1)
        {
            LoginView.s_SetBtnsActive(true);
            GUIManager.Instance.ShowLayout(LayoutType.UserAgreementView);
            return;
        }
        // The player's choice leads back here through the callback. The question is marked as done
        // before it is shown, so the second run gets past this point.
        if (moduleSDK.CheckAndShowGDPRView(SDKLogin))
        {
            LoginView.s_SetBtnsActive(true);
            return;
        }
        if (_initSuccess) ModuleUpdate.ReportStartupInfo("调用SDK登录");
        LoginView.s_SetBtnsActive(false);
        // Without a successful start, "sdkInit" is tried once more. Success runs the whole method
        // again, failure gives the buttons back, so a platform that won't start isn't asked in a
        // loop.
        if (_initSuccess) _Call("sdkLogin", (Callback)OnLogin);
        else _Call("sdkInit", (Callback)(answer =>
        {
            _initSuccess = answer is [true, ..];
            if (_initSuccess) SDKLogin();
            else LoginView.s_SetBtnsActive(true);
        }));
    }

    static void OnLogin(object?[] answer)
    {
        // Needs "ok" and at least three more values. The sandbox sends "ok", the ticket and two
        // empty texts.
        if (answer is [OK, var ticket, var token, var name, ..])
        {
            LoginView.s_SDKLogin($"{ticket}", $"{token}", $"{name}");
            return;
        }
        moduleView.ShowStaticTipsWithId(CommonTexts.NO_ANSWER);
        LoginView.s_SetBtnsActive(true);
    }

    public override void SDKLogout() => _Call("sdkLogout", (Callback)(static answer =>
    {
        if (answer is [true, ..]) moduleView.ShowLoginView().Forget();
    }));

    public override void SDKSwitchAccount() => _Call("sdkSwitchAccount", (Callback)(static answer => ChangeTo(answer).Forget()));

    static async Task ChangeTo(object?[] answer)
    {
        if (answer is not [OK, var ticket, var token, var name, ..]) return;
        await moduleView.ShowLoginView();
        LoginView.s_SDKLogin($"{ticket}", $"{token}", $"{name}");
    }

    public override void SDKShowUserCenter() => _Call("sdkShowUserCenter");

    public override void SDKReportRoleCreate() => _Call("sdkReportRoleCreate", $"{Account?.svrId}", Account?.gId, Account?.name);

    public override void SDKChangeLanguage(string language) => _Call("sdkChangeLanguage", language);

    // ---- the store

    static string? ProductOf(string goodsId) => moduleTpl.GetPayGoodsIdMapTpl($"{goodsId}.android.en")?.id;

    public override void SDKRecharge(string goodsId, string ext, string? name = null, int third = 0)
    {
        // Goods "12" are looked up as "12.android.en". Without such a row, nothing is asked of the
        // platform.
        if (ProductOf(goodsId) is not { } product)
            Log.Error($"payGoodsId {goodsId} with platform android and os en NOT FOUND in PayGoodsIdMapTemplate");
        else if (moduleTpl.GetPayGoodsTpl(goodsId) is not null)
            _Call("sdkRecharge", $"{Account?.svrId}", product, ext, (Callback)(answer =>
            {
                // Any other first value, such as "cancelled" or "failed", ends the purchase here
                // without goods.
                if (answer is not [OK, ..]) return;
                // Another purchase may have begun meanwhile. If the store says what it has sold, that counts.
                if (answer is [_, string sold, string what] && moduleTpl.Row<TplPayGoodsIdMap>(sold) is { } row)
                    modulePayment.RechargeCallback(row.payGoodsId, what);
                else modulePayment.RechargeCallback(goodsId, ext);
            }));
    }

    public override void SDKQueryPrice(string goodsId, Action<string?>? callback)
    {
        if (ProductOf(goodsId) is not { } product)
        {
            callback?.Invoke(null);
            return;
        }
        if (_priceCache.TryGetValue(product, out string? known))
        {
            Log.Info($"use cache price for {product}");
            callback?.Invoke(known);
            return;
        }
        // Kept by product, not captured below, because all queries share one callback name. If A
        // is asked and then B, the callback registered for B also handles the answer for A, and
        // finds A's caller here.
        if (callback is not null) _dictCallback[product] = callback;
        Log.Info($"try to call api sdkQueryPrice for {product}");
        _Call("sdkQueryPrice", product, (Callback)(answer =>
        {
            if (answer is not [string asked, var price, ..]) return;
            // An empty price isn't cached, so the next query asks again, but the waiting caller
            // still gets it.
            if (price is string { Length: > 0 } text) _priceCache[asked] = text;
            if (_dictCallback.Remove(asked, out var waiting)) waiting(price as string);
        }));
    }

    public override void JumptoReview() => _Call("jumpToReview");

    // ---- sharing and help

    public override void FacebookShare(string imagePath) => _Call("facebookSharePhoto", imagePath);

    public override void FacebookInvite() => _Call("facebookInvite", (Callback)(static _ => { }));

    public override void SaveToAlbum(string filePath, Action<string>? callback) => _Call("saveToAlbum", filePath, Text(callback));

    public override void GetUnreadMsgCount(Action<int>? callback) => _Call("getUnreadMsgCount", (Callback)(answer =>
    {
        if (answer is [int count, ..]) callback?.Invoke(count);
    }));

    public override void ShowSupport(bool showRobot) => _Call("showSupport", Support(showRobot));

    public override void ShowFAQs(bool showRobot) => _Call("showFAQs", Support(showRobot));

    /// <summary>What the support gets to know: who the player is, and how far they have come.</summary>
    static object?[] Support(bool showRobot)
    {
        // moduleUser must be loaded here, while a missing account only gives an empty name.
        return [$"{moduleNet.serverId}", moduleUser.userId, Account?.name ?? "", moduleUser.GetLevel(),
            moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY), moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY), "", showRobot];
    }

    /// <summary>
    /// An answer without values becomes an empty text, as null does.
    /// </summary>
    static Callback Text(Action<string>? callback) => answer => callback?.Invoke($"{answer.FirstOrDefault()}");

    // ---- advertisers

    public override bool TapJoyIsAdReady(string placementName) => Ask("TapJoyIsAdReady", placementName) is true;

    public override void TapJoyShowAd(string placementName) => _Call("TapJoyShowAd", placementName);

    /// <summary>
    /// The sandbox has no case for this name, so it only notes the call in its report file.
    /// </summary>
    public override void TapJoySetUserId(string userId) => _Call("TapJoySetUserId", userId);

    public override void GetAdId(Action<string>? callback) => _Call("getGAID", Text(callback));

    public override void AdjustCustomEvent(string token) => _Call("adjustCustomEvent", token);

    public override void AdjustAdRevenue(string source, string jsonStr) => _Call("adjustAdRevenue", source, jsonStr);

    // ---- other games on this machine

    public override bool OpenAppByScheme(string scheme) => Ask("openAppByScheme", scheme) is true;

    /// <summary>
    /// Anything but bytes becomes null, as when the sandbox finds no file yet.
    /// </summary>
    [ForScripts] public byte[]? ReadProvider(string provider) => Ask("readProvider", provider) as byte[];

    /// <summary>
    /// The data must stay second, where the sandbox reads it.
    /// </summary>
    [ForScripts] public bool WriteProvider(string provider, byte[] data) => Ask("writeProvider", provider, data) is true;
}
