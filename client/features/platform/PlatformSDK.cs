namespace Town;

/// <summary>Everything the game asks of its platform. On a desktop a player is known by the name of the account the game was started with; shops, shares and reports don't exist.</summary>
public class PlatformSDK
{
    const string AGREEMENT = "QZ_CHECK_USER_AGREEMENT", FIRST_ACCOUNT = "new";

    /// <summary>Opens the title. Who has agreed before goes straight on into the game.</summary>
    public virtual void Init() => LoginView.s_SetBtnsActive(false, SDKLogin);

    public virtual void SDKLogin()
    {
        if (Preferences.GetInt(AGREEMENT) != 1)
        {
            LoginView.s_SetBtnsActive(true);
            GUIManager.Instance.ShowLayout(LayoutType.UserAgreementView);
            return;
        }
        ModuleUpdate.ReportStartupInfo("调用SDK登录");
        LoginView.s_SetBtnsActive(false, static () => LoginView.s_SDKLogin((string?)AppContext.GetData(QMConfig.ACCOUNT) ?? FIRST_ACCOUNT, "", ""));
    }

    [Unbuilt] public virtual void SDKLogout() { }

    /// <summary>Back to the title: who comes in next may be somebody else.</summary>
    public virtual void SDKSwitchAccount() => ZOZire.moduleView.ShowLoginView().Forget();

    /// <summary>Where a player sees and changes who he is.</summary>
    public virtual void SDKShowUserCenter() => AccountInfoView.Show();

    /// <summary>False: that program is not installed.</summary>
    [Unbuilt] public virtual bool OpenAppByScheme(string scheme) => false;

    /// <param name="language">As the platform calls it, see <see cref="SettingManager.VexaLangType"/>.</param>
    [Unbuilt] public virtual void SDKChangeLanguage(string language) { }

    public virtual void ShowFAQs(bool showRobot) => ShowSupport(showRobot);

    public virtual void ShowSupport(bool showRobot) => GUIManager.Instance.ShowLayout(LayoutType.FeedbackView);

    // ---- reports that a platform wants

    [Unbuilt] public virtual void SDKReportRoleCreate() { }
    [Unbuilt] public virtual void SDKReportRoleLogin() { }
    [Unbuilt] public virtual void SDKReportRoleLevelup() { }
    [Unbuilt] public virtual void TapJoySetUserId(string userId) { }
    [Unbuilt] public virtual void AdjustCustomEvent(string token) { }

    // ---- a wall of offers, for those platforms that have one

    [Unbuilt] public virtual bool TapJoyIsAdReady(string placement) => false;

    [Unbuilt] public virtual void TapJoyShowAd(string placement) { }
}
