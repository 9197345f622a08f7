/*
 * Lets the player pick one reward of a shared chest, either their own or that of the player they
 * are viewing, and claim it. RefreshData reads the chest from moduleHomeEvent and UpdateRewardInfo
 * then fills the bowls from it, in that order, both on opening and after an update event. A tap on
 * a free bowl runs SetSelected, which calls back into OnSelectOrder, so the choice is held twice:
 * as the bowl in the static current_select and as its number in _selectedIndex. Claim checks that
 * choice before sending it, while Update watches for the chest to expire or vanish.
 */
using static Town.RespHomeEvent;

namespace Town;

/// <summary>A shared chest, shown as a pot with bowls. Everybody picks one; once the owner has picked, others may come.</summary>
public sealed class SharedChestClaimView : LayoutBase
{
    const int NONE = -1;
    const float BREATH = 0.1f;

    public Node mask, btn_close, btn_help;
    public Picture img_pot, btn_claim;
    public SharedChestClaimItem[] reward_items;
    public Text txt_title, txt_desc;

    SharedChest _data = new();
    List<SharedChestReward> _rewardList = [];
    string _itemId = "";
    bool _isSelf, _isClaimed, _dataRetrieved;
    int _selectedIndex = NONE;
    TplHomeEventSharedChest? _tpl;

    /// <summary>
    /// _selectedIndex is the reward's idx, which counts from 1, while the list counts from 0: idx 3
    /// is element 2. This relies on the list being sorted by idx without gaps. A number beyond the
    /// end gives null.
    /// </summary>
    SharedChestReward? Picked => _selectedIndex == NONE ? null : _rewardList.ElementAtOrDefault(_selectedIndex - 1);

    /// <summary>
    /// Looked up anew on each call, so null tells that the chest has gone since _data was read.
    /// </summary>
    SharedChest? Chest => _isSelf
        ? moduleHomeEvent.GetSharedChestDataByItemId(_itemId)
        : moduleHomeEvent.GetSharedChestMemberDataByItemId(moduleOtherUser.account?.gId ?? "", _itemId);

    static bool IsFree(SharedChestReward part) => part.playerId is null or "";

    public static void Show(string itemId, bool isSelf) => Open<SharedChestClaimView>(view => view.SetData(itemId, isSelf), about: itemId);

    [Sample("soup")] static void ShowSample() => Show(moduleHomeEvent.OwnChests[0].itemId, isSelf: true);

    public void SetData(string itemId, bool isSelf)
    {
        _itemId = itemId;
        _isSelf = isSelf;
        if (RefreshData()) UpdateRewardInfo();
    }

    public override void OnShow()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.sharedchest.help"));
        btn_claim.OnTap(Claim);
        // Only an update with exactly two parameters, the second being this chest's item, causes a
        // refresh.
        Listen(moduleHomeEvent, ModuleHomeEvent.EVENT_SHARED_CHEST_UPDATE,
            (_, param) => { if (param is [_, var item] && $"{item}" == _itemId && RefreshData()) UpdateRewardInfo(); });
    }

    public override void OnHide()
    {
        _dataRetrieved = false;
        _isClaimed = false;
        Unpick();
    }

    /// <summary>
    /// Clears both halves of the choice but redraws nothing; a bowl loses its picked look when
    /// SetData fills it again.
    /// </summary>
    void Unpick() => (_selectedIndex, SharedChestClaimItem.current_select) = (NONE, null);

    /// <returns>Whether the chest is still there; otherwise the window closes.</returns>
    bool RefreshData()
    {
        _dataRetrieved = true;
        if (Chest is not { } chest)
        {
            Expire();
            return false;
        }
        _data = chest;
        if (MapManager.Instance.GetGameObjectData(_itemId.ToInt()) is { } pot)
            img_pot.SetTexture(moduleTpl.GetMapBuildingTpl(pot.resource_id)?.icon);
        _rewardList = [.. chest.rewardInfoList.OrderBy(static part => part.idx)];
        _isClaimed = _rewardList.Exists(static part => part.playerId == moduleUser.userId);
        // Somebody may have taken the picked bowl meanwhile. This needs the new list, which Picked
        // reads, and must come before UpdateRewardInfo, which would select the bowl again.
        if (Picked is { } picked && !IsFree(picked)) Unpick();
        _tpl = moduleTpl.GetHomeEventSharedChestTpl(chest.tplId);
        if (_tpl is not null) txt_title.Value = UtilsFunc.I18n(_tpl.nameId);
        txt_desc.Value = UtilsFunc.I18n($"ui.sharedchest.desc.{(_isClaimed ? "claimed" : _isSelf ? "self.claiming" : "other.claiming")}");
        RefreshButton();
        return true;
    }

    void UpdateRewardInfo()
    {
        reward_items.Show(_rewardList.Count, (cell, i) => cell.SetData(_rewardList[i], _isClaimed, OnSelectOrder));
        // Filling the cells has wiped the picked look, so it is put back here. That also runs
        // OnSelectOrder again.
        if (SharedChestClaimItem.current_select is { } picked && reward_items.Contains(picked)) picked.SetSelected(true);
    }

    public void OnSelectOrder(SharedChestReward data)
    {
        if (_isClaimed) return;
        _selectedIndex = data.idx;
        RefreshButton();
    }

    /// <summary>
    /// Without a template row the limit counts as reached, so the button shows as unavailable.
    /// </summary>
    public bool AtClaimLimit() => _tpl is null || ModuleHomeEvent.IsAtLimit(_tpl);

    void RefreshButton()
    {
        // The button stays active even when it looks unavailable, because a tap on it makes Claim
        // say what is missing.
        btn_claim.Node.SetActive(true);
        bool canClaim = !_isClaimed && Picked is { } picked && IsFree(picked) && !AtClaimLimit();
        btn_claim.SetSpriteTo(canClaim ? "available" : "unavailable");
    }

    /// <summary>
    /// The order of the checks matters: a missing _tpl must be caught before AtClaimLimit, which is
    /// true for it too, as SayLimit needs the row. The owner's claim starts only once the
    /// confirmation is accepted; a guest's starts at once.
    /// </summary>
    async Task Claim()
    {
        if (_isClaimed) Say("ui.sharedchest.desc.claimed");
        else if (_selectedIndex == NONE) Say("ui.sharedchest.tips.selectreward");
        else if (_tpl is null) Hide();
        else if (AtClaimLimit()) ModuleHomeEvent.SayLimit(_tpl);
        else if (Picked is not { } picked || !IsFree(picked)) return;
        else if (_isSelf)
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.sharedchest.text.confirmshare"),
                funcOK: () => Claim(moduleHomeEvent.ShareSharedChest).Forget());
        else await Claim(moduleHomeEvent.GetSharedChestReward);

        static void Say(string text) => moduleView.ShowStaticTipsWithId(text);
    }

    /// <summary>
    /// Sends the reward's idx, not its list position: the first bowl is 1.
    /// </summary>
    Task Claim(Func<string, int, Task<bool>> take) => HideAfter(take(_data.gId, _selectedIndex));

    /// <summary>Closes the window when the chest has expired or is gone, as when its owner or the player has left the guild.</summary>
    protected override void Update()
    {
        if (!_dataRetrieved) return;
        // An expireTime of 0 means no end. Otherwise the chest is over from that very second: with
        // 1000 it is cold at 1000, not at 999.
        bool isCold = _data.expireTime != 0 && Now >= _data.expireTime;
        if (!isCold && Chest is not null) return;
        // Cleared first, so that later frames don't close the window or show the tip again.
        _dataRetrieved = false;
        Expire();
        if (isCold) TimerManager.Instance.DelayCallFunc(static _ => moduleView.ShowStaticTipsWithId("ui.sharedchest.tips.expired"), BREATH);
    }
}

/// <summary>One bowl: full, picked by the player, or empty with the face of whoever had it.</summary>
public sealed class SharedChestClaimItem : Component
{
    /// <summary>The bowl that is picked: only one can be.</summary>
    internal static SharedChestClaimItem? current_select;

    public Node obj_unclaimed, obj_claimed, bg_claimed, bg_selected, spr_select;
    public CommonItem item_unclaimed, item_claimed;
    public Picture img_player;

    Action<SharedChestReward>? _onSelect;

    public SharedChestReward? item_data { get; private set; }

    /// <summary>
    /// Set once per cell, so it reads item_data at the moment of the tap; the cell may have been
    /// filled anew since.
    /// </summary>
    protected override void OnCreated() => img_player.OnTap(() =>
    {
        if (item_data?.playerId is { Length: > 0 } player && player != moduleUser.userId) RankOtherInfoView.Show(player);
        else moduleView.ShowStaticTipsWithId("ui.sharedchest.tips.isself"); // also on the bowl that is only picked
    });

    public void SetData(SharedChestReward data, bool isClaimed, Action<SharedChestReward> on_click)
    {
        item_data = data;
        _onSelect = on_click;
        if (moduleTpl.GetHomeEventSharedChestLibTpl(data.rewardId) is { } row)
        {
            var reward = new RewardItemData(row.rewardId, row.rewardType, row.rewardNum);
            // Both states get the same reward, so it stays visible when the bowl changes its look.
            // The tips are bound to the whole cell instead.
            foreach (var cell in (CommonItem[])[item_unclaimed, item_claimed]) cell.SetData(reward, bindTips: false, num_prefix: "x");
            moduleView.BindTipsForReward(Node, row.rewardId, row.rewardType, row.rewardNum, isTop: data.idx < 4, held: true);
        }
        bool isTaken = data.playerId is { Length: > 0 };
        spr_select.SetActive(false);
        obj_unclaimed.SetActive(!isTaken);
        obj_claimed.SetActive(isTaken);
        bg_claimed.SetActive(isTaken);
        bg_selected.SetActive(false);
        // Only the part before the first "|" is the face: "7|2" gives "7".
        if (isTaken) img_player.SetFace(data.icon.Split('|')[0]);
        // The handler keeps the isTaken and isClaimed of this call, so the cell must be filled
        // again when either changes.
        Node.OnTap(() =>
        {
            if (!isTaken && !isClaimed) SetSelected(true);
            else if (isTaken)
                moduleView.ShowStaticTips(data.playerId == moduleUser.userId
                    ? UtilsFunc.I18n("ui.sharedchest.tips.claimed")
                    : UtilsFunc.I18n("ui.sharedchest.tips.claimedby", data.name));
            else moduleView.ShowStaticTipsWithId("ui.sharedchest.desc.claimed");
        });
    }

    /// <summary>Picks the bowl, which has the player's face on it at once, or lets go of it.</summary>
    public void SetSelected(bool is_select)
    {
        // The former bowl is let go before this one takes its place; that call returns before
        // _onSelect, so the window hears only of the new choice.
        if (is_select && current_select != this) current_select.OrNull()?.SetSelected(false);
        if (is_select) current_select = this;
        spr_select.SetActive(is_select);
        // Only for bowls that nobody has taken: letting go shows the bowl as unclaimed, whatever
        // item_data says.
        obj_claimed.SetActive(is_select);
        obj_unclaimed.SetActive(!is_select);
        bg_selected.SetActive(is_select);
        bg_claimed.SetActive(false);
        if (!is_select) return;
        img_player.SetFace(moduleUser.account?.icon.Split('|')[0]);
        _onSelect?.Invoke(item_data!);
    }
}
