using System.Collections;

namespace Town;

/// <summary>Shows what the player has just been given: one thing after the other jumps into a row,
/// and together they fly to their counters.</summary>
public sealed class ClaimRewardsView : LayoutBase, IKeptFromStories
{
    const float STAY = 0.8f, STEP = 0.3f;

    /// <summary>Opacity of the veil. It is low, so that the town stays in sight.</summary>
    const float VEIL = 0.4f;

    /// <summary>A place for each cell.</summary>
    public Node[] pos_to;
    public ClaimRewardItem[] effect_temp;
    public Node obj_mask;
    public RewardCounters counters;

    Action? _callback;
    float _stayTime = STAY, _startDelay;
    Vector2 _itemOffset;

    AlphaGroup Veil => obj_mask.GetOrAdd<AlphaGroup>();

    /// <param name="callback">Called once, when everything has flown or another showing takes its place.</param>
    /// <param name="type">The kind of all of them.</param>
    /// <param name="rcItems">Extra amounts that are written beside those with the same id …</param>
    /// <param name="idsItems">… in two colours.</param>
    /// <param name="delay">Seconds before it starts, for something else to be seen first. No veil lies over that.</param>
    public static void Show(List<Player.StructIDNum> items, bool show_mask = true, Action? callback = null,
        int type = QMConfig.MAPITEM_TYPE_ITEM, List<Player.StructIDNum>? rcItems = null, List<Player.StructIDNum>? idsItems = null,
        float delay = 0) =>
        Open<ClaimRewardsView>(view =>
        {
            view.obj_mask.SetActive(show_mask);
            Tweens.Kill(view.Veil);
            view.Veil.Alpha = delay > 0 ? 0 : VEIL;
            view._startDelay = delay;
            view.StopAllRoutines();
            var replaced = view._callback;
            view._callback = callback;
            replaced?.Invoke();
            view.StartRoutine(view.Present(items, type, rcItems ?? [], idsItems ?? []));
            TimerManager.Instance.DelayCallFunc(_ =>
            {
                foreach (var item in items) moduleItem.CheckCollections($"{item.ItemId}", canPop: true);
            }, STEP);
        });

    /// <summary>Like the setters below, it holds only for the current showing.</summary>
    public void SetStartDelay(float delay) => _startDelay = delay;

    public void SetItemOffset(Vector3 offset) => _itemOffset = new(offset.X, offset.Y);

    /// <summary>Sets how many seconds the full row stays. Below 0 it stays until another time is set.</summary>
    public void SetStayTime(float stayTime) => _stayTime = stayTime;

    [ForScripts] public void SetCallback(Action? callback) => _callback = callback;

    public override void OnHide()
    {
        CsNetworkHandler.CheckEnengyChange(false);
        var callback = _callback; // still there if something else has closed it early
        _stayTime = STAY;
        _startDelay = 0;
        _itemOffset = default;
        _callback = null;
        callback?.Invoke();
    }

    /// <summary>Over the town, taps pass through the prizes to what lies behind.
    /// Over a window they don't, as they could buy something there.</summary>
    protected override void Update() =>
        Node.GetOrAdd<AlphaGroup>().Hits = GUIManager.Instance.OverMap.Any(window => window != this);

    IEnumerator Present(List<Player.StructIDNum> items, int type, List<Player.StructIDNum> rcItems, List<Player.StructIDNum> idsItems)
    {
        int count = Math.Min(items.Count, effect_temp.Length);
        for (int i = 0; i < pos_to.Length; i++) pos_to[i].SetActive(i < count);
        foreach (var cell in effect_temp) cell.Node.SetActive(false);
        if (count > 0)
        {
            yield return null; // until the row is laid out
            if (_startDelay > 0) yield return Wait.Seconds(_startDelay);
            if (Veil.Alpha < VEIL) Veil.Fade(VEIL, STEP);
            for (int i = 0; i < count; i++)
            {
                var cell = effect_temp[i];
                var item = items[i];
                cell.Node.SetActive(true);
                cell.icon.SetTexture(type == QMConfig.MAPITEM_TYPE_ITEM
                    ? new BagItemData(item.ItemId).icon
                    : UIItemAnimationManager.PictureOf(item.ItemId, type));
                cell.lbl_num.Value = $"+{item.ItemNum}{Extras(idsItems, item, "<color=#7585FF>(+{0})</color>")}{Extras(rcItems, item, "\n<color=#11EE00>+{0}</color>")}";
                cell.PlayShow(pos_to[i], _itemOffset);
                yield return Wait.Seconds(STEP);
            }
            if (_stayTime < 0) yield return Wait.Until(() => _stayTime >= 0);
            yield return Wait.Seconds(_stayTime);
            for (int i = 0; i < count; i++) effect_temp[i].PlayOut(counters.Of(type, $"{items[i].ItemId}").Position);
            Veil.Fade(0, STEP);
            yield return Wait.Seconds(STEP);
            SoundManager.Instance.PlayEffect(Has(UIItemAnimationManager.GOLD) ? "gold_reward"
                : Has(UIItemAnimationManager.GEM) ? "gem"
                : "claim_item");
        }
        var callback = _callback;
        _callback = null;
        Hide();
        callback?.Invoke();
        if (count > 0) EventManager.Instance.PostEvent(EventConfig.PLAYER_GEM_CHANGE);

        bool Has(string counter) =>
            type == QMConfig.MAPITEM_TYPE_ITEM
            && items.Take(count).Any(item => UIItemAnimationManager.FinanceButton(item.ItemId) == counter);
    }

    static string Extras(List<Player.StructIDNum> extras, Player.StructIDNum item, string format) =>
        string.Concat(extras.Where(extra => extra.ItemId == item.ItemId && extra.ItemNum > 0)
            .Select(extra => string.Format(format, extra.ItemNum)));
}
