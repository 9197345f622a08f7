/*
 * Adds shots to the wheel window, paid for with power or a lucky item, and shows how many lucky
 * items are left. SetData takes on the target, and the base class calls UpdateInfos again when
 * player, bag or map data change. The wheel button, a dropped biscuit and the lucky button lead to
 * Hunting, which asks the server and hands the damage to Turn. When the wheel stops, Result calls
 * Hit to show the damage and remove a dead target, then EndTurn. The shared huntingBuildingId is
 * the lock: a shot starts only while it is 0.
 */
namespace Town;

/// <summary>The wheel over a target, and lucky biscuits, which always do the most.</summary>
public sealed class TargetingView : HuntingWheelView
{
    static readonly Color SCARCE = new(1, 135 / 255f, 54 / 255f);

    public Node drag_root, btn_luck_bullet, bg_bullet, btn_add_item, bullet_tips, tips_mask;
    public Picture icon_cost, img_luck_bullet, img_bg_bullet;
    public Text lbl_luckitem_count, lbl_luckitem_cost;
    public ItemCostDragDropSurface surface;

    int m_show_type, _luckItemId;

    public static void Show(BaseGameObjectData data) => Open<TargetingView>(view => view.SetData(data));

    protected override bool CountsUp => m_show_type == 1;

    protected override void OnCreated()
    {
        btn_turntable.OnTap(() => Hunting(false).Forget());
        btn_luck_bullet.OnTap(ShootLucky);
        btn_Power.OnTap(BuyPower);
        btn_add_item.OnTap(() => TaskDataManager.Instance.GotoLevelPayment(_luckItemId, showView: true));
        bg_bullet.OnTap(() => bullet_tips.SetActive(true));
        tips_mask.Closes(bullet_tips);
    }

    public override void OnShow()
    {
        base.OnShow();
        bullet_tips.SetActive(false);
    }

    public override void OnHide()
    {
        base.OnHide();
        MapCameraController.instance.MoveZPosRevert();
    }

    public void SetData(BaseGameObjectData data)
    {
        // On false, SetTarget has already hidden the window and left _damages as it was.
        if (!SetTarget(data)) return;
        // Fields beyond the end of _damages show 0.
        for (int i = 0; i < hurts.Length; i++) hurts[i].Value = $"{_damages.ElementAtOrDefault(i)}";
        // Has to be set before UpdateCurHP, which asks CountsUp whether the bar fills or empties.
        m_show_type = Param?.targetingType ?? 0;
        UpdateInfos();
        UpdateCurHP();
    }

    public override void UpdateInfos()
    {
        base.UpdateInfos();
        // Checked after the base call, because that fetches the target's data anew and the row may
        // be gone.
        if (Row is null) return;
        btn_luck_bullet.SetActive(!TakesSpiritual);
        bg_bullet.SetActive(!TakesSpiritual);
        icon_cost.SetTexture(TakesSpiritual ? moduleTpl.Row<TplFinance>(QMConfig.PRICE_TYPE_SPIRITUAL)?.icon : ItemConfig.GetRow(3)?.icon);
        UpdateBullets();
    }

    void UpdateBullets()
    {
        const float TIP_WIDTH = 230, TIP_WIDTH_WITH_BUTTON = 305, TIP_HEIGHT = 100;
        _luckItemId = moduleItem.GetLuckyBulletItemId().ToInt();
        // Only an icon of exactly two elements is used; otherwise both pictures keep what they
        // had.
        if (moduleTpl.GetItemTpl(_luckItemId)?.icon is [_, _] icon)
        {
            img_luck_bullet.SetTexture(icon);
            img_bg_bullet.SetTexture(icon);
        }
        bool isSold = TaskDataManager.Instance.GotoLevelPayment(_luckItemId, showView: false);
        btn_add_item.SetActive(isSold);
        bullet_tips.Rect.SizeDelta = new(isSold ? TIP_WIDTH_WITH_BUTTON : TIP_WIDTH, TIP_HEIGHT);
        int owned = BagDataManager.Instance.GetItemCountById(_luckItemId, 0);
        lbl_luckitem_count.Value = $"{owned}";
        lbl_luckitem_count.Color = lbl_luckitem_cost.Color = owned < 1 ? SCARCE : LIT;
    }

    void ShootLucky()
    {
        // Without a lucky item the purchase is tried first, and the message appears only if that
        // returns false.
        if (BagDataManager.Instance.GetItemCountById(_luckItemId, 0) > 0) Hunting(true).Forget();
        else if (!TaskDataManager.Instance.GotoLevelPayment(_luckItemId, showView: true))
            moduleView.ShowStaticTipsWithId("ui.noluckbullet");
    }

    // ---- a shot

    public async Task Hunting(bool useLuckItem)
    {
        if (!isPause || m_building_data is not { } target || Row is not { } row) return;
        // In the guild mine the full CostOf must be there even with a lucky item, which elsewhere
        // makes up for missing stamina.
        if (IsInGuildMine ? Power < CostOf(row) : Power < row.huntingCost && !useLuckItem)
        {
            BuyPower();
            return;
        }
        // Set before the wait, so that another tap meanwhile fails the isPause test.
        moduleMap.huntingBuildingId = target.id;
        // Kept from before the shot for Result to compare with; -1 if the target isn't found.
        int left = MapManager.Instance.GetGameObjectData(target.id)?.LeftCost ?? -1;
        string mapId = moduleMap.curMapId;
        var reply = await moduleMap.MapHunting(target.id, useLuckItem);
        // Without a turn nothing would reach EndTurn, so the lock is released here.
        if (reply is { damage: > 0 } && this.Exists()) Turn(reply.damage, () => Result(reply, target, left, mapId));
        else moduleMap.huntingBuildingId = 0;
    }

    /// <summary>Turns the wheel because the player has dropped a biscuit on the target.
    /// What it costs sinks away where it was let go.</summary>
    public void Feed(Vector3 place)
    {
        const int STAMINA = 3;
        // Has to come before Hunting, which makes isPause false ahead of its first await.
        if (isPause && Row is { } row && Power >= CostOf(row)) surface.SetIcons(STAMINA, place);
        Hunting(false).Forget();
    }

    void Result(RespHunting reply, BaseGameObjectData target, int left, string mapId)
    {
        SoundManager.Instance.PlayEffect("fire_gun");
        Hit(reply.damage, target, reply.isDead == 1, () =>
        {
            moduleMap._OnHuntingMapDataUpdate(reply);
            // With 30 left, a damage of 50 ends the story's hunt and 20 doesn't.
            if (left > 0 && reply.damage >= left)
                StoryDataManager.Instance.CheckHuntFinishStory(mapId, $"{target.resource_id}", $"{target.id}");
        });
        EndTurn().Forget();
    }
}
