namespace Town;

/// <summary>A fort in the slot machine's event, with its garden: the player's own, or one to attack or to dig in.
/// This file sets it up and shows the player's own fort; the cannon and the shovel have files of their own.</summary>
public sealed partial class SlotMapView : LayoutBase
{
    public const int HOME = QMConfig.SLOT_MAP_SELF, ATTACK = RespSlot.Target.ATTACK, RAID = RespSlot.Target.RAID;

    public SlotMainItem main;
    public Picture bg;

    /// <summary>Four ordinary rooms, the special one last.</summary>
    public SlotBuildingItem[] buildings;

    /// <summary>Chests on the way to more stars, and their numbers.</summary>
    public Slider reward_slider;
    public Picture[] rewards;
    public Text[] rewardStars;
    public Node obj_self;

    RespSlot.Target? _curTargetData;

    /// <summary>Whose fort it is, and what the player may do there.</summary>
    public static int ViewType { get; private set; }

    public static void Show(int type)
    {
        GUIManager.Instance.HUDController?.Hide3DTips();
        GUIManager.Instance.HUDController?.HideUITips();
        Open<SlotMapView>(view =>
        {
            ViewType = type;
            view.InitData();
        });
    }

    [Sample("fort")]
    static void ShowOwn() => Show(HOME);

    public override void OnShow()
    {
        Listen(moduleSlot, ModuleSlot.EVENT_BUILDING_UPDATE, () =>
        {
            if (ViewType != HOME) return; // others' rooms change when the shot lands
            RefreshBuilding(isInit: false);
            RefreshReward();
            main.RefreshUpgradeRedPoint();
        });
        Listen(moduleSlot, ModuleSlot.EVENT_BASE_UPDATE, () =>
        {
            if (ViewType != HOME) return;
            if (!Array.Exists(buildings, static room => room.isAnim)) main.RefreshBase(isInit: false);
            main.RefreshUpgradeRedPoint();
            RefreshReward();
        });
        Listen(moduleSlot, ModuleSlot.EVENT_LOG_RP_UPDATE, main.RefreshLogRedPoint);
        Listen(moduleSlot, ModuleSlot.EVENT_LOG_UPDATE, () => main.RefreshBase(isInit: false));
        Listen(EventConfig.EVENT_CLICKED_SPRITE_ON_UI, ClickRoom);
        ObjectPoolManager.Instance.RecycleNoUsedObjects();
        ModuleSlot.IsBlockingInput = false;
    }

    public override void OnHide()
    {
        foreach (var room in buildings) room.Leave();
        ModuleSlot.IsBlockingInput = false;
    }

    /// <summary>Closes only the player's own fort. At somebody else's the shot or the holes have to be done first.</summary>
    protected override void CloseByHand()
    {
        if (ViewType == HOME) GUIManager.Instance.HideAllSlotView();
    }

    /// <summary>Sets up the fort, also when another one takes its place in a window that is open already.</summary>
    public void InitData()
    {
        if (moduleSlot.GetActiveTpl() is not { } tpl) return;
        if (tpl.mapBg is [_, _]) bg.SetTexture(tpl.mapBg);
        img_cash.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
        _curTargetData = ViewType == HOME ? null : moduleSlot.GetCurTargetData();
        obj_self.SetActive(ViewType == HOME);
        main.Node.SetActive(ViewType == HOME);
        obj_thief.SetActive(ViewType == RAID);
        obj_spots.SetActive(ViewType == RAID);
        ResetRaid();
        ResetCannon();
        for (int i = 0; i < buildings.Length; i++)
        {
            Place(buildings[i].Node, tpl.buildingPositions.ElementAtOrDefault(i));
            if (i < tpl.buildingTipsDirection.Length) buildings[i].tipsIsTop = tpl.buildingTipsDirection[i] == 1;
        }
        for (int i = 0; i < thief_spots.Length; i++) Place(thief_spots[i].Node, tpl.fieldPositions.ElementAtOrDefault(i));
        RefreshReward();
        RefreshBuilding(isInit: true);
        RefreshTarget();
        if (ViewType != HOME) return;
        main.Init(isMap: true);
        main.RefreshUpgradeRedPoint();

        static void Place(Node node, string? text)
        {
            if (text?.Split(';') is [var x, var y]) node.Rect.AnchoredPosition = new(x.ToInt(), y.ToInt());
        }
    }

    /// <summary>Shows whose fort it is, or goes back to the machine if there is none.</summary>
    void RefreshTarget()
    {
        if (ViewType == HOME) return;
        if (_curTargetData is null)
        {
            GoBackToMachine();
            return;
        }
        if (ViewType == RAID) PrepareDigging();
        SlotTargetInfoView.Show(ViewType);
    }

    static void GoBackToMachine() => ModuleSlot.SwapWindows(static () =>
    {
        GUIManager.Instance.HideLayout(LayoutType.SlotTargetInfoView, immediately: true);
        GUIManager.Instance.HideLayout(LayoutType.SlotMapView);
        SlotView.Show();
    });

    // ---- the player's own

    public void RefreshReward()
    {
        if (ViewType != HOME || moduleSlot.GetActiveTpl() is not { } tpl) return;
        var steps = moduleTpl.GetSlotMachineStarRewardTplByLibId(tpl.starRewardLibId) ?? [];
        int stars = moduleSlot.GetBuildingStarsNum();
        for (int i = 0; i < rewards.Length; i++)
        {
            rewards[i].Node.SetActive(i < steps.Length);
            rewardStars[i].Node.SetActive(i < steps.Length);
            if (i < steps.Length) ShowStep(rewards[i], rewardStars[i], steps[i], isReached: stars >= steps[i].stars);
        }
        reward_slider.Value = ShareOf(stars, [.. steps.Select(static step => step.stars)]);
    }

    static void ShowStep(Picture chest, Text label, TplSlotMachineStarReward step, bool isReached)
    {
        label.Value = $"{step.stars}";
        chest.SetTexture(isReached ? step.openIcon : step.icon);
        if (isReached)
        {
            var touches = EventListener.Get(chest.Node);
            touches.onPress?.Invoke(chest.Node, false); // the player may be holding it
            touches.onPress = null;
        }
        else
            moduleView.BindCommonRewardTips(chest.Node, step.RewardItems,
                step.title == "" ? "" : UtilsFunc.I18n(step.title),
                step.desc == "" ? "" : UtilsFunc.I18n(step.desc, step.stars), numPrefix: "x");
    }

    /// <summary>How far the bar is filled. Each chest has an equal part of it, however many stars it takes.</summary>
    public static float ShareOf(int stars, int[] steps)
    {
        int reached = steps.Count(step => stars >= step), before = reached == 0 ? 0 : steps[reached - 1];
        return reached == steps.Length ? 1 : ((stars - before) / (float)Math.Max(1, steps[reached] - before) + reached) / steps.Length;
    }

    public void RefreshBuilding(bool isInit)
    {
        for (int i = 0; i < buildings.Length; i++)
        {
            int room = i;
            buildings[i].SetData(i, isInit);
            buildings[i].btn_attack.OnTap(() => Shoot(room).Forget());
        }
    }

    public void UpgradeBuilding(int index) => Build(index, isRepair: false);

    public void RepairBuilding(int index) => Build(index, isRepair: true);

    void Build(int index, bool isRepair)
    {
        if (buildings.ElementAtOrDefault(index) is not { } room) return;
        room.ShowBuildAnimation(isRepair, () => FlyStar(room.btn_attack.Position), () => main.RefreshBase(isInit: false)).Forget();
    }

    void FlyStar(Vector3 from)
    {
        if (!isShow || GUIManager.Instance.ugui_cache_root is not { } root) return;
        var counter = main.img_star.Node;
        UIItemAnimationManager.Instance.CustomDropItemAniFunc(root.ToLocal(from), default, root.ToLocal(counter.Position), counter,
            moduleSlot.GetStarIcon(), counter.Rect.Width * 1.6f, counter.Rect.Width,
            isDrop: false, useGlow: true, needWait: false, () =>
            {
                if (!isShow) return;
                SoundManager.Instance.PlayEffect("slot_star_add");
                main.RefreshBase(isInit: false);
            }, Node);
    }

    /// <summary>Handles a tap on a room. One of the player's own opens its bubble; elsewhere the cannon may shoot at it.</summary>
    void ClickRoom(object?[] param)
    {
        if (param is not [Node sprite, Node front] || front != bg.Node || moduleView.GetLayout(LayoutType.SlotBuildingTipsView) is not null)
            return;
        int room = Array.FindIndex(buildings, room => sprite.IsBelow(room.Node));
        if (room < 0) return;
        if (buildings[room].btn_attack.Active && !EventListener.CheckIsStory()) Shoot(room).Forget();
        else buildings[room].OnClick();
    }

    public override void OnMatchSortingOrderFinish()
    {
        base.OnMatchSortingOrderFinish();
        foreach (var room in buildings) room.RefreshSort();
    }
}
