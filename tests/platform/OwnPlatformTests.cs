/*
 * Puts a hand-written platform in place of the sandbox and takes a sign-in, a price, a purchase
 * and an advert through it. The game sends its requests by name to Call and Ask, and the answers
 * go back through the callback object it handed over. Each answer is given within the request
 * itself, so the game must cope with replies that come before its call returns.
 */
namespace Town.Tests;

/// <summary>Another platform can take the place of the sandbox, and nothing else changes.</summary>
public sealed class OwnPlatformTests : PlatformGame
{
    /// <summary>A store that always sells, and adverts that are over at once.</summary>
    sealed class OwnPlatform(string ticket) : IPlatform
    {
        AndroidVexaPlatformCallBack? _game;

        public List<string> Calls { get; } = [];

        public void Call(string name, object?[] args)
        {
            Calls.Add(name);
            switch (name)
            {
                // This has to be the first request, as the cases below use _game without checking
                // it.
                case "setCallBack": _game = (AndroidVexaPlatformCallBack)args[0]!; break;
                case "sdkInit":
                    _game!._Call("sdkInitResponse", true);
                    _game._Call("adInited", false);
                    break;
                // The ticket is the name of the prepared account, which the game then signs in
                // with.
                case "sdkLogin": _game!._Call("sdkLoginResponse", "ok", ticket, "", ""); break;
                case "sdkRecharge": _game!._Call("sdkRechargeResponse", "ok"); break;
                case "sdkQueryPrice": _game!._Call("sdkQueryPriceResponse", args[0], "€1.23"); break;
                case "adShow":
                    foreach (string step in (string[])["adDisplayed", "adRewarded", "adHidden"]) _game!._Call(step);
                    break;
            }
        }

        public object? Ask(string name, object?[] args) => name == "adReady" ? true : null;
    }

    [Fact]
    public void A_purchase_a_price_and_an_advert_go_through()
    {
        var own = new OwnPlatform("offers");
        // Must be set before Play, which starts the game and with it the sign-in.
        PlatformManager.Outside = own;
        Play("offers");
        string price = "";
        PlatformManager.Instance.PlatformSDK.SDKQueryPrice("5511", text => price = text!);
        var payment = modulePayment;
        string offer = payment.GetPayTimeLimitInfo(false)!.First(static one => one.type == "select").scheduleId;
        PlatformManager.Instance.PlatformSDK.SDKRecharge("5531", $"PayTimeLimit|{offer}|5531");
        bool isSeen = false;
        ModuleAd.PlayAdvert(() => isSeen = true);
        Step(5);
        Assert.Equal((true, "€1.23"), (isSeen, price));
        Assert.Equal(["5531"], payment.GetPayTimeLimitInfo(offer)!.buyIds!); // the other trunk stays on sale
        // Call has no case for "adLoad": the request is only recorded and gets no answer.
        Assert.Contains("adLoad", own.Calls);
    }
}
