namespace Town;

/// <summary>A wheel of prizes that turns under a pointer. Each kind says what lies on it, how a prize is drawn and shown.</summary>
public abstract class TurntableItem : Component
{
    const float FADE = 0.2f, TREMBLE = 15;

    public sealed class TurntableReward
    {
        public RewardItemData data;

        /// <summary>Whether its field on the wheel is highlighted.</summary>
        public bool isSpecial;
    }

    /// <summary>The board with the prizes. Field i lies under the pointer when the board is turned by i fields.</summary>
    public Node obj_turntable;
    public Picture? img_frame, img_board, img_selected, img_pointer;
    public CommonItem[] obj_rewards;
    public Node[] obj_effs;
    public float baseSpinCount = 4, duration = 4;

    /// <summary>The course of a turn: it starts with a jerk and slows down for a long time.</summary>
    public Curve spin_curve = new(new CurveKey(0, 0), new CurveKey(0.3f, 0.42f, 1.6f, 1.6f), new CurveKey(1, 1));

    float _perAngle;

    /// <summary>Whether a turn is under way, from the draw to the stop. Meanwhile nothing else moves the board, and the menu's counters
    /// don't give away what was won.</summary>
    bool _isTurning { get; set => MenuCounter.Waits = field = value; }

    /// <summary>Goes up with every turn, and when the window closes: a draw that comes late can tell that nobody waits for it.</summary>
    protected int Turn { get; private set; }

    // ---- what each kind brings

    protected virtual Task<bool> GetResult() => Task.FromResult(true);

    /// <summary>Runs when the prize is drawn. The board begins to turn once this is done.</summary>
    protected virtual Task OnStart() => Task.CompletedTask;

    /// <param name="isSuccess">Whether a prize was drawn. If not, nothing moves.</param>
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
            Log.Error($"the wheel was stopped: {failure}\n");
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

    /// <summary>Stops the wheel where it is and reports nothing, because its window closes.</summary>
    public void InstantKill()
    {
        Turn++;
        _isTurning = false;
        if (img_pointer is not null) Tweens.Kill(img_pointer.Node);
        Tweens.Kill(obj_turntable);
    }

    /// <summary>A restart destroys the window without closing it.</summary>
    protected override void OnDestroyed()
    {
        if (_isTurning) InstantKill();
    }
}
