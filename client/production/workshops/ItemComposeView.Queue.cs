namespace Town;

// The queue at the bottom: what is being made, how long the first good still takes, and what shortens that.
public partial class ItemComposeView
{
    static readonly Vector3 BELOW = new(0, -90, 0);

    public Node[] queue_items;
    public Picture[] queue_item_icons;
    public Text lbl_queue_left_time, lbl_add_queue_price, lbl_complete_time;
    public Node btn_add_queue_num, btn_queue_ad_big, btn_speed_up, btn_speed_up_item, btn_compose_ad_bg;
    public Image btn_queue_ad, btn_compose_ad;
    public Text lbl_speed_up_cost, lbl_free_speed_up, lbl_speed_up_item_cost, lbl_speed_up_reduce_time;
    public Picture img_speed_up;

    /// <summary>Whether the building still has a free speed-up.</summary>
    bool isFreeSpeed;

    /// <summary>Whether adverts can help this building.</summary>
    bool isTriggerAd;

    /// <summary>Whether a story still has to explain how to speed things up. It costs nothing until then.</summary>
    static bool IsFirstTime => !StoryDataManager.Instance.IsTold(Settings.FreeSpeedItem);

    int Places => moduleProduct.GetPlaces(m_building_data!.id, m_building_data.queue_num, Kind);

    /// <summary>What was thrown in, but isn't in the queue yet, as the server is slow.</summary>
    IEnumerable<int> Orders => moduleProduct.GetOrders(m_building_data!.id);

    void CreateQueue()
    {
        btn_speed_up.OnTap(OnClickSpeedUp);
        btn_speed_up_item.OnTap(() => HurryWithItems());
        btn_add_queue_num.OnTap(() => CostGemConfirmView.Show(PriceOfPlace, () => BuyPlace().Forget()));
        btn_compose_ad.OnTap(() =>
        {
            string building = Id;
            Watch(QMConfig.AD_LOGIC_COMPOSE_TIME, "",
                () => moduleProduct.GetProductByItem(building, QMConfig.PRODUCT_STATUS_WORK).FirstOrDefault()?.gId);
        });
        foreach (var button in new[] { btn_queue_ad.Node, btn_queue_ad_big })
            button.OnTap(() => Watch(QMConfig.AD_LOGIC_COMPOSE_QUEUE, Id, static () => ""));
    }

    async Task BuyPlace()
    {
        int price = PriceOfPlace;
        if (await moduleProduct.ProductAddQueue(Id)) moduleAnalyze.ItemBuy(Causes.AddQueueNum, 1, price);
    }

    int PriceOfPlace => Building!.queue_unlock.ElementAtOrDefault(m_building_data!.queue_num);

    void ShowPlaces()
    {
        int places = Places;
        bool hasAdvert = moduleAd.CanWatch(QMConfig.AD_LOGIC_COMPOSE_QUEUE, Id), mayGrow = places < Making.MOST_PLACES;
        for (int i = 0; i < queue_items.Length; i++) queue_items[i].SetActive(i < places);
        btn_add_queue_num.SetActive(m_building_data!.queue_num < Building!.queue_unlock.Length && mayGrow && !hasAdvert);
        btn_queue_ad_big.SetActive(hasAdvert && isTriggerAd && mayGrow);
        lbl_add_queue_price.Value = $"{PriceOfPlace}";
        ShowQueueSoon();
    }

    protected override void ShowQueue()
    {
        if (tplLimitCompose is not null && tplLimitCompose != moduleTpl.GetLimitComposeTplByBuildingId(Kind))
        {
            EventUpdate([]); // its season is over
            return;
        }
        var queue = Queue;
        int[] goods = [.. queue.Select(static item => item.ResourceId), .. Orders];
        ShowLentPlace();
        for (int i = 0; i < queue_item_icons.Length; i++)
            queue_item_icons[i].SetTexture(i < goods.Length && !_made.IsBusy(i) ? new BagItemData(goods[i]).icon : null);
        ShowFirst(_made.IsBusy(0) ? null : queue.FirstOrDefault());
        if (!btn_queue_ad_big.ActiveSelf) return;
        float left = moduleAd.GetBarValue(QMConfig.AD_LOGIC_COMPOSE_QUEUE);
        btn_queue_ad.FillAmount = left;
        if (left <= 0) Refresh();
    }

    /// <summary>Shows how long the building still has its extra place, which is the last one.</summary>
    void ShowLentPlace()
    {
        int last = Places - 1;
        bool isLent = moduleProduct.HasTempQueue(Id) && last >= 0 && last < queue_items.Length;
        if (!isLent && lbl_queue_left_time.Node.ActiveSelf) ShowPlaces(); // its time is up
        lbl_queue_left_time.Node.SetActive(isLent);
        if (!isLent) return;
        int left = moduleProduct.GetTempQueueRemainTime(m_building_data!.id);
        lbl_queue_left_time.Node.SetParent(queue_items[last], keepPlace: false);
        lbl_queue_left_time.Node.LocalPosition = BELOW;
        lbl_queue_left_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        lbl_queue_left_time.Color = left > 0 ? Color.White : SettingConfig.Instance.LackColor;
    }

    void ShowFirst(Player.ComposeItem? first)
    {
        int left = first is null ? 0 : first.EndTime - Now;
        lbl_complete_time.Node.SetActive(left > 0);
        if (left < 1)
        {
            foreach (var button in new[] { btn_speed_up, btn_speed_up_item, btn_compose_ad_bg }) button.SetActive(false);
            if (first is null) return;
            // The next good moves under the finger. After the last one, further clicks would hit what lies behind the button.
            QuickTaps.IgnoreTapsBelow(btn_speed_up.Parent!, makesRoom: Queue.Count > 1);
            ShowDoneEffect(first.ResourceId, first.Id);
            ComposeDataManager.Instance.RequestGetProduction(first.Id).Forget();
            return;
        }
        lbl_complete_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        isFreeSpeed = moduleTpl.GetMapBuildingParamTpl(Kind)?.freeSpeedTime
            > moduleProduct.GetBuildingFreeSpeedTimes(moduleMap.curMapId, Kind);
        bool isFree = IsFirstTime || isFreeSpeed, hasAdvert = !isFree && moduleAd.CanWatch(QMConfig.AD_LOGIC_COMPOSE_TIME, Id);
        int items = isFree || hasAdvert ? 0 : ItemsFor(left);
        btn_compose_ad_bg.SetActive(hasAdvert);
        btn_speed_up.SetActive(!hasAdvert && items < 1);
        btn_speed_up_item.SetActive(items > 0);
        btn_speed_up.Get<Styles>()?.Apply(isFree ? "free" : "other"); // the yellow one in the same place spends an hourglass
        lbl_free_speed_up.Node.SetActive(isFree);
        lbl_speed_up_cost.Node.SetActive(!isFree);
        lbl_speed_up_cost.Value = $"{GemsFor(left)}";
        if (hasAdvert) btn_compose_ad.FillAmount = moduleAd.GetBarValue(QMConfig.AD_LOGIC_COMPOSE_TIME);
        if (items < 1) return;
        lbl_speed_up_item_cost.Value = $"{items}";
        lbl_speed_up_reduce_time.Value = $"-{UtilsFunc.formatH2M2S2Timer(moduleItem.GetSpeedupComposeItemTime(items))}";
    }

    /// <summary>How many speed-up items are of use, and in the bag.</summary>
    static int ItemsFor(int left) => Math.Min(moduleItem.GetSpeedupComposeItemCount(), moduleItem.GetNeedSpeedupComposeItemCount(left));

    // ---- buttons

    int LeftOfFirst => Queue is [var first, ..] ? first.EndTime - Now : 0;

    void OnClickSpeedUp()
    {
        if (LeftOfFirst is not (> 0 and var left)) return;
        if (IsFirstTime) Hurry(Making.BY_GEMS).Forget(); // the server knows that it costs nothing
        else if (isFreeSpeed) Hurry(Making.FOR_FREE).Forget();
        else CostGemConfirmView.ShowHurry(GemsFor(left), left, () => HurryAndForgetAdvert(Making.BY_GEMS).Forget());
    }

    void HurryWithItems()
    {
        if (LeftOfFirst is not (> 0 and var left)) return;
        if (IsFirstTime) Hurry(Making.BY_GEMS).Forget();
        else if (ItemsFor(left) is > 0 and var items)
            HurryAndForgetAdvert(Making.BY_ITEMS, moduleItem.GetSpeedupComposeItemTpl()!.id, items).Forget();
    }

    /// <summary>Finishes the first good, and takes back the offer of an extra place: there is a free one again.</summary>
    async Task HurryAndForgetAdvert(int costType, string itemId = "", int amount = 0)
    {
        string building = Id;
        await Hurry(costType, itemId, amount);
        if (moduleAd.IsShowingAdBtn(QMConfig.AD_LOGIC_COMPOSE_QUEUE)
                && moduleAd.GetShowingAdParam(QMConfig.AD_LOGIC_COMPOSE_QUEUE) is [_, var offered, ..] && offered == building)
            moduleAd.ResetAdFunction(QMConfig.AD_LOGIC_COMPOSE_QUEUE);
    }

    /// <param name="productNow">Called when the film is over. Returns the product that it helps, or null if none is left.</param>
    void Watch(string logic, string itemId, Func<string?> productNow)
    {
        if (moduleAd.CanWatch(logic, Id))
            moduleAd.WatchAd(logic, () =>
            {
                if (productNow() is { } product) moduleAd.FinishWatchAdvertisement(logic, "", itemId, "", product, 0, "").Forget();
            });
        else
        {
            moduleView.ShowStaticTipsWithId("ui.expired.tips");
            Refresh();
        }
    }
}
