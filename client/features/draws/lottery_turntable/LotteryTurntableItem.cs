/*
 * Fills the wheel with prizes and supplies the steps of a turn that differ between the player's
 * own wheel and a friend's. Refresh builds the sorted prize array that both the wedges and the
 * stop position rely on, so it has to run before a turn. GetResult sends the request, and the
 * module keeps the reply; GetStopIndex and ShowReward then read it back from there. The gem
 * component draws one saved-up turn and knows nothing of the wheel.
 */
namespace Town;

/// <summary>The player's wheel of fortune, with the prizes of its level, or with those for visitors in a friend's town.</summary>
public sealed class LotteryTurntableItem : TurntableItem
{
    const int WEDGE_GOES_MS = 350;

    TplLotteryTurntableReward[] _tpls = [];
    Action? _startAnim;

    public void SetStartAnim(Action anim) => _startAnim = anim;

    public void Refresh(TplLotteryTurntable tpl)
    {
        string[] libraries = moduleOtherUser.Viewing ? [ModuleLotteryTurntable.FRIEND_REWARDLIBID] : [tpl.rewardLib1, tpl.rewardLib2];
        // The wedges are laid out in the order of this array, and GetStopIndex returns a position
        // in it, so both need the same sorting. A library without rows adds nothing.
        _tpls = [.. libraries.SelectMany(static library => moduleTpl.GetLotteryTurntableRewardTplByLibId(library) ?? [])
            .OrderBy(static field => field.sort)];
        if (_tpls.Length > 0)
            InitRewards([.. _tpls.Select(field => new TurntableReward
            {
                data = new(field.rewardId, field.rewardType, field.rewardNum), isSpecial = field.libId == tpl.rewardLib1
            })]);
        Paint(img_frame, tpl.frame);
        Paint(img_board, tpl.board);
        Paint(img_pointer, tpl.pointer);
    }

    static void Paint(Picture? picture, string[] icon)
    {
        if (icon.Length == 2) picture?.SetTexture(icon);
    }

    protected override Task<bool> GetResult() =>
        moduleOtherUser is { Viewing: true, account.gId: var host }
            ? moduleLotteryTurntable.SpinFriendLotteryTurntable(host)
            : moduleLotteryTurntable.SpinLotteryTurntable();

    protected override async Task OnStart()
    {
        // A visitor's turn costs no saved-up charge here, so there is no wedge to take away and no
        // wait.
        if (moduleOtherUser.Viewing) return;
        _startAnim?.Invoke();
        await Delay(WEDGE_GOES_MS);
    }

    protected override void ReportFinish(bool isSuccess) => moduleLotteryTurntable.ReportSpinFinish();

    /// <summary>
    /// FindIndex gives -1 when the saved prize is not among the current ones, for instance after a
    /// change of libraries; Max turns that into the first wedge.
    /// </summary>
    protected override int GetStopIndex() =>
        Math.Max(0, Array.FindIndex(_tpls, static field => field.id == moduleLotteryTurntable.GetLastResult()));

    protected override void ShowReward()
    {
        if (moduleLotteryTurntable.GetLastAnimReward() is not { rewards: { } rewards } reply
                || rewards.AsPlayerRewardList() is not [var first, ..])
            return;
        if (first.rewardType == QMConfig.MAPITEM_TYPE_BUILD)
            moduleView.ShowBuildingReward(first.rewardId, first.rewardType, first.rewardCount);
        else BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
    }
}

/// <summary>One saved-up turn, shown as a wedge of cheese on a plate.</summary>
public sealed class LotteryTurntableGemItem : Component
{
    const float FADE = 0.45f, FLASH = 0.3f;

    public Picture gem_bg, gem;

    /// <summary>The glow behind a wedge that is there, and the flash over one that is being used.</summary>
    public Picture eff_gem, eff_lightning;

    public void Refresh(int idx, int cur, int max, bool isInit)
    {
        // With cur 2 and max 3, slots 0 and 1 are lit, slot 2 is open but empty, and slot 3 is
        // locked.
        gem_bg.SetSpriteTo(idx < max ? "off" : "locked");
        eff_gem.Node.SetActive(idx < cur);
        float alpha = idx < cur ? 1 : 0;
        // A fade still running would go on changing the alpha that is set below.
        Tweens.Kill(gem);
        if (isInit) gem.Color = gem.Color with { A = alpha };
        else gem.Fade(alpha, FADE);
    }

    public void Use()
    {
        gem_bg.Node.PunchRotation(new(0, 0, 5), FLASH);
        Tweens.Kill(eff_lightning);
        eff_lightning.Color = eff_lightning.Color with { A = 1 };
        eff_lightning.Fade(0, FLASH);
    }
}
