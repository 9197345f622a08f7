using Town.Server;

namespace Town.Tests;

/// <summary>Base of tests that play the whole game with its real link to the platform, which signs the player in.</summary>
public abstract class PlatformGame : GameTest
{
    protected PlatformGame() : base(sampleWorld: true)
    {
        PlatformManager.Instance.PlatformSDK = new AndroidVexaPlatformSDK();
        Preferences.Open(Path.Combine(Folders.Home, "settings.json"));
        Preferences.Set("QZ_CHECK_USER_AGREEMENT", 1);
    }

    /// <summary>Starts the game with a prepared account, and waits until its map is open and nothing covers it.</summary>
    protected void Play(string account)
    {
        AppContext.SetData(QMConfig.ACCOUNT, account);
        Start();
        Until(static () => RandomGame.IsOnMap, 90);
        Step(120);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !GUIManager.Instance.IsBusy && !GUIManager.Instance.HasViewOpenExceptMainMenu());
    }

    /// <summary>Sets how the sandbox's store and adverts behave, as testers do.</summary>
    protected JObject Order(object mood) => Wait(moduleNet.PostsAsync(QMConfig.URLS_DEBUG("store"), mood))!;

    protected static OutsideSheet? Sheet => All<OutsideSheet>().FirstOrDefault();

    protected static FilmSheet? Film => All<FilmSheet>().FirstOrDefault();

    static List<T> All<T>() where T : Component => GUIManager.Instance.ugui_cache_root!.All<T>();

    /// <summary>Taps a button that handles its own clicks, as those of the platform do.</summary>
    protected void Press(Node button)
    {
        MustBeInFront(button);
        Step(25); // time to read what it is about
        ((IClick)button.Get<Button>()!).OnClick(new());
        Step(10);
    }

    protected int Gems => Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);

    /// <summary>The balance in play money, in cents.</summary>
    protected int Purse =>
        (int)Wait(moduleNet.PostsAsync(QMConfig.URLS_STORE("purse"), new { ticket = AppContext.GetData(QMConfig.ACCOUNT) }))!["cents"]!;
}
