/*
 * Orders content versions by number rather than by text. Parse turns dotted text into a record or
 * null, and ToString writes the same form back. The four operators go through CompareTo, so they
 * agree with how versions sort.
 */
using System.Globalization;

namespace Town;

/// <summary>The version of the content: "2.3.0.17". Only the last two numbers can grow without a new client.</summary>
public sealed record ContentVersion(int major = 0, int minor = 0, int patch = 0, int hotfix = 0) : IComparable<ContentVersion>
{
    /// <summary>Reads a version; null for anything but four numbers.</summary>
    public static ContentVersion? Parse(string text)
    {
        // A part that isn't a number becomes -1, which the pattern below refuses: "2.3.x.17" gives
        // 2, 3, -1, 17 and so null.
        int[] numbers =
            [.. text.Split('.').Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : -1)];
        return numbers is [>= 0 and var major, >= 0 and var minor, >= 0 and var patch, >= 0 and var hotfix]
            ? new(major, minor, patch, hotfix)
            : null;
    }

    public int CompareTo(ContentVersion? other) =>
        other is null ? 1 : (major, minor, patch, hotfix).CompareTo((other.major, other.minor, other.patch, other.hotfix));

    public static bool operator <(ContentVersion one, ContentVersion other) => one.CompareTo(other) < 0;
    public static bool operator >(ContentVersion one, ContentVersion other) => one.CompareTo(other) > 0;
    public static bool operator <=(ContentVersion one, ContentVersion other) => one.CompareTo(other) <= 0;
    public static bool operator >=(ContentVersion one, ContentVersion other) => one.CompareTo(other) >= 0;

    public override string ToString() => $"{major}.{minor}.{patch}.{hotfix}";
}
