namespace Town;

// A layer missed, the player's way out, and what the tower was worth.
public partial class FlyingCakeView
{
    const int MOST_CHANCES = 9;

    /// <summary>Tilda asks whether that was all.</summary>
    public Node obj_close, close_mask, bg_npc, bg_little, bg_mid, bg_close_confirm, btn_cancle, btn_quit;

    /// <summary>It is forgiven, or can be bought back, or was the last one.</summary>
    void Miss(Node layer)
    {
        SoundManager.Instance.PlayEffect("flyingcake_fail");
        var life = ItemOf(QMConfig.ITEM_LOGIC_FLYINGCAKE_LIFE);
        if (info.revive > 0)
        {
            returnItemHandler(layer, disapper_ani: true);
            GoOn().Forget();
        }
        else if (life is not null && info.lifeTimes < life.para1.ToInt()) OfferLife(layer, life);
        else ClaimReward(is_fail: true).Forget();
    }

    void OfferLife(Node layer, TplItem life)
    {
        ConfirmView.Show(UtilsFunc.I18n("ui.flyingcake.fell"), UtilsFunc.I18n("ui.flyingcake.life"),
            btnOK: UtilsFunc.I18n("ui.flyingcake.again"), btnCancel: UtilsFunc.I18n("ui.flyingcake.enough"), tex_info: life.icon,
            funcCancel: () => ClaimReward(is_fail: true).Forget(), funcOK: () =>
            {
                if (ZOZire.moduleItem.GetItemCount(life.id) > 0) Use();
                else FlyingCakeItemView.Show(life.id, Use, () => ClaimReward(is_fail: true).Forget());
            });

        void Use() => UseItem(life.id, isUsed =>
        {
            if (!isUsed) OfferLife(layer, life); // refused or thought better of: the game must not stand still
            else
            {
                returnItemHandler(layer, disapper_ani: true);
                GoOn().Forget();
            }
        });
    }

    /// <summary>The server hears of the miss, too, and forgives it.</summary>
    async Task GoOn()
    {
        await Cake.FlyingCakePlay(building_item_id, CakeRules.MISSED);
        if (isShow && info.IsRunning) SuccessFunc(is_continue: true);
    }

    void AskToQuit()
    {
        if (!info.IsRunning) Leave();
        else if (!obj_close.Active)
        {
            obj_close.SetActive(true);
            StartRoutine(Explainer.LeanIn(bg_npc, bg_little, bg_mid, bg_close_confirm));
        }
    }

    protected override void CloseByHand() => AskToQuit();

    void HideCloseTips()
    {
        obj_close.SetActive(false);
        Explainer.Rest(bg_npc, bg_little, bg_mid, bg_close_confirm);
    }

    /// <summary>Back to the stand, ready for another tower. Whoever closes the window otherwise has other plans.</summary>
    void Leave()
    {
        if (!isShow) return;
        _isLeaving = true;
        Hide();
        GUIManager.Instance.ShowMainMenu();
        if (tpl is not null) FlyingCakeStartView.Show(tpl.id, building_item_id);
    }

    /// <summary>Ends a running game and shows what it brought.</summary>
    /// <param name="is_fail">It is this one; else one that was left behind, and the window stays.</param>
    async Task ClaimReward(bool is_fail)
    {
        info = Cake.GetFlyingCakeData();
        if (!info.IsRunning) return;
        can_click = false;
        info.status = QMConfig.COMMON_FUNC_STATUS_LOCKED;
        bool? isRunning = true;
        // A chance that was bought is only spent by the first.
        for (int chance = 0; isRunning == true && chance < MOST_CHANCES; chance++)
            isRunning = await Cake.FlyingCakePlay(building_item_id, CakeRules.MISSED);
        if (isRunning is null) info.status = QMConfig.COMMON_FUNC_STATUS_UNLOCK; // nobody has heard of it: the next opening pays
        if (!isShow) return;
        if (is_fail) await Crown();
        if (!isShow) return;
        int reward = isRunning is null ? 0 : CakeRules.EndReward(tpl!, info.score);
        lbl_score.Value = $"{info.score}";
        if (reward > 0)
            ClaimRewardsView.Show([new() { ItemId = tpl!.rankItemId.ToInt(), ItemNum = reward }], callback: is_fail ? Leave : null);
        else if (is_fail) Leave();
    }

    /// <summary>Somebody small lies down on top.</summary>
    async Task Crown()
    {
        returnItemHandler(cur_block, disapper_ani: true);
        clamp_item.PalySwingAnimation(false);
        clamp_item.Node.SetActive(false);
        StopAllRoutines();
        root_base.LocalRotate(default, 0.2f);
        top_block.SetActive(true);
        top_block.SetAsLast();
        top_block.Rect.AnchoredPosition = new(limit_x, bottom_limit + 260);
        top_block.AnchorMove(new(limit_x, bottom_limit + (height > 0 ? 24 : 0)), 0.8f).SetEase(Ease.InQuad);
        await Clock.Delay(1200);
    }
}
