/*
 * Draws the piggy bank's button from the bank on offer and runs two animations, each held in a
 * field that is null while it isn't running. An update passes its gain through Hear, and Redraw
 * uses it up for one glow. The jump loop depends on the bank being full and the node being active,
 * so it is checked after each redraw, on enabling and when a glow ends.
 */
namespace Town;

/// <summary>The main menu's button for the piggy bank: it glows when a gem falls in, and jumps while the bank is full.</summary>
public sealed class PiggyBankEntry : MainMenuButton
{
    const float GLOW = 0.6f, GLOWS = 2, HOP = 10, SWAY = 5;

    /// <summary>Seconds between two jumps.</summary>
    public float piggybank_anim_interval = 10;

    public Picture img_piggybank_finance, img_piggybank_tips;
    public AlphaGroup eff_piggybank;

    Sequence? _seqPiggybank, _seqPiggybankLoop;
    /// <summary>
    /// The icon's resting place, valid only once a jump loop has started.
    /// </summary>
    Vector3 _home;
    int _gain;

    SetGlowMaterial Shine => img_icon.Node.GetOrAdd<SetGlowMaterial>();

    static TplPiggyBank? Row => modulePiggyBank.GetShowingPiggyBankTpl();

    /// <summary>
    /// Capped at the upper limit, so that IsFull can test for equality even if the progress goes
    /// beyond it.
    /// </summary>
    static int Saved => Row is { } row ? Math.Min(modulePiggyBank.GetPiggyBankProgress(), row.upperLimit) : 0;

    static bool IsFull => Row is { } row && Saved == row.upperLimit;

    public override bool IsOpen => Row is not null && !moduleUser.payClosed;

    /// <summary>
    /// With limits of 50 and 100, a progress of 30 shows "30", 60 shows the text for buying, and
    /// 130 counts as 100 and shows the text for full.
    /// </summary>
    public override string Info =>
        Row is not { } row ? ""
        : Saved < row.lowerLimit ? $"{Saved}"
        : UtilsFunc.I18n(IsFull ? "ui.piggybank.text.full" : "ui.piggybank.text.buy");

    public override IEnumerable<(ModuleBase?, string)> News => [(modulePiggyBank, ModulePiggyBank.EVENT_PIGGY_BANK_UPDATE)];

    /// <summary>
    /// An update without a number, such as the one after loading, counts as no gain and starts no
    /// glow.
    /// </summary>
    public override void Hear(object?[] news) => _gain = news is [int gain, ..] ? gain : 0;

    protected override void OnTapped() => PiggyBankView.Show();

    protected override void OnEnabled() => CheckPiggyBankLoopAnim();

    protected override void OnDisabled() => StopJumping();

    protected override void Redraw()
    {
        base.Redraw();
        // Needs a bank on offer; without one Row is null and the lines below fail.
        var row = Row!;
        if (row.icon is { Length: > 1 }) img_piggybank_finance.SetTexture(row.icon);
        img_piggybank_tips.Node.SetActive(Saved < row.lowerLimit);
        if (new RewardItemData(row.rewardId, row.rewardType, 1).icon is { Length: > 1 } reward)
            img_piggybank_tips.SetTexture(reward);
        CheckPiggyBankLoopAnim();
        if (_gain > 0 && !IsFull && _seqPiggybank is null) PlayPiggyBankAnim();
        // Cleared even if no glow was played, so that a later redraw doesn't replay an old gain.
        _gain = 0;
    }

    void PlayPiggyBankAnim()
    {
        eff_piggybank.Alpha = 0;
        _seqPiggybank = Tweens.Sequence(eff_piggybank).Append(eff_piggybank.Fade(1, GLOW)).AppendPause(GLOWS)
            .Append(eff_piggybank.Fade(0, GLOW));
        _seqPiggybank.OnEnd(() =>
        {
            _seqPiggybank = null;
            CheckPiggyBankLoopAnim();
        });
        Shine.PlayGlowAnimation();
    }

    void CheckPiggyBankLoopAnim()
    {
        if (!IsFull) StopJumping();
        else if (_seqPiggybankLoop is null && Node.Active) PlayPiggyBankLoopAnim();
    }

    void PlayPiggyBankLoopAnim()
    {
        var pig = img_icon.Node;
        // Read only while no loop runs, so it is the resting place and not a point in mid-jump.
        _home = pig.LocalPosition;
        // Each round begins with the pause. With 10 seconds, the hop starts at 10, the swaying
        // lasts from 10.2 to 10.7, and the icon is back down at 10.9.
        float start = piggybank_anim_interval;
        var jump = _seqPiggybankLoop = Tweens.Sequence(pig).AppendPause(start);
        jump.Insert(start, pig.LocalMove(_home + new Vector3(0, HOP, 0), 0.4f).SetEase(Ease.OutSine));
        jump.InsertCall(start, () => Shine.PlayFlowAnimation(0.8f));
        jump.Insert(start + 0.05f, pig.PunchScale(new(0.07f), 0.3f, 1, 1));
        foreach (var (at, angle, ease) in (ReadOnlySpan<(float, float, Ease)>)[(0.2f, SWAY, Ease.OutSine), (0.3f, -SWAY, Ease.InSine),
                (0.4f, SWAY, Ease.OutSine), (0.5f, -SWAY, Ease.InSine), (0.6f, 0, Ease.InSine)])
            jump.Insert(start + at, pig.LocalRotate(new(0, 0, angle), 0.1f).SetEase(ease));
        jump.Insert(start + 0.7f, pig.LocalMove(_home, 0.2f));
        jump.SetLoops(-1);
    }

    void StopJumping()
    {
        // Without a loop _home may never have been set, and the icon would be moved to the zero
        // point.
        if (_seqPiggybankLoop is null) return;
        _seqPiggybankLoop.Kill();
        _seqPiggybankLoop = null;
        // A loop killed in mid-jump leaves the icon raised, tilted or scaled, so its place is
        // restored by hand.
        img_icon.Node.ResetPlace();
        img_icon.Node.LocalPosition = _home;
    }
}
