/*
 * Fills one form from the player's guild, or from defaults when there is none, and sends it either
 * to found a guild or to change it. OnPageShow puts the settings through setters that keep each
 * field in step with its text, then records the result in _found. Arrows and pickers use the same
 * setters, so a choice stays on the form until Create or Save sends it. Save weighs the form
 * against _found and against the guild as it is by then.
 */
namespace Town;

/// <summary>Founds a guild, or changes the settings of the player's own: the same page, with a lock on the name.</summary>
public sealed class GuildPageCreate : GuildPageBase
{
    const float STEP_TIME = 0.05f;
    /// <summary>
    /// SetStatus wraps with this, so the statuses must be numbered 0 to 2 without a gap.
    /// </summary>
    const int STATUSES = 3;

    public GuildItemBadge badge;
    public TextInput inpName, inpDesc;
    public Node btnEdit, imgLock, btnStatusLeft, btnStatusRight, btnLevelLeft, btnLevelRight, btnLang, btnRetain, btnCreate, btnSave, isNew;
    public Text txtStatus, txtLevel, txtLang, txtRetain, txtCost;

    int _status, _level, _retainRole;
    LanguageEnum _lang;
    Repeat? _routine;

    /// <summary>What the page showed at first.</summary>
    (string Desc, string Badge, int Status, LanguageEnum Lang, int Level, int RetainRole) _found;

    /// <summary>
    /// Takes the last row, so the table has to be in rising order of level. With no rows it is 1.
    /// </summary>
    static int HighestLevel => moduleTpl.accountlevels.LastOrDefault()?.level ?? 1;

    protected override void OnCreated()
    {
        inpName.Limit(ModuleGuild.GuildNameLimit);
        inpDesc.Limit(ModuleGuild.GuildDescLimit);
        inpName.Changed += _ => RefreshCost();
        imgLock.OnTap(SayLocked);
        btnEdit.OnTap(EditBadge);
        badge.Node.OnTap(EditBadge);
        btnStatusLeft.OnTap(() => SetStatus(_status + STATUSES - 1));
        btnStatusRight.OnTap(() => SetStatus(_status + 1));
        Arrow(btnLevelLeft, -1);
        Arrow(btnLevelRight, 1);
        btnLang.OnTap(() => GuildLangView.Show(_lang, SetLanguage));
        btnRetain.OnTap(() => GuildActSettingView.Show(_retainRole, SetRetain));
        btnCreate.OnTap(Create);
        btnSave.OnTap(Save);
    }

    protected override void OnPageShow()
    {
        var guild = moduleGuild.GetGuildInfo();
        bool isNewGuild = guild is null;
        badge.SetData(guild?.badge ?? ModuleGuild.DefaultBadge, guild?.level ?? 0);
        inpName.Text = PlainWords.AsTyped(guild?.name ?? "");
        inpName.Interactive = isNewGuild;
        inpName.OnTap(isNewGuild ? null : SayLocked);
        inpDesc.Text = PlainWords.AsTyped(guild?.desc ?? "");
        imgLock.SetActive(!isNewGuild);
        SetStatus(guild?.status ?? QMConfig.GUILD_STATUS_OPEN);
        SetLevel(guild?.applyLevel ?? ModuleGuild.GuildMinLevel);
        SetLanguage(guild is null ? SettingManager.Instance.CurLanguage : (LanguageEnum)guild.lang);
        SetRetain(guild?.retainRole ?? QMConfig.GUILD_ROLE_MEMBER);
        btnSave.SetActive(!isNewGuild);
        btnCreate.SetActive(isNewGuild);
        isNew.SetActive(isNewGuild);
        btnEdit.SetActive(isNewGuild || moduleGuild.CanEditGuild());
        txtCost.Value = $"{ModuleGuild.GuildCreateCost}";
        RefreshCost();
        // Taken last, from what the setters made of the guild's values. A level that SetLevel had
        // to clamp is recorded as clamped and so doesn't pass for a change by the player.
        _found = (inpDesc.Text.Trim(), badge.GetData(), _status, _lang, _level, _retainRole);
    }

    static void SayLocked() => moduleView.ShowStaticTipsWithId("ui.guild.name.lock");

    protected override void OnPageHide() => _routine?.Stop();

    void EditBadge() => mainView.EditBadge(badge.GetData(), text =>
    {
        badge.SetData(text, moduleGuild.GetGuildLevel());
        mainView.ClickBack();
    });

    void RefreshCost() => btnCreate.Grey(moduleGuild.CheckCreateGuild(inpName.Text.Trim()) != ModuleGuild.Reason.None);

    /// <summary>
    /// Wraps round in both directions. The left arrow adds 2 instead of taking 1 away, since %
    /// would keep a negative sign: 0 becomes 2. The right arrow leads from 2 to 3 % 3 = 0.
    /// </summary>
    void SetStatus(int status)
    {
        _status = status % STATUSES;
        txtStatus.Value = ModuleGuild.GetStatusDesc(_status);
    }

    void SetLevel(int level)
    {
        // Math.Clamp throws when its lower bound exceeds the upper one, hence Math.Max for a table
        // that ends below the guild minimum. Both arrows are grey then.
        _level = Math.Clamp(level, ModuleGuild.GuildMinLevel, Math.Max(ModuleGuild.GuildMinLevel, HighestLevel));
        txtLevel.Value = $"{_level}";
        btnLevelLeft.Grey(_level <= ModuleGuild.GuildMinLevel);
        btnLevelRight.Grey(_level >= HighestLevel);
    }

    void SetLanguage(LanguageEnum language) => (_lang, txtLang.Value) = (language, language.GetName());

    void SetRetain(int role) => (_retainRole, txtRetain.Value) = (role, ModuleGuild.GetRoleDesc(role));

    /// <summary>Lets an arrow change the level: by one step for a tap, by many while it is held.</summary>
    void Arrow(Node arrow, int step)
    {
        arrow.OnTap(() => SetLevel(_level + step));
        EventListener.Get(arrow).onLongPress = (_, isHeld) =>
        {
            // Runs on press and release alike: a release ends the repeat, and a second arrow can't
            // leave the first one's running.
            _routine?.Stop();
            if (isHeld) _routine = Repeat(() => SetLevel(_level + step), 0, STEP_TIME);
        };
    }

    async Task Create()
    {
        string name = inpName.Text.Trim();
        if (moduleGuild.CheckCreateGuild(name) is not ModuleGuild.Reason.None and var reason) moduleGuild.ShowReason(reason);
        else await moduleGuild.GuildCreate(name, inpDesc.Text.Trim(), badge.GetData(), _status, (int)_lang, _level, _retainRole);
    }

    /// <summary>Saves what the player has changed. Everything else stays as it is now: others may have changed it meanwhile.</summary>
    async Task Save()
    {
        if (moduleGuild.GetGuildInfo() is not { } now) return;
        if (await moduleGuild.GuildBaseInfoChange(
                Chosen(inpDesc.Text.Trim(), _found.Desc, now.desc), Chosen(badge.GetData(), _found.Badge, now.badge),
                Chosen(_status, _found.Status, now.status), Chosen((int)_lang, (int)_found.Lang, now.lang),
                Chosen(_level, _found.Level, now.applyLevel), Chosen(_retainRole, _found.RetainRole, now.retainRole)) && Node.Active)
            mainView.ClickBack();

        // Found 0, shown 1: sends 1. Found 0, shown 0, but 2 by now: sends 2. A value changed and
        // set back counts as untouched.
        static T Chosen<T>(T shown, T found, T now) where T : IEquatable<T> => shown.Equals(found) ? now : shown;
    }
}
