namespace Town;

/// <summary>The wheel that says how much a shot does, over the target in the dark.</summary>
public sealed partial class TargetingView : PowerCountingView
{
    const string HIT = "20041", GONE = "20042";
    static readonly Color LIT = Color.White, DIM = new(143 / 255f, 143 / 255f, 143 / 255f), SCARCE = new(1, 135 / 255f, 54 / 255f);

    public Node mask, drag_root, btn_turntable, turntable, btn_Power, btn_luck_bullet, bg_bullet, btn_add_item, bullet_tips, tips_mask, obj_old_cost, obj_up, obj_down;
    public Picture icon_cost, turntable_costImg, img_luck_bullet, img_bg_bullet;
    public Text lbl_turntable_cost, lbl_title, lbl_power, lbl_luckitem_count, lbl_luckitem_cost, lbl_old_cost;
    public Text[] hurts = [];
    public Slider cur_HP, cur_Power;
    public ItemCostDragDropSurface surface;

    BaseGameObjectData? m_building_data;
    int[] _damages = [];

    /// <summary>Ready for a shot.</summary>
    bool _isPause = true;
    readonly int _cyclesNum = 2;
    readonly float _duration = 3;
    int nextHurtIdx;
    Vector3 hitPos;
    ObjHuntNode? objHunt;
    int m_show_type, _luckItemId;

    public override bool HideMainMenu => true;

    protected override (Text Label, Slider Bar) PowerBar => (lbl_power, cur_Power);

    public static void Show(BaseGameObjectData data) => Open<TargetingView>(view => view.SetData(data));

    bool CountsUp => m_show_type == QMConfig.COMMON_FUNC_STATUS_UNLOCK;

    static bool InDreams => ZOZire.moduleMap.IsGuildMineMap();

    TplMapBuilding? Row => ZOZire.moduleTpl.GetMapBuildingTpl(m_building_data?.resource_id);

    protected override void OnCreated()
    {
        btn_turntable.OnTap(() => Hunting(false).Forget());
        btn_luck_bullet.OnTap(ShootLucky);
        btn_Power.OnTap(BuyPower);
        btn_add_item.OnTap(() => TaskDataManager.Instance.GotoLevelPayment(_luckItemId, true));
        bg_bullet.OnTap(() => bullet_tips.SetActive(true));
        tips_mask.OnTap(() => bullet_tips.SetActive(false));
    }

    public override void OnShow()
    {
        foreach (string change in Changes) Listen(change, EventUpdate);
        foreach (string power in Powers) Listen(power, OnPowerChange);
        _isPause = true; // whatever was going on when it was closed
        StoryMask.FadeIn(0.4f, new(0.5f, 0.5f), 0.5f, over_ui: false);
        bullet_tips.SetActive(false);
        ShowPower();
    }

    static readonly string[] Changes = [EventConfig.PLAYER_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.MAP_INFO_UPDATE], Powers = [EventConfig.PLAYER_POWER_CHANGE, EventConfig.PLAYER_SPIRITUAL_CHANGE];

    public override void OnHide()
    {
        StopAllRoutines();
        StoryMask.FadeOut(0.5f);
        MapCameraController.instance.MoveZPosRevert();
    }

    public void SetData(BaseGameObjectData data)
    {
        if (data.mBaseGameObject is not { } live)
        {
            Log.Info("mBaseGameObject is destoried, hide targeting view!!!!");
            Hide();
            return;
        }
        m_building_data = data;
        _damages = ZOZire.moduleTpl.Row<TplNumber>(Row?.huntingDamageDictId)?.valList ?? [];
        nextHurtIdx = 0;
        turntable.LocalAngles = default;
        for (int i = 0; i < hurts.Length; i++) hurts[i].Value = $"{_damages.ElementAtOrDefault(i)}";
        LightUp(nextHurtIdx);
        objHunt = live.Node.GetBelow<ObjHuntNode>();
        hitPos = objHunt?.Node.Position ?? live.GetBaseWorldPos();
        m_show_type = Param("targetingType").ToInt();
        UpdateInfos();
        UpdateCurHP();
    }

    string Param(string key) => ZOZire.moduleTpl.GetMapBuildingParamTpl(m_building_data?.resource_id)?.GetParam(key) ?? "";

    /// <param name="place">-1: none, while the wheel turns.</param>
    void LightUp(int place)
    {
        for (int i = 0; i < hurts.Length; i++) hurts[i].Color = i == place ? LIT : DIM;
    }

    // ---- what a shot costs

    public void EventUpdate(object?[] param)
    {
        if (Node.Active) UpdateInfos();
    }

    int CostOf(TplMapBuilding row) => InDreams ? (int)MathF.Ceiling(ZOZire.moduleGuildMine.GetAwakeDebuff() * row.huntingCost - QMConfig.GUILDMINE_FLOAT_OFFSET) : row.huntingCost;

    public void UpdateInfos()
    {
        if (m_building_data is null) return;
        m_building_data = MapManager.Instance.GetGameObjectData(m_building_data.id);
        if (Row is not { } row)
        {
            if (_isPause) Hide();
            return;
        }
        bool takesHush = Param("huntingType") == "1";
        btn_luck_bullet.SetActive(!takesHush);
        bg_bullet.SetActive(!takesHush);
        string[]? cost = takesHush ? ZOZire.moduleTpl.Row<TplFinance>(QMConfig.PRICE_TYPE_SPIRITUAL)?.icon : ItemConfig.GetRow(3)?.icon;
        turntable_costImg.SetTexture(cost);
        icon_cost.SetTexture(cost);
        int now = CostOf(row);
        lbl_turntable_cost.Value = $"{now}";
        obj_old_cost.SetActive(now != row.huntingCost);
        lbl_old_cost.Value = $"{row.huntingCost}";
        obj_up.SetActive(now > row.huntingCost);
        obj_down.SetActive(now < row.huntingCost);
        UpdateBullets();
    }

    void UpdateBullets()
    {
        const float TIP_WIDTH = 230, TIP_WIDTH_WITH_BUTTON = 305, TIP_HEIGHT = 100;
        _luckItemId = ZOZire.moduleItem.GetLuckyBulletItemId().ToInt();
        if (ZOZire.moduleTpl.GetItemTpl(_luckItemId)?.icon is [_, _] icon)
        {
            img_luck_bullet.SetTexture(icon);
            img_bg_bullet.SetTexture(icon);
        }
        bool isSold = TaskDataManager.Instance.GotoLevelPayment(_luckItemId, false);
        btn_add_item.SetActive(isSold);
        bullet_tips.Rect.SizeDelta = new(isSold ? TIP_WIDTH_WITH_BUTTON : TIP_WIDTH, TIP_HEIGHT);
        int owned = BagDataManager.Instance.GetItemCountById(_luckItemId, 0);
        lbl_luckitem_count.Value = $"{owned}";
        lbl_luckitem_count.Color = lbl_luckitem_cost.Color = owned < 1 ? SCARCE : LIT;
    }

    void ShootLucky()
    {
        if (BagDataManager.Instance.GetItemCountById(_luckItemId, 0) > 0) Hunting(true).Forget();
        else if (!TaskDataManager.Instance.GotoLevelPayment(_luckItemId, true)) ZOZire.moduleView.ShowStaticTipsWithId("ui.noluckbullet");
    }

    static void BuyPower()
    {
        if (InDreams) BuySpritualView.Show();
        else GemChargeView.Show(GemChargeView.GemCostType.power);
    }

    /// <param name="drain">Seconds in which the bar gets there.</param>
    public void UpdateCurHP(float drain = 0)
    {
        float total = Math.Max(MapBuildingConfig.GetRow(m_building_data?.resource_id ?? 0)?.total_cost ?? 0, 1), left = m_building_data?.LeftCost ?? 0;
        Tweens.Kill(cur_HP);
        cur_HP.MoveValue(m_building_data is null ? 0 : CountsUp ? 1 - left / total : left / total, drain);
        lbl_title.Value = m_building_data is null ? "0" : CountsUp ? $"{total - left}/{total}" : $"{left}";
    }
}
