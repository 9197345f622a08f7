using System.Globalization;

namespace Town;

/// <summary>Localization: all texts that the player sees, by id, in the chosen language.</summary>
public sealed partial class ModuleLanguage : ModuleBase
{
    public const string EVENT_LANG_CHANGE = "EVENT_CHANGE_LANG";

    readonly Dictionary<LanguageEnum, Dictionary<string, string>> _languages = [];
    bool _loaded;

    public LanguageEnum type
    {
        get;
        private set
        {
            field = value;
            Texts.IsJapanese = value == LanguageEnum.ja;
        }
    } = LanguageEnum.en;

    /// <summary>Chooses the language. Its texts are read when the first is asked for.</summary>
    public async Task Load([ForScripts] IProgress<float>? progress)
    {
        await Delay(10);
        var settings = SettingManager.Instance;
        Log.Info($"current language is {settings.CurLanguage}");
        if (!HasTexts(settings.CurLanguage) && (HasTexts(LanguageEnum.en) || TextFile.Of(settings.CurLanguage) is null))
            settings.CurLanguage = LanguageEnum.en;
        type = settings.CurLanguage;
        Log.Info($"set language to {settings.VexaLangType}");
        PlatformManager.Instance.PlatformSDK.SDKChangeLanguage(settings.VexaLangType);
        _loaded = true;
        Texts.Find = GetText; // labels of windows ask by their keys
        Texts.Refresh();
    }

    public bool Knows(string id) => _loaded && Words().ContainsKey(id);

    /// <summary>The text of an id; the id itself when there is none.</summary>
    public string GetText(object? id)
    {
        string key = Convert.ToString(id, CultureInfo.InvariantCulture) ?? "";
        if (_loaded && Words().TryGetValue(key, out string? text)) return text;
        Log.Warning("text not found: " + key);
        return key;
    }

    /// <summary>The text with its placeholders filled. If there are too few values, it stays as it is.</summary>
    public string FormatText(object? id, params object?[] param)
    {
        string text = GetText(id);
        try { return string.Format(UtilsFunc.Marks, text, param); }
        catch (FormatException)
        {
            Log.Warning($"text {id} can't be filled with {param.Length} values: {text}");
            return text;
        }
    }

    /// <summary>Switches the language at once. Code that is already showing texts has to show them again.</summary>
    public void ChangeType(LanguageEnum type)
    {
        if (type == this.type || !_loaded || !HasTexts(type)) return;
        this.type = type;
        Texts.Refresh();
        SendLangToServer();
        DispatchEvent(EVENT_LANG_CHANGE);
    }

    /// <summary>Tells the server the language and then, whatever it replies, the service that sends notices.</summary>
    public void SendLangToServer()
    {
        Send().Forget();

        static async Task Send()
        {
            await moduleNet.SendAsync(new ReqSetLang((int)SettingManager.Instance.CurLanguage));
            ModuleSDK.SetTagsToJPush();
        }
    }

    /// <summary>The width of a text, as the limits of names count it: wide characters count twice.</summary>
    public int GetCharLength(string str) => str.DisplayWidth();

    /// <summary>Whether there are texts in a language: the game knows more languages than it has been written in.</summary>
    bool HasTexts(LanguageEnum language) => TextFile.Of(language) is not null && Words(language).Count > 0;

    Dictionary<string, string> Words() => Words(type);

    Dictionary<string, string> Words(LanguageEnum language) =>
        _languages.TryGetValue(language, out var texts)
            ? texts
            : _languages[language] = TextFile.Read(moduleUpdate.ReadAllText(TextFile.Of(language)!));
}
