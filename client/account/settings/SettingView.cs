/*
 * Wires up the settings window and keeps its switches in step with the values they stand for.
 * OnCreated attaches the handlers once, so a change goes straight from a switch into
 * SettingManager, SoundManager or a module. OnShow works the other way: it copies the current
 * values back into the controls, hides buttons that have nothing to offer, and subscribes to the
 * events that can change the name or the red dots while the window is open. Joining contests and
 * asking support have methods of their own, since both depend on state held in modules.
 */
namespace Town;

/// <summary>What a player can set, look up and ask for: sounds, language, help, the account.</summary>
public sealed class SettingView : LayoutBase
{
    const float VOLUME = 0.8f;

    public Node mask, btnClose, btnFeedBack, btnFacebook, btnLanguage, btnNotice, btnChangeName, btnCopyUserId, txtPolicy, btnCleanup,
        btnUserCenter, btnUserSwitch, btnUnlockFog, btnUploadLog;
    public Node imgMsgRedot, imgNoticeRedot, dialogBg;
    public Text lblUserName, lblUserID, lblVersion;
    public Toggle tglTipsForGemCost, tglBgSound, tglBgSoundEffect, tglSpeedMode, tglJoinGuildAct;

    /// <summary>The row that holds the switch for contests.</summary>
    public Node joinGuildAct;
    public RawImage imgLanguage;

    protected override void OnCreated()
    {
        var settings = SettingManager.Instance;
        OnSwitch(tglTipsForGemCost, on => settings.CurGemCostTips = on);
        OnSwitch(tglSpeedMode, on => settings.IsSpeedModeOn = on);
        // On means muted here, for music and effects alike, so the stored flag is the opposite of
        // the switch: on gives volume 0 and IsSoundBGMOn false, off gives 0.8 and true. OnShow
        // negates the flags again when it reads them.
        OnSwitch(tglBgSound, muted =>
        {
            SoundManager.Instance.SetBGMVolume(muted ? 0 : VOLUME);
            settings.IsSoundBGMOn = !muted;
        });
        OnSwitch(tglBgSoundEffect, muted =>
        {
            SoundManager.Instance.SetAllEffectVolume(muted ? 0 : VOLUME);
            settings.IsSoundEffectOn = !muted;
        });
        OnSwitch(tglJoinGuildAct, on => JoinContests(on).Forget());

        btnFeedBack.OnTap(AskSupport);
        btnLanguage.OnTap(static () => GUIManager.Instance.ShowLayout(LayoutType.LanguageSwitchView));
        btnNotice.OnTap(PushNoticeSettingView.Show);
        btnFacebook.OnTap(static () => Browser.Open(Settings.CommunityPage));
        btnChangeName.OnTap(ChangeNameView.Show);
        btnCopyUserId.OnTap(() =>
        {
            // Copies the shortened id as shown on the label, not the full userId.
            Clipboard.Text = lblUserID.Value;
            moduleView.ShowStaticTipsWithId("ui.settings.copied", HUDController.NEWS);
        });
        txtPolicy.OnTap(static () => GUIManager.Instance.ShowLayout(LayoutType.UserAgreementView));
        btnCleanup.OnTap(ClientCare.OfferCleanup);
        btnUploadLog.OnTap(ClientCare.OfferLogUpload);
        btnUserCenter.OnTap(PlatformManager.Instance.PlatformSDK.SDKShowUserCenter);
        btnUserSwitch.OnTap(static () => MessageView.Show("ui.title.userswitch", CommonTexts.BACK_TO_TITLE, "ui.button.userswitch",
            PlatformManager.Instance.PlatformSDK.SDKSwitchAccount));
        btnUnlockFog.OnTap(static () => MessageView.Show(CommonTexts.CLEAR_FOG, CommonTexts.ABOUT_FOG, CommonTexts.CLEAR_FOG,
            static () => moduleMap.CheckUnlockFog()));

        // Needs a toggle whose node has a parent. The listener is captured, and its onClick is
        // looked up only at the tap, so it must be set by then.
        static void OnSwitch(Toggle toggle, Action<bool> changed)
        {
            var listener = EventListener.Get(toggle.Node);
            listener.AddToggleListener(changed);
            toggle.Node.Parent!.OnTap(() => listener.onClick!(toggle.Node)); // the text beside it works like the switch
        }
    }

    public override void OnShow()
    {
        string id = moduleUser.userId;
        // Shows what follows the first dash: "12-345" becomes "345". Without a dash IndexOf gives
        // -1, the range starts at 0 and the whole id remains.
        lblUserID.Value = id[(id.IndexOf('-') + 1)..];
        lblVersion.Value = UtilsFunc.I18n("ui.version.tips", moduleUpdate.version);

        var settings = SettingManager.Instance;
        tglTipsForGemCost.On = settings.CurGemCostTips;
        tglSpeedMode.On = settings.IsSpeedModeOn;
        tglBgSound.On = !settings.IsSoundBGMOn;
        tglBgSoundEffect.On = !settings.IsSoundEffectOn;
        joinGuildAct.SetActive(moduleGuild.IsOpened());
        tglJoinGuildAct.On = moduleGuildAct.IsJoinAct();
        imgLanguage.SetTexture("i18n", $"{(int)settings.CurLanguage}");
        btnFacebook.SetActive(Settings.CommunityPage != "");
        btnNotice.SetActive(PushNoticeSettingView.switchIds.Length > 0);
        // The pattern is also false while auth is null, so the button stays hidden then.
        btnUploadLog.SetActive(moduleUser.auth is { uploadLog: true });

        Listen(EventConfig.FEEDBACK_INFO_UPDATE, ShowSign);
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_NAME_UPDATE, ShowName);
        Listen(moduleUser, ModuleUser.EVENT_PUSH_CONFIG_UPDATE, ShowNewNotices);
        // The events report only later changes, so each handler runs once by hand to fill in the
        // present state. The arguments are placeholders, as the handlers read from the modules
        // instead.
        ShowSign([]);
        ShowNewNotices();
        ShowName("");
    }

    void ShowSign(object?[] all_params) => imgMsgRedot.SetActive(moduleUser.hasCommunicateSign);

    void ShowNewNotices() => imgNoticeRedot.SetActive(moduleUser.HasNewPushFeature());

    void ShowName(string name, params object?[] param) => lblUserName.Value = PlayerDataManager.Instance.Player?.UserName ?? "";

    /// <summary>Joins or leaves the contests of the guild. Neither is possible while guilds are being grouped,
    /// and leaving has to be confirmed.</summary>
    async Task JoinContests(bool joins)
    {
        var contests = moduleGuildAct;
        // Stops when the switch already agrees with the module. Setting it from code, as OnShow
        // and the last line here do, therefore can't send a request even if that raises the
        // toggle's handler.
        if (joins == contests.IsJoinAct()) return;
        if (contests.IsGroupTime())
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guild.act.autojoin.ingroup"), oneBtn: true);
        else if (joins || await MessageView.ShowAsync("ui.guild.act.autojoin.cancel.title", "ui.guild.act.autojoin.cancel",
                "ui.guild.act.autojoin.cancel.btn", center: true))
            await contests.SetJoinAct(joins);
        // Reads the module instead of trusting the tap, so the switch falls back after a grouping
        // notice, a declined confirmation or a request that changed nothing.
        tglJoinGuildAct.On = contests.IsJoinAct(); // the window may have closed and opened again meanwhile
    }

    static void AskSupport()
    {
        var platform = PlatformManager.Instance.PlatformSDK;
        // Without an unread answer the player gets the FAQs. With one, the sign is cleared, which
        // also puts out the red dot through the event, and the support page opens.
        if (!moduleUser.hasCommunicateSign)
        {
            platform.ShowFAQs(true);
            return;
        }
        moduleUser.SetCommunicateSign(false);
        moduleUser.FinishCommunicate().Forget(); // a platform may have a page of its own for the answer
        platform.ShowSupport(true);
    }
}
