using System.Globalization;
using System.Text.RegularExpressions;

namespace Town;

public static partial class UtilsFunc
{
    /// <summary>"3/5", in red while there are too few.</summary>
    public static string OutOf(int owned, int needed) => owned < needed ? $"<color=#FF8736>{owned}/{needed}</color>" : $"{owned}/{needed}";

    static readonly string[] numSuffix = ["", "K", "M", "B", "T", "Q"];

    /// <summary>"999", "1.9K", "2.1B": the second decimal is cut, never rounded.</summary>
    public static string GetNumText(int likeCount)
    {
        if (likeCount <= 999) return likeCount.ToString(CultureInfo.InvariantCulture);
        var (unit, suffix) = likeCount switch
        {
            <= 999_999 => (1e3, "K"),
            <= 999_999_999 => (1e6, "M"),
            _ => (1e9, "B")
        };
        string text = (likeCount / unit).ToString("#0.000", CultureInfo.InvariantCulture)[..^2];
        return (text.EndsWith(".0", StringComparison.Ordinal) ? text[..^2] : text) + suffix;
    }

    /// <param name="type">0: from four characters on in the biggest unit that leaves one to three digits; 1: the smallest that leaves at
    /// most <paramref name="digit"/>.</param>
    public static string ConvertNumToShortForm(long num, int type = QMConfig.NUM_CONVERT_SHORTEST, int digit = 0)
    {
        string plain = num.ToString(CultureInfo.InvariantCulture);
        int power = type switch
        {
            QMConfig.NUM_CONVERT_SHORTEST => (plain.Length - 1) / 3,
            QMConfig.NUM_CONVERT_LONGEST => Math.Max(0, (plain.Length - digit + 2) / 3),
            _ => 0
        };
        if (power == 0) return plain;
        power = Math.Min(power, numSuffix.Length - 1);
        return (num / MathF.Pow(1000, power)).ToString("#,0.#", CultureInfo.InvariantCulture) + numSuffix[power];
    }

    // ---- discounts: what is said is the share that is paid, or in Chinese its tenths

    public static string GetDiscountString(int discount) => I18n("ui.discount", Discount(discount));

    public static string GetDiscountStringSmall(int discount) => I18n("ui.discount.small", Discount(discount));

    static string Discount(int discount) => ZOZire.moduleLang.type is LanguageEnum.zh or LanguageEnum.zh_TW
        ? (discount / 10f).ToString("G2", CultureInfo.InvariantCulture)
        : $"{100 - discount}%";

    // ---- prices as a store writes them: "US$4.99"

    public static string GetFinanceSign(string price) => DigitsWithDots.Replace(price, "");

    public static float GetFinanceValue(string price) => float.Parse(NoDigitNoDot.Replace(price, ""), CultureInfo.InvariantCulture);

    [GeneratedRegex(@"\d\.*")]
    private static partial Regex DigitsWithDots { get; }

    [GeneratedRegex(@"[^0-9\.]+")]
    private static partial Regex NoDigitNoDot { get; }
}
