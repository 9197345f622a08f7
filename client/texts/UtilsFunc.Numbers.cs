using System.Globalization;
using System.Text.RegularExpressions;

namespace Town;

public static partial class UtilsFunc
{
    // ---- numbers as the language of the texts writes them; files and messages have their own

    /// <summary>The separators of thousands and decimals. They are written out here, as the dates are, because systems differ.</summary>
    public static NumberFormatInfo Marks => moduleLang.type switch
    {
        LanguageEnum.de or LanguageEnum.es or LanguageEnum.it or LanguageEnum.pt => Dots,
        LanguageEnum.fr or LanguageEnum.ru => Blanks,
        _ => NumberFormatInfo.InvariantInfo
    };

    /// <summary>A space at which no line breaks.</summary>
    const string BLANK = "\u00A0";

    static readonly NumberFormatInfo Dots = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "." },
        Blanks = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = BLANK },
        Whole = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "" };

    /// <summary>"1,500" or "1.500". Spanish and Portuguese leave four digits whole.</summary>
    public static string Number<T>(T value, string format = "#,0") where T : INumber<T> =>
        value.ToString(format, moduleLang.type is LanguageEnum.es or LanguageEnum.pt
            && Math.Abs(double.CreateTruncating(value)) < 10_000 ? Whole : Marks);

    public static string Percent<T>(T value, string format = "0") where T : INumber<T> => Number(value, format) + "%";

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
        return Number(double.Parse(text, CultureInfo.InvariantCulture), "0.#") + suffix;
    }

    /// <param name="type">0: the largest unit that leaves one to three digits; 1: the smallest unit that leaves at most
    /// <paramref name="digit"/> digits.</param>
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
        return Number(num / MathF.Pow(1000, power), "#,0.#") + numSuffix[power];
    }

    // ---- discounts, given as the percentage that is still paid: texts say how much is off, in Chinese how many tenths are paid

    public static string GetDiscountString(int discount) => I18n("ui.discount", Discount(discount));

    public static string GetDiscountStringSmall(int discount) => I18n("ui.discount.small", Discount(discount));

    static string Discount(int discount) => moduleLang.type is LanguageEnum.zh or LanguageEnum.zh_TW
        ? (discount / 10f).ToString("G2", CultureInfo.InvariantCulture)
        : Percent(100 - discount);

    // ---- prices as a store writes them: "US$4.99"

    public static string GetFinanceSign(string price) => DigitsWithDots.Replace(price, "");

    public static float GetFinanceValue(string price) => float.Parse(NoDigitNoDot.Replace(price, ""), CultureInfo.InvariantCulture);

    /// <summary>"T$1,099.00" as the player reads it: "1.099,00 T$". What a store has written in another way stays.</summary>
    public static string Price(string price) =>
        Marks != NumberFormatInfo.InvariantInfo && SignAndNumber.Match(price) is { Success: true } match
            ? Number(decimal.Parse(match.Groups[2].Value, CultureInfo.InvariantCulture), match.Groups[3].Success ? "#,0.00" : "#,0")
                + BLANK + match.Groups[1].Value.Trim()
            : price;

    [GeneratedRegex(@"^([^\d.,]+)(\d+(?:,\d{3})*(\.\d\d)?)$")]
    private static partial Regex SignAndNumber { get; }

    [GeneratedRegex(@"\d\.*")]
    private static partial Regex DigitsWithDots { get; }

    [GeneratedRegex(@"[^0-9\.]+")]
    private static partial Regex NoDigitNoDot { get; }
}
