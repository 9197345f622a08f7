using System.Globalization;

namespace Town;

// Plays the store, as Orlo's till. It takes play money from a purse that he refills for free.
public sealed partial class Sandbox
{
    const int LATE = 5000;

    static readonly string[] Orlo = ["faces", "face-orlo"];

    static TplPayGoodsIdMap? Product(string id) => ZOZire.moduleTpl.Row<TplPayGoodsIdMap>(id);

    /// <summary>The sign in front of prices, as for a currency: town money.</summary>
    const string SIGN = "T$";

    static string Number(double amount) => UtilsFunc.Number(amount, "0.00");

    static string Money(double amount) => UtilsFunc.I18n("ui.till.money", Number(amount));

    void Price(string product) => Answer("sdkQueryPriceResponse", product,
        Product(product) is { } row ? SIGN + row.reportPrice.ToString("0.00", CultureInfo.InvariantCulture) : "");

    async Task Sell(string product, string purchase)
    {
        if (OutsideSheet.IsOpen || Product(product) is not { } row || ZOZire.moduleTpl.GetPayGoodsTpl(row.payGoodsId) is not { } goods)
            return;
        if (await Post("purse") is not { } purse) return;
        double left = Left(purse);
        if (left < row.reportPrice)
        {
            if (await OutsideSheet.Ask(new(Orlo, "ui.till.title", UtilsFunc.I18n("ui.till.empty", Money(left)), "ui.till.play",
                        ["ui.till.fill"])) != 0
                    || await Post("refill") is not { } full)
                return;
            left = Left(full);
        }
        string thing = UtilsFunc.I18n(goods.nameId);
        if (await OutsideSheet.Ask(new(Orlo, "ui.till.title",
            UtilsFunc.I18n("ui.till.ask", thing, Money(row.reportPrice), Number(left)), "ui.till.play", ["ui.till.pay"])) != 0)
        {
            Answer("sdkRechargeResponse", "cancelled");
            return;
        }
        var reply = await Post("buy", product, purchase);
        string course = (string?)reply?["course"] ?? StoreMood.REFUSED;
        if (course == StoreMood.NEVER) return;
        if (course == StoreMood.LATE) await Clock.Delay(LATE);
        if (course == StoreMood.REFUSED)
            await OutsideSheet.Ask(new(Orlo, "ui.till.title", UtilsFunc.I18n("ui.till.refused"), "ui.till.play", ["ui.ok"]));
        Answer("sdkRechargeResponse", course == StoreMood.REFUSED ? "failed" : "ok", product, purchase);
        if (course is StoreMood.REFUSED or StoreMood.ENDED) return;
        await Clock.Delay(100); // the game must know of the payment before the goods come
        await Post("deliver");

        static double Left(JObject purse) => ((int?)purse["cents"] ?? 0) / 100.0;
    }
}
