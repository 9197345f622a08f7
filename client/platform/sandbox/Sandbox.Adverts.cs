namespace Town;

// Plays a network with a single advert, and a wall of offers that asks a question.
public sealed partial class Sandbox
{
    const int LOADING = 1000, AFTER_CLOSING = 2000;

    static readonly string[] Lull = ["faces", "face-lull"];

    bool _isNetworkWanted, _isFilmReady;

    async Task LoadFilm()
    {
        await Clock.Delay(LOADING);
        _isFilmReady = _mood.adverts != StoreMood.NONE;
        if (_isFilmReady) Answer("adLoaded");
        else Answer("adLoadFailed", "the sandbox has no adverts at the moment");
    }

    /// <summary>Shows the advert. The next one already counts as ready, or buttons for gems would replace those for adverts.</summary>
    async Task ShowFilm()
    {
        if (_mood.adverts == StoreMood.UNSHOWN)
        {
            _isFilmReady = false;
            Answer("adDisplayFailed");
            return;
        }
        Answer("adDisplayed");
        bool isEarned = await FilmSheet.Show("lamp-oil.webp");
        if (isEarned && _mood.adverts != StoreMood.LATE) Answer("adRewarded");
        Answer("adHidden");
        if (!isEarned || _mood.adverts != StoreMood.LATE) return;
        await Clock.Delay(AFTER_CLOSING);
        Answer("adRewarded");
    }

    // ---- Granny Lull asks a question, and there is one answer

    async Task AskQuestion(string placement)
    {
        bool hasMore = (int?)(await Post("questions"))?["left"] > 0;
        OutsideQuestion question = hasMore
            ? new(Lull, "ui.wall.title", UtilsFunc.I18n("ui.wall.1"),
                placement == QMConfig.OFFERWALL_DIAMONDS ? "ui.wall.gems" : "ui.wall.pep", "ui.wall.1.2")
            : new(Lull, "ui.wall.title", UtilsFunc.I18n("ui.wall.none"), "", "ui.ok");
        if (await OutsideSheet.Ask(question) && hasMore) await Post("answer", placement);
    }
}
