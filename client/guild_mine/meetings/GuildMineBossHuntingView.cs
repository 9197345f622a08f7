/*
 * Runs the encounter with a boss along two paths that share one request, HuntingAttribute. Hunting
 * sends no item and turns the wheel, and the hit follows in the callback given to Turn;
 * ItemHunting sends a treat and hits at once. Treats raise a ratio that moduleMap keeps by
 * building id, and the next turn sets it back to 0. Both paths pass Leave to Hit, to write the
 * reply into the map data. BossHuntingDragDropItem calls ItemHunting when a treat is dropped on
 * drag_root.
 */
namespace Town;

/// <summary>The window of a boss (Big Huff): turns of a wheel take points off him, and treats raise the numbers of the next turn.</summary>
public sealed class GuildMineBossHuntingView : HuntingWheelView
{
    /// <summary>Lies over the boss: what is let go there is for him.</summary>
    public Node drag_root;
    public Text lbl_name, lbl_ratio;
    public Picture icon_attr;
    public StuffUIItem[] items = [];

    /// <summary>By how much treats have raised the numbers, in thousandths.</summary>
    int Ratio => moduleMap.GetBossHuntingRatio($"{m_building_data?.id}");

    /// <summary>
    /// Without a row the limit is 0, so a ratio of 0 already counts as full and treats are refused.
    /// </summary>
    bool IsFull => Ratio >= (Param?.maxRatio ?? 0);

    public static void Show(BaseGameObjectData data) => Open<GuildMineBossHuntingView>(view => view.SetData(data));

    protected override void OnCreated()
    {
        btn_turntable.OnTap(() => Hunting().Forget());
        btn_Power.OnTap(BuyPower);
    }

    /// <summary>Also ends a turn of the wheel at once, as nobody sees it any more.</summary>
    public override void OnHide()
    {
        base.OnHide();
        SkipTurn();
    }

    public void SetData(BaseGameObjectData data)
    {
        // The rest reads the target and its row, so it must wait until SetTarget has accepted the
        // data.
        if (!SetTarget(data)) return;
        lbl_name.Value = UtilsFunc.I18n(Row?.nameId ?? "");
        UpdateInfos();
        UpdateCurHP();
    }

    public override void UpdateInfos()
    {
        base.UpdateInfos();
        if (m_building_data is not null) RefreshItem();
    }

    public override void UpdateCurHP(float drain = 0)
    {
        base.UpdateCurHP(drain);
        // The ratio is in thousandths on top of 1: 250 is shown as a factor of 1.25, and no target
        // as 1.
        lbl_ratio.Value = UtilsFunc.Number((m_building_data is null ? 0 : Ratio) / 1000.0 + 1, "f3");
        if (m_building_data is null) return;
        for (int i = 0; i < hurts.Length; i++) hurts[i].Value = $"{GuildMineRules.Cheered(_damages.ElementAtOrDefault(i), Ratio)}";
        foreach (var treat in items) treat.tex_icon.SetGreyColor(IsFull);
    }

    public void RefreshItem()
    {
        if (moduleTpl.GetHuntingAttributeTpl(Param?.attrId) is not { } likes) return;
        if (likes.icon is [_, _]) icon_attr.SetTexture(likes.icon);
        items.Show(likes.costItemIds.Length, (cell, i) => Fill(cell, likes.costItemIds[i]));
    }

    /// <summary>
    /// Fills one treat cell. The handlers keep the id but count again when tapped, because the
    /// number owned may have changed since the cell was filled.
    /// </summary>
    void Fill(StuffUIItem treat, string id)
    {
        int owned = moduleItem.GetItemCount(id);
        treat.tex_scale?.Node.SetActive(false);
        treat.tex_icon.SetTexture(ItemConfig.GetRow(id.ToInt())?.icon);
        treat.lbl_nums.Value = $"{owned}";
        treat.lbl_nums.Color = SettingConfig.ColorOf(owned, 1);
        if (treat.tips is { } tips) moduleView.BindTipsForReward(tips, id, QMConfig.MAPITEM_TYPE_ITEM, owned, bagType: 0);
        treat.tex_icon.Node.GetOrAdd<BossHuntingDragDropItem>().SetData(id, m_building_data!, this);
        var touches = EventListener.Get(treat.tex_icon.Node);
        touches.onPress = (_, isDown) => treat.tex_scale?.Node.SetActive(isDown);
        touches.onClick = _ =>
        {
            if (moduleItem.GetItemCount(id) < 1) moduleView.ShowStaticTipsWithId("ui.insufficient");
            else moduleView.ShowStaticTipsWithId("ui.dream.treat");
        };
    }

    /// <summary>
    /// Keeps the drop area over the boss in each frame, as his place on the screen shifts when the
    /// map moves.
    /// </summary>
    protected override void LateUpdate() => drag_root.Position = GUIManager.Instance.MapWorldPos2UIWorldPos(hitPos);

    // ---- cheering up

    public async Task Hunting()
    {
        // A new turn needs a resting wheel, a target and its row. With too little power the tap
        // leads to the purchase instead.
        if (!isPause || m_building_data is not { } target || Row is not { } row) return;
        if (Power < CostOf(row))
        {
            BuyPower();
            return;
        }
        // Set before the request goes out, and put back to 0 below if the reply brings no damage
        // or the window no longer exists.
        moduleMap.huntingBuildingId = target.id;
        string mapId = moduleMap.curMapId;
        var reply = await moduleGuildMine.HuntingAttribute(mapId, $"{target.id}", null);
        if (reply is not { damage: > 0 } || !this.Exists())
        {
            moduleMap.huntingBuildingId = 0;
            return;
        }
        // The wheel is given the plain damage, but the boss loses damageByRatio, in which the
        // treats are counted. The ratio is cleared in the callback, so treats count for one turn.
        Turn(reply.damage, () =>
        {
            moduleMap.SetBossHuntingRatio($"{target.id}", 0);
            SoundManager.Instance.PlayEffect("fire_gun");
            if (reply.isDead == 1 && target.mBaseGameObject is not null) PlayEffect(HIT);
            Hit(reply.damageByRatio, target, reply.isDead == 1, () => Leave(reply, target, mapId));
            EndTurn().Forget();
        });
        // If the window was hidden while the reply was under way, the SkipTurn in OnHide came
        // before this turn began, so it is skipped here.
        if (!isShow) SkipTurn();
    }

    /// <summary>Gives the boss a treat.</summary>
    public async Task ItemHunting(string costItemId)
    {
        if (m_building_data is not { } target) return;
        // The first reason that applies is shown: a turning wheel, then no treat left, then a full
        // ratio. Checking before the request keeps a treat from being spent in these cases.
        string? refusal = !isPause ? "ui.dream.turning"
            : moduleItem.GetItemCount(costItemId) < 1 ? "ui.insufficient"
            : IsFull ? "ui.guildmine.maxratio"
            : null;
        if (refusal is not null)
        {
            moduleView.ShowStaticTipsWithId(refusal);
            return;
        }
        string mapId = moduleMap.curMapId;
        // A treat does damage too, so it can be what finishes the boss. The new ratio is taken
        // from the reply, not worked out here.
        if (await moduleGuildMine.HuntingAttribute(mapId, $"{target.id}", costItemId) is not { damage: > 0 } reply || !this.Exists())
            return;
        SoundManager.Instance.PlayEffect("feed");
        moduleMap.SetBossHuntingRatio($"{target.id}", reply.ratio);
        Hit(reply.damage, target, reply.isDead == 1, () => Leave(reply, target, mapId));
        if (isShow) RefreshItem();
    }

    static void Leave(RespGuildMineBossHuntingData reply, BaseGameObjectData target, string mapId)
    {
        // Read before the map data are updated, so the story check gets the kind that the boss had
        // when he was hit.
        string kind = $"{target.resource_id}";
        moduleMap._OnBossHuntingMapDataUpdate(mapId, $"{target.id}", reply);
        StoryDataManager.Instance.CheckHuntFinishStory(mapId, kind, $"{target.id}");
    }
}

/// <summary>A treat that can be dragged onto the boss.</summary>
public sealed class BossHuntingDragDropItem : DragOntoItem
{
    string item_id = "";
    GuildMineBossHuntingView? view;

    public void SetData(string item_id, [ForScripts] BaseGameObjectData m_building_data, GuildMineBossHuntingView view) =>
        (this.item_id, this.view) = (item_id, view);

    /// <summary>
    /// Once the window is gone there is no target to drop onto.
    /// </summary>
    protected override Node? Target => view.OrNull()?.drag_root;

    protected override void OnDropped(Vector3 from) => view!.ItemHunting(item_id).Forget();
}
