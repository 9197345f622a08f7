namespace Town;

// A missed layer, the way to quit, and the reward for the tower.
public partial class FlyingCakeView
{
    const int MOST_CHANCES = 9;

    /// <summary>Where Tilda asks whether the player really wants to stop.</summary>
    public Node obj_close, close_mask, bg_npc, bg_little, bg_mid, bg_close_confirm, btn_cancle, btn_quit;

    /// <summary>Deals with a layer that missed the tower: it is forgiven, or can be made good with an item, or ends the game.</summary>
    void Miss(Node layer)
    {
        SoundManager.Instance.PlayEffect("flyingcake_fail");
        var life = ItemOf(QMConfig.ITEM_LOGIC_FLYINGCAKE_LIFE);
        if (info.revive > 0)
        {
            returnItemHandler(layer, disapper_ani: true);
            GoOn().Forget();
        }
        else if (life is not null && info.lifeTimes < life.times) OfferLife(layer, life);
        else ClaimReward(is_fail: true).Forget();
    }

    void OfferLife(Node layer, TplItem life)
    {
        TakeBackOlderQuestions();
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.flyingcake.life"),
            btnOK: UtilsFunc.I18n(CommonTexts.ALL_RIGHT), btnCancel: UtilsFunc.I18n("ui.btn.cancel"), tex_info: life.icon,
            funcCancel: () => ClaimReward(is_fail: true).Forget(), funcOK: () =>
            {
                if (moduleItem.GetItemCount(life.id) > 0) Use();
                else FlyingCakeItemView.Show(life.id, Use, () => ClaimReward(is_fail: true).Forget());
            });

        void Use() => UseItem(life.id, is_life: true, isUsed =>
        {
            if (!isUsed) OfferLife(layer, life); // asks again, or the game would be stuck
            else
            {
                returnItemHandler(layer, disapper_ani: true);
                GoOn().Forget();
            }
        });
    }

    /// <summary>Reports a miss that the server will forgive, and goes on with the next layer.</summary>
    async Task GoOn()
    {
        await Here(moduleFlyingCake.FlyingCakePlay(building_item_id, FlyingCakeRules.MISSED));
        if (info.IsRunning) SuccessFunc(is_continue: true);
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

    /// <summary>Closes what the player was asked while a layer was falling: whether to use an item, or to stop.</summary>
    void TakeBackOlderQuestions()
    {
        HideCloseTips();
        GUIManager.Instance.HideLayout(LayoutType.FlyingCakeUseItemView);
    }

    /// <summary>Goes back to the start window, ready for another tower. Other ways of closing this window don't lead there.</summary>
    void Leave()
    {
        if (!isShow) return;
        _isLeaving = true;
        Hide();
        GUIManager.Instance.ShowMainMenu();
        if (tpl is not null) FlyingCakeStartView.Show(tpl.id, building_item_id);
    }

    /// <summary>Ends a running game and shows its reward.</summary>
    /// <param name="is_fail">Whether it is the current game; otherwise it is one that was left running, and the window stays open.</param>
    async Task ClaimReward(bool is_fail)
    {
        info = moduleFlyingCake.GetFlyingCakeData();
        if (!info.IsRunning) return;
        can_click = false;
        info.status = FlyingCakeRules.OVER;
        TakeBackOlderQuestions();
        bool? isRunning = true;
        // A first miss may only use up a chance that was bought, so it is reported until the game has ended.
        for (int chance = 0; isRunning == true && chance < MOST_CHANCES; chance++)
            isRunning = await moduleFlyingCake.FlyingCakePlay(building_item_id, FlyingCakeRules.MISSED);
        if (isRunning is null) info.status = FlyingCakeRules.RUNNING; // no answer: the reward is paid when this next opens
        int reward = isRunning is null ? 0 : FlyingCakeRules.EndReward(tpl!, info.score);
        var show = reward == 0
            ? null
            : GUIManager.Instance.HereOrLater(() => ClaimRewardsView.Show([new() { ItemId = tpl!.rankItemId.ToInt(), ItemNum = reward }],
                callback: is_fail && isShow ? Leave : null));
        if (is_fail && isShow) await Crown();
        if (!isShow) return;
        lbl_score.Value = $"{info.score}";
        if (show is not null) show();
        else if (is_fail) Leave();
    }

    /// <summary>Ends the tower with a small sleeper who lands on top.</summary>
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
