using System.Collections;

namespace Town;

/// <summary>A chain of three steps: a pack, a free reward, and another pack. At its end waits something that can't be bought.</summary>
public sealed class PayContinuityView : Component
{
    const float FADE = 0.3f, TURN = 0.5f, PART = 1, ASIDE = 452;

    public Text lbl_gem, lbl_title, lbl_act_time;
    public PayContinuityItem[] items;
    public Picture icon_bg, icon_left, icon_right, icon;
    public AlphaGroup canvas;
    public Node root_items, root_icon, targetpos, ani_mask, btn_close;

    int _index;
    RespPayTimeLimit.Info? _info;
    Vector3[] _places = [];

    /// <summary>The chain whose end is being shown. It goes when the window closes, even if the player doesn't wait that long.</summary>
    RespPayTimeLimit.Info? _ending;

    /// <summary>The picture of what waits at the end.</summary>
    internal static string[]? PictureOf(RespPayTimeLimit.Info offer) => moduleTpl.GetItemTpl(offer.finishItemId)?.picture;

    protected override void OnEnabled() => modulePayment.RegistListener(ModulePayment.EVENT_PAYMENT_UPDATE, Redraw);

    protected override void OnDisabled()
    {
        modulePayment.RemoveListener(ModulePayment.EVENT_PAYMENT_UPDATE, Redraw);
        StopAllRoutines();
        if (_ending is null) return;
        modulePayment.RemovePayTimeLimitData(_ending);
        _ending = null;
        modulePayment.DispatchEvent(ModulePayment.EVENT_PAYMENT_UPDATE); // so that its button disappears, too
    }

    void Redraw(string name, object?[] param) => SetData(_index);

    public void SetData(int index)
    {
        _index = index;
        _info = modulePayment.GetPayTimeLimitInfo(moduleMap.IsNearDreams())?.ElementAtOrDefault(index);
        if (_info is not { } offer) return; // its last step is done: the window is about to close
        if (_places is []) _places = [.. items.Select(static card => card.Node.LocalPosition)];
        foreach (var (card, place) in items.Zip(_places))
        {
            Tweens.Kill(card.Node);
            card.Node.LocalPosition = place;
        }
        ani_mask.SetActive(false);
        Tweens.Kill(canvas);
        canvas.Alpha = 1;
        root_items.SetActive(true);
        Tweens.Kill(root_icon);
        root_icon.SetActive(false);
        root_icon.LocalScale = Vector3.One;
        root_icon.LocalPosition = new(0, -40, 0);

        lbl_title.Value = UtilsFunc.I18n(offer.title ?? "");
        lbl_gem.Value = $"{PlayerDataManager.Instance.Player?.GemNum ?? 0}";
        for (int i = 0; i < items.Length; i++) items[i].SetData(offer, i);
        foreach (var (picture, name) in ((Picture, string)[])[(icon_bg, "bg_"), (icon_left, "left_"), (icon_right, "right_")])
            picture.SetTexture("continuityicon", name + offer.pictureSuffix);
        btn_close.OnTap(static () => GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView));
        modulePayment.SetCallBackFunc(() => Finish(offer.scheduleId));
    }

    /// <summary>Called when the player has seen what they bought. After the last step it shows the end of the chain, even if the window was
    /// closed meanwhile.</summary>
    static void Finish(string scheduleId)
    {
        if (modulePayment.GetPayTimeLimitInfo(scheduleId) is not { continuityIdx: >= RespPayTimeLimit.STEPS }) return;
        if (moduleView.GetLayout(LayoutType.PayTimeLimitView) is PayTimeLimitView open) open.continuityView.PlayFinalItem();
        else
        {
            int index = modulePayment.GetCombineInfoList(moduleMap.IsNearDreams()).Count > 0
                ? 1
                : modulePayment.GetPayTimeLimitInfo(moduleMap.IsNearDreams())!.FindIndex(offer => offer.scheduleId == scheduleId);
            PayTimeLimitView.Show(index, null, isAutoReopen: false);
            Later().Forget();
        }

        static async Task Later()
        {
            while (GUIManager.Instance.IsBusy) await Delay(100);
            if (moduleView.GetLayout(LayoutType.PayTimeLimitView) is PayTimeLimitView opened) opened.continuityView.PlayFinalItem();
        }
    }

    protected override void Update()
    {
        if (_info is { } offer) lbl_act_time.Value = UtilsFunc.FormatCooldownTime(Math.Max(0, offer.endTime.ToInt() - Now));
    }

    /// <summary>Shows the end of the chain: the cards turn over one after the other, move apart, and reveal what was behind them.</summary>
    public void PlayFinalItem()
    {
        if (IsRunning && _info is { continuityIdx: >= RespPayTimeLimit.STEPS } offer && !StoryDataManager.Instance.IsCurrentStoryPlaying())
            StartRoutine(End(offer));
    }

    IEnumerator End(RespPayTimeLimit.Info offer)
    {
        _ending = offer;
        ani_mask.SetActive(true);
        icon.SetTexture(PictureOf(offer));
        canvas.Fade(0, FADE);
        foreach (var card in items) card.TurnBack();
        foreach (var card in items)
        {
            card.PlayRotate(final: true);
            yield return Wait.Seconds(TURN);
        }
        items[0].Node.LocalMove(new(-ASIDE, 0, 0), PART);
        items[^1].Node.LocalMove(new(ASIDE, 0, 0), PART);
        yield return Wait.Seconds(PART);
        root_items.SetActive(false);
        root_icon.SetActive(true);
        yield return Wait.Seconds(PART);
        root_icon.Scale(0.2f, TURN);
        root_icon.LocalMove(targetpos.LocalPosition, TURN);
        yield return Wait.Seconds(TURN);
        GUIManager.Instance.HideLayout(LayoutType.PayTimeLimitView);
    }
}
