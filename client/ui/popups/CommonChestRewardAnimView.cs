using System.Collections;

namespace Town;

/// <summary>A chest opens and shows what is in it. The player claims it, or watches an advert for more,
/// and everything flies to its counter.</summary>
public sealed partial class CommonChestRewardAnimView : LayoutBase
{
    const float CHEST_WAITS = 1.1f, OPEN_WAITS = 0.3f, CHEST_GOES = 0.7f, GLOW_GOES = 0.7f, PULSE_AFTER = 10, PULSE = 0.7f, APPEAR = 0.2f,
        LEAVE = 0.15f;

    static readonly Vector2 _startSize = new(225);

    static bool _hideMainMenu;

    public CommonItem[] rewards;
    public Node btn_claim, btn_ad, btn_open;
    public Image img_chest;

    /// <summary>The light behind everything, that of a chest that stays closed, and the glow of the chest itself.</summary>
    public Node obj_eff, fx_gift, obj_light_eff;
    public Node obj_rewards;
    public RewardCounters counters;

    Options _shown;

    public override bool HideMainMenu => _hideMainMenu;

    AlphaGroup Cells => obj_rewards.GetOrAdd<AlphaGroup>();

    AlphaGroup Glow => obj_light_eff.GetOrAdd<AlphaGroup>();

    readonly record struct Options(
        RewardItemData[] Rewards, string[]? Chest, Action? OnHide, bool CanOpen, string[]? OpenChest, object? Protocol, bool ManualOpen,
        Node? From, float MoveTime, Func<Task<bool>>? OnClaim, Func<Task<bool>>? OnAd, int AdMultiplier);

    /// <param name="chestIcon">The closed chest. Without one everything is there at once.</param>
    /// <param name="onHide">Called once, just before it closes, but not if a story closes it. It has to bring the main menu back.</param>
    /// <param name="canOpen">Whether the chest is seen open before it is gone.</param>
    /// <param name="protocol">While the reply to this request is missing, nothing can be claimed.</param>
    /// <param name="manualOpen">Whether the chest waits for a tap.</param>
    /// <param name="needMove">Whether it comes flying from <paramref name="org"/>.</param>
    /// <param name="onClaim">Claims the rewards. If it returns false, the window closes and nothing flies.</param>
    /// <param name="onAd">The same after an advert, which gives <paramref name="adMultiplier"/> times as much of everything.</param>
    public static void ShowRewards(RewardItemData[]? reward, string[]? chestIcon = null, Action? onHide = null, bool canOpen = false,
        string[]? chestOpenIcon = null, object? protocol = null, bool manualOpen = false, bool needMove = false, Node? org = null,
        float moveAnimTime = 1, bool hideMainMenu = true, Func<Task<bool>>? onClaim = null, Func<Task<bool>>? onAd = null,
        int adMultiplier = 1)
    {
        if (reward is not { Length: > 0 }) return;
        _hideMainMenu = hideMainMenu;
        Open<CommonChestRewardAnimView>(view => view.ShowReward(new(reward, chestIcon, onHide, canOpen, chestOpenIcon, protocol, manualOpen,
            needMove ? org : null, moveAnimTime, onClaim, onAd, adMultiplier)));
    }

    public override void OnShow()
    {
        before_hide_func = hide => FadeTo(0, LEAVE).OnEnd(hide);
        btn_claim.OnTap(Claim);
        Node.Find("veil")?.PointsTo(btn_claim);
        btn_ad.OnTap(() =>
        {
            var shown = _shown;
            if (!IsWaiting) moduleAd.WatchStaticAd(() => ClaimMore(shown).Forget());
        });
    }

    protected override bool BringsMenuBack => _shown.OnHide is null;

    public override void OnHide()
    {
        Reset();
        CsNetworkHandler.CheckEnengyChange(false);
    }

    void Reset()
    {
        StopAllRoutines();
        foreach (var node in (Node[])[img_chest.Node, obj_eff, obj_light_eff, btn_claim, btn_ad]) Tweens.Kill(node);
        Tweens.Kill(img_chest);
        Tweens.Kill(Glow);
        Tweens.Kill(Cells);
        Cells.Alpha = 1;
        img_chest.Color = Color.White; // it may have been fading
        foreach (var node in (Node[])[obj_eff, obj_rewards, img_chest.Node, obj_light_eff, btn_open, btn_claim, btn_ad, fx_gift])
            node.SetActive(false);
        foreach (var node in (Node[])[btn_claim, btn_ad, img_chest.Node]) node.LocalScale = Vector3.One;
    }

    void ShowReward(Options shown)
    {
        Reset();
        _shown = shown;
        _leaving = _isAnswering = false;
        Fill(1);
        StartRoutine(Present());
    }

    void Fill(int multiplier) =>
        rewards.Show(_shown.Rewards.Length,
            (cell, i) => cell.SetData(_shown.Rewards[i].icon, $"x{multiplier * _shown.Rewards[i].rewardCount}"));

    // ---- the chest

    IEnumerator Present()
    {
        bool hasChest = _shown.Chest is { Length: > 0 }, hasCome = !hasChest;
        img_chest.SetTexture();
        if (hasChest) img_chest.SetTexture(_shown.Chest, () => hasCome = true);
        yield return Wait.Until(() => hasCome);
        if (_shown.From.Exists())
        {
            FlyIn(_shown.From, hasChest);
            yield return Wait.Seconds(_shown.MoveTime + 0.1f);
        }
        if (_shown.ManualOpen)
        {
            bool isTapped = false;
            ShowChest();
            btn_open.SetActive(true);
            btn_open.OnTap(() =>
            {
                isTapped = true;
                SoundManager.Instance.PlayEffect("click_chest");
            });
            yield return Wait.Until(() => isTapped);
            btn_open.SetActive(false);
            yield return img_chest.Node.Resize(_startSize, 0.15f).Task;
        }
        Reveal(hasChest);
        ShowChest();
        Rattle();
        yield return Wait.Seconds(CHEST_WAITS);
        if (hasChest) SoundManager.Instance.PlayEffect("chest_open");
        if (_shown is { CanOpen: true, OpenChest: { Length: > 0 } open })
        {
            img_chest.SetTexture(open);
            yield return Wait.Seconds(OPEN_WAITS);
            img_chest.Fade(0, CHEST_GOES).SetEase(Ease.OutQuad);
            img_chest.Node.Scale(0, CHEST_GOES).SetEase(Ease.InQuad);
            yield return Wait.Seconds(CHEST_GOES);
        }
        img_chest.Node.SetActive(false);
    }

    void ShowChest()
    {
        img_chest.Node.LocalPosition = img_chest.Node.LocalAngles = default;
        img_chest.Node.LocalScale = Vector3.One;
        img_chest.Node.SetActive(true);
    }

    /// <summary>Shakes the chest. One that doesn't open shrinks away in time for the rewards.</summary>
    void Rattle()
    {
        var chest = img_chest.Node;
        chest.PunchRotation(new(0, 0, 9), CHEST_WAITS - APPEAR, vibrato: 6);
        if (!_shown.CanOpen) chest.Scale(0, APPEAR).SetEase(Ease.InBack).SetDelay(CHEST_WAITS - APPEAR);
    }

    /// <summary>Lets the chest fly in. It grows on its way, and its glow with it.</summary>
    void FlyIn(Node from, bool hasGlow)
    {
        var chest = img_chest.Node;
        var size = from.Rect.Size;
        chest.SetActive(true);
        chest.Position = from.Position;
        chest.Rect.Size = size;
        chest.LocalMove(default, _shown.MoveTime);
        chest.Resize(_startSize, _shown.MoveTime);
        obj_light_eff.SetActive(hasGlow);
        if (!hasGlow) return;
        obj_light_eff.Position = chest.Position;
        obj_light_eff.LocalScale = new(size / _startSize, 1);
        Glow.Alpha = 0;
        obj_light_eff.LocalMove(default, _shown.MoveTime);
        obj_light_eff.Scale(1, _shown.MoveTime);
        Glow.Fade(1, _shown.MoveTime);
    }

    // ---- what is in it

    void Reveal(bool hasChest)
    {
        obj_light_eff.SetActive(hasChest);
        obj_light_eff.LocalPosition = default;
        obj_light_eff.LocalScale = Vector3.One;
        Glow.Alpha = 1;
        obj_eff.SetActive(true);
        obj_eff.LocalScale = new(0.6f);
        obj_eff.Scale(1, APPEAR).SetEase(Ease.OutBack);
        obj_rewards.SetActive(true);
        fx_gift.SetActive(!_shown.CanOpen);
        btn_claim.SetActive(true);
        btn_ad.SetActive(moduleUser.IsAdOpen() && _shown.OnAd is not null);
        Unwrap(rewards.Take(_shown.Rewards.Length).Select(static cell => cell.Node), [btn_claim, btn_ad], hasChest ? CHEST_WAITS : 0);
        StartRoutine(FadeGlow());
        StartRoutine(Pulse());
    }

    IEnumerator FadeGlow()
    {
        yield return Wait.Seconds(_shown.CanOpen ? 1.7f : 1.4f);
        Glow.Fade(0, GLOW_GOES);
    }

    /// <summary>Lets the buttons pulse after a while, for players who do nothing.</summary>
    IEnumerator Pulse()
    {
        yield return Wait.Seconds(PULSE_AFTER);
        foreach (var button in (Node[])[btn_claim, btn_ad])
        {
            if (!button.Active) continue;
            Tweens.Kill(button);
            button.LocalScale = Vector3.One;
            button.Scale(1.1f, PULSE).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
        }
    }
}
