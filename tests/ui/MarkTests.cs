using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>The small signs on cells are right: something with a lock can't be had, and says what opens it, something with a tick gives
/// nothing more, and a red dot leads to news.</summary>
public sealed partial class MarkTests : GalleryTest
{
    const string LOCK = "item-lock", DOT = "badge", ANOTHER = "tag-red"; // "New", "One more"

    /// <summary>Dots of at least this width don't stand for news.</summary>
    const float LARGE = 40;

    readonly HashSet<string> _known = [];
    readonly List<string> _broken = [];
    int _tried;

    [Fact]
    public void Locks_say_what_opens_them_ticks_bring_nothing_more_and_dots_lead_to_news()
    {
        ForEach((name, step) =>
        {
            Show(step);
            while (Marks().FirstOrDefault(mark => _known.Add(KeyOf(mark))) is { } mark)
            {
                string open = OpenWindows();
                if (!KeepsItsPromise(mark, step)) _broken.Add($"{name}: {mark.Sprite!.Name} at {mark.Node.Path}");
                if (OpenWindows() != open && !Show(step, mayBeGone: true)) return;
            }
        });
        Assert.True(_broken.Count == 0, $"These promise something else:\n{string.Join('\n', _broken)}");
        Assert.True(_tried > 50, $"only {_tried}");
    }

    bool KeepsItsPromise(Image mark, string[] step)
    {
        // Scrolled away.
        if (Hand.PlaceOf(mark.Node) is not { } at || PointerEvents.Hit(at)?.GetAbove<LayoutBase>() != mark.Node.GetAbove<LayoutBase>())
            return true;
        _tried++;
        string sign = mark.Sprite!.Name;
        string key = KeyOf(mark);
        int worth = Account.Worth();
        var words = Words().ToHashSet();
        bool isExplained = (mark.Node.Parent?.Parent ?? mark.Node).All<Text>().Any(static text => Word().IsMatch(text.Value));
        bool isButton = PointerEvents.Handler<IClick>(PointerEvents.Hit(at)) is not null;
        Touch(at);
        Until(static () => !GUIManager.Instance.IsBusy, 10);
        if (sign != DOT) return Account.Worth() <= worth && (sign != LOCK || isExplained || Words().Any(word => !words.Contains(word)));
        Step(30);
        if (!isButton) return false;
        if (News().Any(image => KeyOf(image) != key)) return true;
        return !Show(step, mayBeGone: true) || Marks().All(image => KeyOf(image) != key);
    }

    static Node Screen => GUIManager.Instance.ugui_cache_root!;

    static IEnumerable<Image> Pictures() => Screen.All<Image>().Where(static image => image.IsRunning && image.Color.A > 0.5f);

    /// <summary>Locks, ticks and red dots. Dots with a number in them are left out, as they count something.</summary>
    static IEnumerable<Image> Marks() =>
        Pictures().Where(static image => image.Sprite?.Name is LOCK or "check-on" or "sign-check"
            || (image.Sprite?.Name == DOT && image.Node.Rect.Width < LARGE && image.Node.All<Text>().Count == 0));

    /// <summary>Signs of something that can be claimed or read in the open windows.</summary>
    static IEnumerable<Image> News() =>
        Pictures().Where(static image => image.Sprite?.Name is DOT or ANOTHER or "badge-gold" or "button-green"
            && image.Node.GetAbove<LayoutBase>()?.type != GUIManager.Instance.MainMenuType);

    /// <summary>The same for all cells of a list.</summary>
    static string KeyOf(Image mark) => mark.Sprite!.Name + Digit().Replace(mark.Node.Path, "");

    static IEnumerable<string> Words() =>
        Screen.Parent!.All<Text>().Select(static text => Digit().Replace(text.Value, "")).Where(static text => Word().IsMatch(text));

    [GeneratedRegex(@"\d")] private static partial Regex Digit();

    [GeneratedRegex(@"\p{L}{2}")] private static partial Regex Word();
}
