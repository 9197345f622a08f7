/*
 * Lets the player pick a number of pages, counted from the current one, and shows target, cost and
 * rewards for it. SetData stores the start page and the price; typing and the plus and minus
 * buttons then only propose a number, which Refresh clamps and writes to the labels. The upgrade
 * button asks for confirmation of the gems before Buy hands the choice to SeasonPassItem.Buy.
 */
namespace Town;

/// <summary>Sells levels (pages) of the season pass for gems. The player chooses how many, and sees the rewards on the way.</summary>
public sealed class SeasonPassBuyLevelView : LayoutBase
{
    public TextInput input_level;
    public Node btn_sub, btn_add, btn_upgrade;
    public Text lbl_curlevel, lbl_afterlevel, lbl_cost, lbl_reward_desc, lbl_level_desc;
    public GridView gv_reward;
    public Picture bg_iocn_curlevel, bg_icon_afterlevel;

    int _from, _each, _pages;

    /// <summary>The last page that can be bought. Without golden pages, it is the last free one.</summary>
    static int Last =>
        ModuleSeasonPass.IsUnlocked(moduleSeasonPass.GetSeasonPassData())
            ? int.MaxValue
            : moduleSeasonPass.GetAdvanceLength(moduleSeasonPass.GetSeasonPassData()?.seasonId ?? "");

    /// <summary>
    /// With 50 as the last page and page 48 reached, at most 2 can be chosen. The lower bound of 1
    /// also keeps Math.Clamp in Refresh from throwing, as its maximum must not be below its
    /// minimum.
    /// </summary>
    int Most => Math.Clamp(Last - _from, 1, PassPages.MOST_AT_ONCE);

    public static void Show(int curLevel, int levelUpCost) => Open<SeasonPassBuyLevelView>(view => view.SetData(curLevel, levelUpCost));

    [Sample("pass-levels")] static void ShowSample() => Show(moduleSeasonPass.GetSeasonPassData()?.level ?? 1, 30);

    protected override void OnCreated()
    {
        input_level.Changed += text =>
        {
            // Empty text, 0, negative numbers and numbers too big for an int count as 1; others go
            // to Refresh, which cuts them to Most.
            bool counts = int.TryParse(text, out int typed) && typed > 0;
            Refresh(counts ? typed : 1);
            if (!counts) Typing.Feed(EditKey.SelectAll); // the next digit replaces the 1 instead of making it 10 or more
        };
        foreach (var button in (Node[])[btn_add, btn_sub]) EventListener.Get(button).clickCDTime = 0; // each click is a step
        btn_add.OnTap(() => Refresh(_pages + 1));
        btn_sub.OnTap(() => Refresh(_pages - 1));
        btn_upgrade.OnTap(() => CostGemConfirmView.Show(_each * _pages, () => Buy().Forget()));
    }

    void SetData(int curLevel, int levelUpCost)
    {
        _from = curLevel;
        _each = levelUpCost;
        lbl_curlevel.Value = $"{curLevel}";
        string[]? ground = ModuleSeasonPass.IsFestive && moduleSeasonPass.Season is { levelBgIcon: { Length: >= 2 } icon }
            ? icon
            : null;
        foreach (var picture in (Picture[])[bg_iocn_curlevel, bg_icon_afterlevel])
        {
            picture.Node.SetActive(ground is not null);
            if (ground is not null) picture.SetTexture(ground);
        }
        // Must come after _from and _each are set, as Refresh computes from both.
        Refresh(1);
    }

    void Refresh(int pages)
    {
        _pages = Math.Clamp(pages, 1, Most);
        // Changed leads back to Refresh, so text that is already right is left alone; otherwise
        // the two could call each other in a circle.
        if (input_level.Text != $"{_pages}") input_level.Text = $"{_pages}";
        btn_add.Grey(_pages >= Most);
        btn_sub.Grey(_pages < 2);
        int to = _from + _pages;
        var rewards = moduleSeasonPass.GetUpLevelReward(to);
        gv_reward.Show<SeasonPassUIItem>(rewards.Count, (cell, i) => cell.SetData(rewards[i], tipsTop: false, isAdvance: true));
        lbl_afterlevel.Value = $"{to}";
        lbl_cost.Value = $"{_each * _pages}";
        lbl_reward_desc.Value = UtilsFunc.I18n("ui.seasonpass.rewarddesc", to, rewards.Count);
        lbl_level_desc.Value = UtilsFunc.I18n("ui.seasonpass.leveldesc", _pages, to);
    }

    Task Buy() => HideAfter(SeasonPassItem.Buy(_from + _pages, _pages, _each));
}
