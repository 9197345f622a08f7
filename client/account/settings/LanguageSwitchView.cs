namespace Town;

/// <summary>All languages by their own names. Choosing one restarts the client.</summary>
public sealed class LanguageSwitchView : LayoutBase
{
    public Node mask, closeBtn;

    /// <summary>One for each language, in the order of <see cref="LanguageEnum"/>, from 1 on.</summary>
    public Node[] language_items;

    protected override void OnCreated()
    {
        foreach (var (index, item) in language_items.Index())
        {
            var language = (LanguageEnum)(index + 1);
            item.OnTap(() => SwitchLanguage(language));
        }
    }

    public void SwitchLanguage(LanguageEnum target)
    {
        var settings = SettingManager.Instance;
        if (target != settings.CurLanguage)
        {
            settings.CurLanguage = target;
            PlatformManager.Instance.PlatformSDK.SDKChangeLanguage(settings.VexaLangType);
            moduleLang.ChangeType(target);
            Hide();
            Restart();
        }
        else Hide();
    }

    public void Restart() => EventManager.Instance.PostEvent(EventConfig.EVENT_RESTART);
}
