namespace Town;

// A wish, from the first item that falls into the water to the gift that comes up.
public sealed partial class WishingPoolView
{
    const float SINK = 0.5f, RISE = 1;
    const int SINK_MS = 500, RISE_MS = 1000;

    /// <summary>Whether another item can be thrown in. If the last gift must be taken out first, the player is told so.</summary>
    public bool TakesMore()
    {
        if (obj_reward.ActiveSelf) moduleView.ShowStaticTipsWithId("ui.wishing.first");
        return moduleWishingPool.canPut && !obj_reward.ActiveSelf;
    }

    /// <summary>Ends when the last item that was thrown in lies in the water, or the player has seen what the last wish gave.</summary>
    Task _pause = Task.CompletedTask;

    /// <summary>Throws in an item that was tapped. While another one is sinking, or a gift flies to the bag, it follows that.</summary>
    public async Task Tap(string itemId, Vector3 from)
    {
        if (!_pause.IsCompleted)
        {
            do await Here(_pause);
            while (!_pause.IsCompleted); // somebody else's turn
            if (WishingPoolUIItem.Spare(_ruleId, itemId) == 0) return; // too late for an offer to buy it
        }
        Drop(itemId, from);
    }

    /// <summary>Throws in an item that was dragged over the water or tapped. If the player has none left, offers to buy it.</summary>
    public void Drop(string itemId, Vector3 from)
    {
        if (!TakesMore()) return;
        if (WishingPoolUIItem.Spare(_ruleId, itemId) > 0) PutItemInPool(itemId, from).Forget();
        else if (moduleTpl.GetItemTpl(itemId) is { goodsId: "" }) moduleView.ShowStaticTipsWithId(CommonTexts.TOO_FEW);
        else
            BuyOrderItemView.Show([new() { ItemId = itemId.ToInt(), ItemNum = 1 }], () => Buy(itemId, from).Forget(), CommonTexts.TOO_FEW,
                "ui.wishing.continue", needCalCount: moduleWishingPool.GetItemCount(_ruleId, itemId));
    }

    /// <summary>Buys an item and throws it in. Nothing else can be thrown in meanwhile, or there would be too much in the water.</summary>
    async Task Buy(string itemId, Vector3 from)
    {
        if (!moduleWishingPool.canPut) return;
        moduleWishingPool.canPut = false;
        bool isBought = await Here(moduleItem.BuyMissing([itemId.ToInt()], [1]));
        moduleWishingPool.canPut = true;
        if (isBought) await PutItemInPool(itemId, from);
    }

    async Task PutItemInPool(string itemId, Vector3 from)
    {
        moduleWishingPool.canPut = false;
        moduleWishingPool.PutPoolItem(_ruleId, itemId);
        _count = moduleWishingPool.CalculateWishingCount(_ruleId);
        _pause = PlayPutItemInPoolAni(GetNearestPos(from), itemId);
        await _pause;
        WriteMissing();
        effect_schedule.ChangeProgress(_count / (float)Rule.needItemNum);
        if (_count < Rule.needItemNum) moduleWishingPool.canPut = true;
        else await Wish();
    }

    /// <summary>The free place in the water nearest to where the item was let go.</summary>
    int GetNearestPos(Vector3 from) =>
        Enumerable.Range(0, obj_start.Length).Where(i => !moduleWishingPool.GetItemPos(_ruleId, i)).DefaultIfEmpty(0)
            .MinBy(i => Vector3.DistanceSquared(obj_start[i].Node.Parent!.Position, from));

    async Task PlayPutItemInPoolAni(int idx, string itemId)
    {
        moduleWishingPool.SetItemPos(_ruleId, idx);
        var falling = obj_start[idx];
        var lying = image_endpos[idx];
        var icon = moduleTpl.GetItemTpl(itemId)?.icon ?? [];
        falling.SetTexture(icon);
        falling.Color = Color.White;
        falling.Node.SetActive(true);
        falling.Node.LocalPosition = new(0, 120, 0);
        falling.Node.LocalMove(default, SINK).SetEase(Ease.InQuad);
        falling.Fade(0.2f, SINK).SetEase(Ease.InQuart);
        SoundManager.Instance.PlayEffect("splash");
        await Here(Delay(SINK_MS));
        if (!moduleWishingPool.GetItemPos(_ruleId, idx)) return;
        falling.Node.SetActive(false);
        if (icon is [var bundle, var picture, ..]) lying.SetTexture(bundle, picture + "_wishing");
        lying.Node.SetActive(true);
    }

    async Task Wish()
    {
        lbl_count_desc.Node.SetActive(false);
        string rule = _ruleId, preview = moduleWishingPool.GetRewardItemId(rule);
        bool isGranted;
        using (Meanwhile.On(on => _isWishing = on)) isGranted = await Here(Ask());
        if (!isGranted)
        {
            Empty();
            moduleWishingPool.canPut = true;
            moduleView.ShowStaticTipsWithId("ui.wishing.refused");
            return;
        }
        RefreshCountData(needAni: true);
        moduleWishingPool.ClearPoolItem(_ruleId);
        _count = 0; // so that the cross doesn't ask about what the well has taken
        effect.SetActive(true);
        await Here(Delay(RISE_MS));
        ClearWater();
        bg_reward_chest.SetActive(false);
        if (preview == "") await PlayShowRewardAni();
        else ShowBigIcon(preview, needMove: true);

        async Task<bool> Ask()
        {
            bool isGranted = await moduleWishingPool.MakeWish(_mapId, _buildingId, rule);
            if (isGranted) moduleWishingPool.SetRewardBigIcon(rule, preview); // also if the player has left meanwhile
            return isGranted;
        }
    }

    void ShowBigIcon(string rewardItemId, bool needMove)
    {
        var item = moduleTpl.GetItemTpl(rewardItemId);
        obj_reward.SetActive(true);
        lbl_big_icon.Value = UtilsFunc.I18n("ui.wishing.reward", UtilsFunc.I18n(item?.nameId ?? ""));
        image_big_chest.SetTexture(item is { bigIcon.Length: > 1 } ? item.bigIcon : item?.icon);
        Tweens.Kill(obj_big_icon);
        obj_big_icon.LocalPosition = default;
        if (needMove)
        {
            obj_big_icon.Position = bg_reward_chest.Position;
            obj_big_icon.LocalMove(default, RISE);
            obj_big_icon.LocalScale = new(0.4f);
            obj_big_icon.Scale(1, RISE).SetEase(Ease.OutBack);
            SoundManager.Instance.PlayEffect("chest_open");
        }
        else obj_big_icon.LocalScale = Vector3.One;
        Swing().Forget();

        async Task Swing()
        {
            await Here(Delay(needMove ? RISE_MS : 1));
            chest_toween.Play();
            effect.SetActive(false);
        }
    }

    /// <summary>Takes the gift out of the water and shows everything that the wish has given.</summary>
    async Task PlayShowRewardAni()
    {
        moduleWishingPool.SetRewardBigIcon(_ruleId, "");
        obj_reward.SetActive(false);
        bg_reward_chest.SetActive(true);
        effect.SetActive(false);
        effect_schedule.InitProgress();
        WriteMissing();
        if (moduleWishingPool.GetRewardDataByRuleId(_ruleId) is not { Count: > 0 } drops)
        {
            moduleWishingPool.canPut = true;
            return;
        }
        var seen = new TaskCompletionSource();
        ClaimRewardsView.Show(drops, show_mask: false, () =>
        {
            EventManager.Instance.PostEvent(EventConfig.PLAYER_POWER_CHANGE);
            EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
            seen.TrySetResult();
        });
        await (_pause = Here(seen.Task));
        moduleWishingPool.canPut = true;
    }
}
