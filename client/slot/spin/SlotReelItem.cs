using System.Collections;

namespace Town;

/// <summary>A reel: a strip of symbols that runs down and round. The first of its cells brings the result in from above and comes
/// to rest in the middle.</summary>
public sealed class SlotReelItem : Component
{
    const int LAST = 2;
    const float CALM = 0.15f, HASTY = 0.075f, TIRED = 0.2f;
    const string SPIN = "slot_spin";

    /// <summary>Seconds by which it lags behind. The last reel has to stop last: its stop ends the spin.</summary>
    public float delay;

    /// <summary>The speed from which on symbols are blurred, in units a step.</summary>
    public float blurSpeed = 999;

    public float accelTime = 0.5f, decelTime = 1, stopTime = 1;

    /// <summary>How the last reel creeps to its stop when the others have already stopped on the same symbol.</summary>
    public Curve stopCurve = new(new CurveKey(0, 0, 0, 3.2f), new CurveKey(1, 1));

    public string targetSymbol { get; private set; } = "";
    public bool isSpinning { get; private set; }
    public float curSpeed { get; private set; }
    public string[] curSymbols { get; private set; } = [];

    readonly List<SlotIconManager> items = [];
    float rangeY, offsetY, curSoundInterval;
    bool shouldStop, isStopping, _isBait, _isLastBlur;
    int _index;
    string _key = "";
    Tween? accelAnim, decelAnim, stopAnim, _soundAnim;
    Routine? _sound;

    /// <param name="initSymbols">How it stood when it was last seen; what is missing comes by chance.</param>
    public void InitReel(int index, SlotIconManager manager, string[] initSymbols)
    {
        _index = index;
        _key = ModuleSlot.ReelKey(moduleSlot.GetActiveScheduleId(), index);
        ResetSlot();
        offsetY = manager.Node.Rect.Height;
        int count = (int)(Node.Rect.Height / offsetY) + 1 | 1; // one stands in the middle
        rangeY = offsetY * count;
        curSymbols = new string[count];
        for (int i = 0; i < count; i++)
        {
            if (i == items.Count) items.Add(manager.Node.Copy(Node, $"cell{i}").Get<SlotIconManager>()!);
            var cell = items[i].Node;
            cell.ResetPlace();
            cell.SetActive(true);
            Put(i, offsetY * i);
            curSymbols[i] = initSymbols.ElementAtOrDefault(i) is { Length: > 0 } known ? known : AnySymbol();
            items[i].SetSymbol(curSymbols[i], isBlur: false);
        }
    }

    static string AnySymbol() => QMConfig.SLOT_SYMBOLS[Luck.Dice().Next(QMConfig.SLOT_SYMBOLS.Length)];

    public void ResetSlot()
    {
        foreach (var anim in (Tween?[])[accelAnim, decelAnim, stopAnim, _soundAnim]) anim?.Kill();
        accelAnim = decelAnim = stopAnim = _soundAnim = null;
        shouldStop = isStopping = isSpinning = _isLastBlur = false;
        curSpeed = 0;
        targetSymbol = "";
        curSoundInterval = CALM;
    }

    public void StartSpin()
    {
        isSpinning = true;
        accelAnim = Tweens.Value(this, accelTime, () => curSpeed, value => curSpeed = value, rangeY / 10).SetDelay(delay)
            .SetEase(Ease.InSine).OnComplete(() => accelAnim = null);
        curSoundInterval = CALM;
        Hurry(HASTY, accelTime).SetDelay(delay).SetEase(Ease.InSine);
        _sound?.Stop();
        _sound = StartRoutine(PlaySpinSound());
    }

    Tween Hurry(float interval, float time)
    {
        _soundAnim?.Kill();
        return _soundAnim = Tweens.Value(this, time, () => curSoundInterval, value => curSoundInterval = value, interval);
    }

    /// <param name="isBait">Whether to take its time, because the others match.</param>
    public void StopOnSymbol(string symbol, bool isBait)
    {
        _isBait = isBait;
        Save([symbol]);
        accelAnim?.Kill();
        accelAnim = null;
        decelAnim = Tweens.Value(this, decelTime, () => curSpeed, value => curSpeed = value, rangeY / 100).SetDelay(delay)
            .SetEase(Ease.OutCubic).OnStart(() =>
            {
                targetSymbol = symbol;
                if (isBait) Tweens.Call(this, decelTime / 2, () => shouldStop = isSpinning);
                else shouldStop = true;
            }).OnComplete(() => decelAnim = null);
    }

    void Save(string[] symbols) => UtilsFunc.SetString(_key, JsonHelper.ToJson(symbols));

    protected override void FixedUpdate()
    {
        if (curSpeed != 0 && !isStopping) Run();
    }

    protected override void Update()
    {
        if (curSpeed != 0 && isStopping) Settle();
    }

    void Run()
    {
        bool isBlur = !shouldStop && MathF.Abs(curSpeed) >= blurSpeed, hasChanged = isBlur != _isLastBlur;
        _isLastBlur = isBlur;
        for (int i = 0; i < items.Count; i++)
        {
            float y = items[i].Node.Rect.AnchoredPosition.Y - curSpeed;
            bool isWrapped = y < -rangeY / 2;
            Put(i, y);
            if (isWrapped && i == 0 && shouldStop && targetSymbol != "") isStopping = true;
            if (isWrapped) curSymbols[i] = i == 0 && isStopping ? targetSymbol : AnySymbol();
            if (isWrapped || hasChanged) items[i].SetSymbol(curSymbols[i], isBlur);
        }
        if (!isStopping) return;
        decelAnim?.Kill();
        for (int i = 0; i < items.Count; i++) items[i].SetSymbol(curSymbols[i], isBlur: false);
        Settle();
    }

    /// <summary>Moves the first cell to the middle, and the others with it.</summary>
    void Settle()
    {
        var first = items[0].Node;
        if (stopAnim is null)
        {
            float time = _isBait ? MathF.Abs(first.Rect.AnchoredPosition.Y / curSpeed) / 15 : stopTime;
            stopAnim = Tweens.Value(this, time, () => first.Rect.AnchoredPosition.Y, y => first.Rect.AnchoredPosition = new(0, y), 0);
            var tired = Hurry(TIRED, time);
            foreach (var anim in (Tween[])[stopAnim, tired])
                if (_isBait) anim.SetEase(stopCurve);
                else anim.SetEase(Ease.OutBack);
            stopAnim.OnComplete(Rest);
            Save(curSymbols);
        }
        for (int i = 1; i < items.Count; i++) Put(i, first.Rect.AnchoredPosition.Y + offsetY * i);
    }

    void Rest()
    {
        for (int i = 0; i < items.Count; i++) Put(i, offsetY * i);
        SoundManager.Instance.PlayEffect($"slot_spin_stop_{_index}");
        ResetSlot();
        if (_index == LAST) moduleSlot.ReportSpinFinish();
    }

    /// <summary>Places a cell. One that leaves the strip at one end comes back at the other.</summary>
    void Put(int cell, float y) =>
        items[cell].Node.Rect.AnchoredPosition = new(0, y > rangeY / 2 ? y - rangeY : y < -rangeY / 2 ? y + rangeY : y);

    /// <summary>The last reel rattles for all of them.</summary>
    IEnumerator PlaySpinSound()
    {
        SoundManager.Instance.PlayRapidEffect(SPIN);
        while (isSpinning && _index == LAST)
        {
            SoundManager.Instance.PlayRapidEffect(SPIN);
            yield return Wait.Seconds(decelAnim is not null || accelAnim is not null || isStopping
                ? curSoundInterval
                : 5 / Math.Max(1, curSpeed));
        }
    }
}
