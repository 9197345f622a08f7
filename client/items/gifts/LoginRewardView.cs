namespace Town;

/// <summary>A gift for every day. If the player wants to leave while today's waits, it is shown first.</summary>
public sealed class LoginRewardView : LayoutBase
{
    const float APPEAR = 0.2f, STEP = 0.05f, TURN = 0.15f;

    public Node grid_view;
    public LoginRewardItem item_template;
    public Node obj_close_btn;
    public RewardItemEx reward_template;
    public AnimationHelper animation_helper;
    public Node grid_rewards, bg_obj, btn_claim, btn_ad, obj_mask;

    readonly List<LoginRewardItem> login_reward_items = [];
    readonly List<Node> _rewards = [];
    List<TplGiftSign> total_rewards = [];

    /// <summary>Whether the player wanted to leave, so that the window closes after the claim.</summary>
    bool hide_after_claim;
    string curLoopMaxId = "";

    static LoginRewardDataManager LoginRewards => LoginRewardDataManager.Instance;

    static bool IsClaiming => moduleNet.IsWaiting<ReqGetGiftSign>();

    /// <summary>Whether today's gift is the last of its round. That one is announced like a building; prizes announce themselves.</summary>
    bool IsFinalDay => $"{LoginRewards.GetLoginDays()}" == curLoopMaxId;

    protected override void OnCreated()
    {
        obj_mask.OnTap(Leave);
        obj_close_btn.OnTap(Leave);
        btn_claim.OnTap(() => Claim(isViewAds: false));
        btn_ad.OnTap(() => moduleAd.WatchStaticAd(() => Claim(isViewAds: true)));
    }

    public override void OnShow()
    {
        animation_helper.Stop();
        Listen(moduleGift, ModuleGift.EVENT_SIGN_IN_UPDATE, FillDays);
        hide_after_claim = false;
        item_template.Node.SetActive(false);
        reward_template.Node.SetActive(false);
        btn_claim.SetActive(false);
        btn_ad.SetActive(false);
        bg_obj.SetActive(true);
        Tweens.Kill(bg_obj.GetOrAdd<AlphaGroup>());
        bg_obj.GetOrAdd<AlphaGroup>().Alpha = 1;
        total_rewards = [.. moduleTpl.giftSigns.Where(static day => day.loopId == LoginRewards.GetLoopID())];
        curLoopMaxId = total_rewards is [.., var last] ? last.id : "";
        foreach (var _ in total_rewards) login_reward_items.Add(item_template.Node.Copy(grid_view).Get<LoginRewardItem>()!);
        foreach (var cell in login_reward_items) cell.Node.SetActive(true);
        FillDays();
    }

    public override void OnHide()
    {
        ClearRewards();
        foreach (var cell in login_reward_items) cell.Node.Destroy();
        login_reward_items.Clear();
    }

    void FillDays()
    {
        for (int i = 0; i < login_reward_items.Count; i++)
            login_reward_items[i].SetData(i, total_rewards[i], i == total_rewards.Count - 1, ShowClaim);
    }

    void ClearRewards()
    {
        foreach (var cell in _rewards) cell.Destroy();
        _rewards.Clear();
    }

    void Leave()
    {
        if (LoginRewards.IsTotalClaimed()) Hide();
        else
        {
            hide_after_claim = true;
            ShowClaim();
        }
    }

    /// <summary>Shows today's gift. If it is shown already, points out the button instead.</summary>
    void ShowClaim()
    {
        if (_rewards.Count > 0) btn_claim.Pulse();
        if (_rewards.Count > 0 || IsClaiming) return;
        if (IsFinalDay)
        {
            Hide();
            OnClaimGift(isViewAds: false).Forget();
            return;
        }
        if (moduleTpl.GetGiftSignTpl(LoginRewards.GetLoginDays()) is not { } day)
        {
            Hide();
            return;
        }
        GUIManager.Instance.HUDController?.HideUITips(); // what another day has refused would lie over the gift
        Turn(bg_obj, isIn: false);
        animation_helper.Play(() =>
        {
            btn_claim.SetActive(true);
            btn_ad.SetActive(moduleUser.IsAdOpen());
        });
        Turn(animation_helper.Node, isIn: true);
        var appear = Tweens.Sequence(animation_helper.Node);
        for (int i = 0; i < day.rewardIds.Length; i++)
        {
            var cell = reward_template.Node.Copy(grid_rewards);
            cell.Get<RewardItemEx>()!.SetData(day.rewardTypes[i], day.rewardIds[i], day.rewardNums[i], "ffffff");
            cell.SetActive(true);
            cell.LocalScale = default;
            appear.Insert(i * STEP, cell.Scale(1, APPEAR).SetEase(Ease.OutBack));
            _rewards.Add(cell);
        }
        appear.AppendCall(animation_helper.EndCallback);
    }

    void Claim(bool isViewAds)
    {
        if (IsClaiming) return;
        OnClaimGift(isViewAds).Forget();
        btn_claim.SetActive(false);
        btn_ad.SetActive(false);
        CsNetworkHandler.CheckEnengyChange(false);
    }

    /// <summary>Called after a claim. Returns to the days, or closes the window if the player wanted to leave.</summary>
    void EndClaim()
    {
        if (!isShow || _rewards.Count == 0) return;
        if (hide_after_claim)
        {
            Hide();
            return;
        }
        Turn(bg_obj, isIn: true);
        Turn(animation_helper.Node, isIn: false).OnComplete(ClearRewards);
    }

    /// <summary>Fades one side of the window in or out, so that the town doesn't flash up between the two.</summary>
    static Tween Turn(Node side, bool isIn)
    {
        var whole = side.GetOrAdd<AlphaGroup>();
        Tweens.Kill(whole);
        side.SetActive(true);
        whole.Alpha = isIn ? 0 : 1;
        return whole.Fade(isIn ? 1 : 0, TURN).OnComplete(() => side.SetActive(isIn));
    }

    async Task OnClaimGift(bool isViewAds)
    {
        bool isFinal = IsFinalDay;
        var reply = await moduleNet.SendAsync(new ReqGetGiftSign(isViewAds, Now));
        if (reply is not null && isShow) FillDays();
        if (!isFinal && reply is not null) BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        EndClaim();
        if (reply is null) return;
        if (isFinal)
            foreach (var item in reply.rewards?.items ?? [])
                moduleView.ShowBuildingReward(item.itemId, QMConfig.MAPITEM_TYPE_ITEM, item.count);
        CsNetworkHandler.CheckEnengyChange(false);
        moduleUser.AdjustCustomEvent("signIn", 0);
    }
}
