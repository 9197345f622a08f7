/*
 * Plays the store's half of a price query and of a purchase. Price answers from the product table
 * alone. Sell asks the player, posts "buy" to the server, and lets the course in the reply decide
 * what the game hears and whether "deliver" follows.
 */
using System.Globalization;

namespace Town;

// Plays the store, which takes play money.
public sealed partial class Sandbox
{
    const int LATE = 5000;

    static readonly string[] Orlo = ["faces", "face-orlo"];

    static TplPayGoodsIdMap? Product(string id) => moduleTpl.Row<TplPayGoodsIdMap>(id);

    /// <summary>The sign in front of prices, as for a currency: town money.</summary>
    const string SIGN = "T$";

    /// <summary>
    /// An unknown product is answered with an empty price, so the caller still hears back.
    /// </summary>
    void Price(string product) => Answer("sdkQueryPriceResponse", product,
        Product(product) is { } row ? SIGN + row.reportPrice.ToString("0.00", CultureInfo.InvariantCulture) : "");

    async Task Sell(string product, string purchase)
    {
        if (OutsideSheet.IsOpen || Product(product) is not { } row || moduleTpl.GetPayGoodsTpl(row.payGoodsId) is not { } goods) return;
        string price = UtilsFunc.I18n("ui.till.money", UtilsFunc.Number(row.reportPrice, "0.00"));
        if (!await OutsideSheet.Ask(new(Orlo, "ui.till.title", UtilsFunc.I18n("ui.till.ask", UtilsFunc.I18n(goods.nameId), price),
                "ui.till.play", "ui.till.pay")))
        {
            Answer("sdkRechargeResponse", "cancelled");
            return;
        }
        var reply = await Post("buy", product, purchase);
        // A lost reply, or one without a course, counts as refused, so nothing is delivered then.
        string course = (string?)reply?["course"] ?? StoreMood.REFUSED;
        if (course == StoreMood.NEVER) return;
        if (course == StoreMood.LATE) await Clock.Delay(LATE);
        if (course == StoreMood.REFUSED)
            await OutsideSheet.Ask(new(Orlo, "ui.till.title", UtilsFunc.I18n("ui.till.refused"), "ui.till.play", "ui.ok"));
        Answer("sdkRechargeResponse", course == StoreMood.REFUSED ? "failed" : "ok", product, purchase);
        // An ended purchase was answered with "ok", yet "deliver" isn't posted for it.
        if (course is StoreMood.REFUSED or StoreMood.ENDED) return;
        await Clock.Delay(100); // the game must know of the payment before the goods come
        await Post("deliver");
    }
}
