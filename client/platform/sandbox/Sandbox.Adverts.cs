namespace Town;

// Plays a network with a single advert, and a wall of offers that asks one question at a time.
public sealed partial class Sandbox
{
    const int LOADING = 1000, AFTER_CLOSING = 2000;
    const string GEMS = "Diamonds";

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

    // ---- Granny Lull asks questions; every answer is right

    async Task AskQuestion(string placement)
    {
        const int QUESTIONS = 6;
        bool hasMore = (int?)(await Post("questions"))?["left"] > 0;
        if (OutsideSheet.IsOpen) return;
        if (!hasMore)
        {
            await OutsideSheet.Ask(new(["faces", "face-lull"], "ui.wall.title", UtilsFunc.I18n("ui.wall.none"), "", ["ui.ok"]));
            return;
        }
        int which = Luck.Dice.Next(1, QUESTIONS + 1);
        string[] answers = [.. Enumerable.Range(1, 3).Select(answer => $"ui.wall.{which}.{answer}")];
        int given = await OutsideSheet.Ask(new(["faces", "face-lull"], "ui.wall.title", UtilsFunc.I18n($"ui.wall.{which}"),
            placement == GEMS ? "ui.wall.gems" : "ui.wall.pep", answers));
        if (given >= 0 && await Post("answer", placement) is not null)
            ZOZire.moduleView.ShowStaticTipsWithId(placement == GEMS ? "ui.wall.gems.given" : "ui.wall.pep.given", HUDController.NEWS);
    }
}
