namespace Town;

/// <summary>The window of the season pass, which opens at the player's current level.</summary>
public sealed class SeasonPassView : LayoutBase
{
    /// <summary>How many pages are in sight on each side of the middle.</summary>
    const int SIDE = 3;
    const float SPEED = 1000, LONG_WAY = 10;

    public Text lbl_title, lbl_level, lbl_left_level, lbl_right_level, lbl_exp, lbl_remaintime;
    public Slider slider_exp;
    public Node btn_help, btn_buy_level, btn_unlock_pass, advance_lock, obj_advance_lock, btn_upextra, btn_prize, btn_allrecieve;

    /// <summary>Points saved up after the last free page, and the page that they would lead to with golden pages.</summary>
    public Node obj_level_lock, tips_level, schedule_effect;
    public Text lbl_curlevel, lbl_afterlevel, lbl_buildexp;

    public GridView gv_list;
    public Node btn_left_level, btn_right_level, btn_right;
    public Picture image_next_prize, icon_common_card, icon_advance_card;

    public Node[] bg_level;
    public Picture[] icon_bg_level;
    public Node obj_decorate;

    SeasonPassData? _pass;
    TplSeasonPassReward[] _pages = [];
    int _middle = -1, _nextPrize;

    public static void Show()
    {
        Open<SeasonPassView>(static view => view.SetData());
        moduleSeasonPass.CheckSeasonPasss();
    }

    /// <summary>Says that something can no longer be done, as the season has ended.</summary>
    public static void TellOver() => moduleView.ShowStaticTipsWithId(CommonTexts.READ_TO_THE_END, "default");

    protected override void OnCreated()
    {
        btn_help.OnTap(() => HelpItemView.Show("ui.seasonpass.help"));
        btn_buy_level.OnTap(() =>
        {
            if (IsOpenFor()) SeasonPassBuyLevelView.Show(_pass!.level, moduleSeasonPass.Season?.levelupCost ?? 0);
        });
        btn_unlock_pass.OnTap(() => { if (IsOpenFor()) SeasonPassBuyAdvanceView.Show(); });
        btn_upextra.OnTap(() => { if (IsOpenFor()) SeasonPassUpExtraView.Show(); });
        btn_prize.OnTap(SeasonPassBigPrizeView.Show);
        obj_advance_lock.OnTap(() => { if (!ModuleSeasonPass.IsUnlocked(_pass)) SeasonPassBigPrizeView.Show(); });
        btn_allrecieve.OnTap(() => moduleSeasonPass.GetSeasonPassReward(_pass!.seasonId).Forget());
        obj_level_lock.OnTap(() => tips_level.SetActive(!tips_level.Active));
        btn_left_level.OnTap(GoToOwnPage);
        btn_right_level.OnTap(GoToOwnPage);
        btn_right.OnTap(() => Move(_nextPrize - SIDE));
    }

    bool IsOpenFor()
    {
        if (_pass?.status != SeasonPassData.ENDED) return _pass is not null;
        TellOver();
        return false;
    }

    public override void OnShow() => Listen(moduleSeasonPass, ModuleSeasonPass.SEASONPASS_INFO_UPDATE, SetData);

    void SetData()
    {
        _pass = moduleSeasonPass.GetSeasonPassData();
        if (_pass is not { } pass || moduleSeasonPass.Season is not { } season)
        {
            Hide();
            return;
        }
        ModuleSeasonPass.SetSeen(SeasonPassOpenView.SEEN, pass); // players who have opened it needn't be told that it is there
        bool isOwn = ModuleSeasonPass.IsUnlocked(pass);
        int length = moduleSeasonPass.GetAdvanceLength(pass.seasonId), need = Math.Max(1, season.levelupExp);
        lbl_title.Value = UtilsFunc.I18n(season.nameId);
        slider_exp.Value = (float)pass.exp / need;
        lbl_exp.Value = $"{Math.Min(pass.exp, need)}/{need}";
        lbl_level.Value = lbl_left_level.Value = lbl_right_level.Value = $"{pass.level}";
        btn_buy_level.SetActive(pass.level < length || isOwn);
        advance_lock.SetActive(!isOwn);
        btn_unlock_pass.SetActive(!isOwn);
        btn_upextra.SetActive(pass is { isAdvance: not 0, isExtra: 0 });
        bool canClaim = moduleSeasonPass.GetSeasonPassRewardStatus();
        btn_allrecieve.SetActive(canClaim);
        icon_common_card.SetTexture(season.passCommonIcon);
        icon_advance_card.SetTexture(CardOf(pass, season) ?? season.advanceIcon);
        ShowSaved(!isOwn && pass.level >= length && pass.exp >= need, pass, need);
        Decorate(season);
        ShowPages(pass, season);
        if (pass.status == SeasonPassData.ENDED && !canClaim) SeasonPassShowRewardView.Show(pass.seasonId);
    }

    /// <summary>The picture of the player's edition; null for the plain one.</summary>
    public static string[]? CardOf(SeasonPassData? pass, TplSeasonPass season) =>
        pass is { isAdvance: not 0 } ? season.advanceIcon : pass is { isExtra: not 0 } ? season.extraIcon : null;

    void ShowSaved(bool isSaved, SeasonPassData pass, int need)
    {
        foreach (var part in (Node[])[obj_level_lock, tips_level, schedule_effect]) part.SetActive(isSaved);
        int saved = pass.exp - need;
        lbl_curlevel.Value = $"{pass.level}";
        lbl_afterlevel.Value = $"{pass.level + saved / need + 1}";
        lbl_buildexp.Value = $"{saved}";
    }

    void Decorate(TplSeasonPass season)
    {
        bool isFestive = ModuleSeasonPass.IsFestive, hasGround = isFestive && season.levelBgIcon.Length >= 2;
        obj_decorate.SetActive(isFestive);
        for (int i = 0; i < bg_level.Length; i++)
        {
            if (hasGround) icon_bg_level[i].SetTexture(season.levelBgIcon);
            icon_bg_level[i].Node.SetActive(hasGround);
            bg_level[i].SetActive(!hasGround);
        }
    }

    void ShowPages(SeasonPassData pass, TplSeasonPass season)
    {
        _pages = moduleSeasonPass.GetSeasonPassRewardTplList();
        gv_list.Show<SeasonPassItem>(_pages.Length, (cell, index) => cell.SetData(_pages[index], pass, season));
        gv_list.MoveToItemPos(PlaceOf(pass.level - 1), tween: false);
        _middle = -1;
    }

    /// <summary>The first cell of a page. Every page has two.</summary>
    static int PlaceOf(int page) => Math.Max(0, 2 * (page - 1));

    void GoToOwnPage() => Move((_pass?.level ?? 1) - 1);

    /// <summary>Scrolls to a page, faster if it is far away.</summary>
    void Move(int page)
    {
        gv_list.CenterOnStrength = MathF.Max(1, MathF.Abs(page + SIDE - _middle) * 2 / LONG_WAY);
        gv_list.MoveToItemPos(PlaceOf(page), tween: true, speed: SPEED);
    }

    protected override void LateUpdate()
    {
        lbl_remaintime.Value = UtilsFunc.FormatCooldownTime(TimeManager.Instance.GetRemainTime(moduleSeasonPass.GetSeasonPassRemainTime()));
        if (_pass is null || _pages is [] || gv_list.GetCenteredObject(out int index, stop: false) is null || index / 2 + 1 == _middle)
            return;
        _middle = index / 2 + 1;
        btn_left_level.SetActive(_pass.level < _middle - SIDE - 1);
        btn_right_level.SetActive(_pass.level > Edge);
        ShowNextPrize();
    }

    /// <summary>The last page in sight. The next big prize covers the page after it, until that is the last of all.</summary>
    int Edge => _middle + SIDE + 1 < _pages.Length / 2 ? _middle + SIDE : _pages.Length / 2;

    /// <summary>Shows the next big prize beyond the right edge, or the last prize of all if there is none.</summary>
    void ShowNextPrize()
    {
        btn_right.SetActive(Edge < _pages.Length / 2);
        var next = _pages.Where((page, index) => index % 2 == 0 && page.isMilestone != 0 && page.level > Edge).FirstOrDefault()
            ?? _pages[^2];
        _nextPrize = next.level;
        if (_pages[PlaceOf(next.level) + 1] is { rewardIds: [var id, ..] } golden)
            image_next_prize.SetTexture(new RewardItemData(id, golden.rewardTypes[0], golden.rewardNums[0], useBigIcon: true).icon);
    }
}
