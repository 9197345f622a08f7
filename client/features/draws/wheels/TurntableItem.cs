namespace Town;

/// <summary>A wheel of prizes that turns under a pointer. Each kind says what lies on it, who draws, and how the prize is shown.</summary>
public abstract class TurntableItem : Component
{
    const float FADE = 0.2f, TREMBLE = 15;

    public sealed class TurntableReward
    {
        public RewardItemData data;

        /// <summary>Its field shines.</summary>
        public bool isSpecial;
    }

    /// <summary>The board with the prizes; field i lies under the pointer when it is turned by so many fields.</summary>
    public Node obj_turntable;
    public Picture? img_frame, img_board, img_selected, img_pointer;
    public CommonItem[] obj_rewards;
    public Node[] obj_effs;
    public float baseSpinCount = 4, duration = 4;

    /// <summary>Off with a jerk, and a long way to the end.</summary>
    public Curve spin_curve = new(new CurveKey(0, 0), new CurveKey(0.3f, 0.42f, 1.6f, 1.6f), new CurveKey(1, 1));

    float _perAngle;

    /// <summary>From the draw to the stop; meanwhile nothing but the turn moves the board, and no counter tells what was won.</summary>
    bool _isTurning { get; set => MenuCounter.Waits = field = value; }

    /// <summary>One more with every turn and every closing: a draw that comes late knows by it that nobody waits any more.</summary>
    protected int Turn { get; private set; }

    // ---- what each kind brings

    protected virtual Task<bool> GetResult() => Task.FromResult(true);

    /// <summary>The prize is drawn; the board waits for this.</summary>
    protected virtual Task OnStart() => Task.CompletedTask;

    /// <param name="isSuccess">False: nothing was drawn, and nothing moves.</param>
    protected virtual void ReportFinish(bool isSuccess) { }

    /// <summary>The field that was drawn last.</summary>
    protected virtual int GetStopIndex() => 0;

    protected virtual void ShowReward() { }

    // ---- at rest

    public void InitRewards(IReadOnlyList<TurntableReward> rewards)
    {
        for (int i = 0; i < Math.Min(obj_rewards.Length, rewards.Count); i++)
        {
            obj_rewards[i].SetData(rewards[i].data, bindTips: false, num_prefix: "x");
            obj_effs[i].SetActive(rewards[i].isSpecial);
        }
        _perAngle = 360f / obj_rewards.Length;
        if (_isTurning) return;
        TurnTo(GetStopIndex());
        Highlight(1);
        if (img_pointer is null) return;
        Tweens.Kill(img_pointer.Node);
        img_pointer.Node.LocalAngles = default;
    }

    void TurnTo(int field) => obj_turntable.LocalAngles = new(0, 0, _perAngle * field);

    void Highlight(float alpha)
    {
        if (img_selected is null) return;
        img_selected.Node.SetActive(true);
        Tweens.Kill(img_selected);
        img_selected.Fade(alpha, FADE);
    }

    // ---- a turn

    public void StartSpin() => Spin().Forget();

    async Task Spin()
    {
        int turn = ++Turn;
        _isTurning = true;
        bool isDrawn = false;
        try
        {
            isDrawn = await GetResult();
            if (isDrawn && turn == Turn) await OnStart();
        }
        catch (Exception failure)
        {
            Log.Error($"a wheel stands still: {failure}\n");
            isDrawn = false;
        }
        if (turn != Turn || !this.Exists()) return;
        if (isDrawn) StopSpin();
        else
        {
            _isTurning = false;
            ReportFinish(false);
        }
    }

    void StopSpin()
    {
        if (!Node.Active)
        {
            _isTurning = false;
            return;
        }
        int field = GetStopIndex(), passing = Under;
        Highlight(0);
        img_pointer?.Node.ShakeRotation(duration, new(0, 0, TREMBLE)).SetEase(spin_curve);
        obj_turntable.LocalRotateFar(new(0, 0, _perAngle * field - 360 * baseSpinCount), duration).SetEase(spin_curve).OnUpdate(() =>
        {
            if (Under == passing) return;
            passing = Under;
            SoundManager.Instance.PlayEffect("wheel_spin");
        }).OnComplete(() =>
        {
            _isTurning = false;
            SoundManager.Instance.PlayEffect("wheel_stop");
            TurnTo(field);
            Highlight(1);
            ShowReward();
            ReportFinish(true);
        });
    }

    /// <summary>The field below the pointer.</summary>
    int Under => (int)MathF.Round(obj_turntable.LocalAngles.Z / _perAngle);

    /// <summary>Its window closes: it stops where it is and tells nobody.</summary>
    public void InstantKill()
    {
        Turn++;
        _isTurning = false;
        if (img_pointer is not null) Tweens.Kill(img_pointer.Node);
        Tweens.Kill(obj_turntable);
    }
}
