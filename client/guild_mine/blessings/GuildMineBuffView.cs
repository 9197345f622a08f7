namespace Town;

/// <summary>Lets the player choose one of three blessings (buffs), which a new map, a statue or the profiteer offers.</summary>
public sealed class GuildMineBuffView : LayoutBase
{
    /// <summary>The second one is for the profiteer's second gift.</summary>
    public Node bg_title, obj_second_title;
    public GuildMineBuffItem[] buff_items;
    public Node btn_certain, btn_showbuff, btn_map;

    /// <summary>What a kind of blessing is worth to the profiteer.</summary>
    public Node node_tips, obj_tips, mask_tips;
    public Text lbl_desc;

    /// <summary>Sends the player's choice; null until there is one.</summary>
    Func<Task>? callback;

    public override bool HideMainMenu => true;

    /// <param name="mapId">Null, like <paramref name="itemId"/>, for what the current map offers.</param>
    public static void Show(string? mapId, string? itemId, bool isProfiteer) =>
        Open<GuildMineBuffView>(view => view.SetData(mapId ?? "", itemId ?? "", isProfiteer));

    protected override void OnCreated()
    {
        mask_tips.Closes(node_tips);
        btn_showbuff.OnTap(GuildMineBuffShowView.Show);
        btn_map.OnTap(static () => GuildMineMapView.Show("", "", onlyShow: true, showBtnHome: false));
        btn_certain.OnTap(Confirm);
    }

    public override void OnShow()
    {
        node_tips.SetActive(false);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BUFF_UPDATE, ShowOwned);
    }

    public override void OnHide() => moduleGuildMine.OfferAgain();

    void SetData(string mapId, string itemId, bool isProfiteer)
    {
        var deal = isProfiteer ? moduleGuildMine.GetProfiteerBuffData(mapId, itemId) : null;
        var statue = isProfiteer || mapId == "" || itemId == "" ? null : moduleGuildMine.GetBuildingBuffData(mapId, itemId);
        var offer = isProfiteer ? deal?.buffList : mapId == "" || itemId == "" ? moduleGuildMine.GetMapBuffList() : statue?.buffList;
        if (offer is null)
        {
            Hide();
            return;
        }
        bool isSecond = deal is { selectBuffId.Length: > 0 };
        bg_title.SetActive(!isSecond);
        obj_second_title.SetActive(isSecond);
        for (int i = 0; i < buff_items.Length; i++) buff_items[i].SetData(statue, offer, i, deal, this);
        SelectItem(-1, null);
        ShowOwned();
    }

    void ShowOwned() => btn_showbuff.SetActive(moduleGuildMine.GetGuildMineBuff().Count > 0);

    internal void SelectItem(int index, Func<Task>? choose)
    {
        callback = choose;
        for (int i = 0; i < buff_items.Length; i++) buff_items[i].Select(i == index);
    }

    async Task Confirm()
    {
        if (callback is null) moduleView.ShowStaticTipsWithId("ui.guildmine.buff.select");
        else await callback();
    }

    internal void ShowTips(Vector3 position, string desc)
    {
        node_tips.SetActive(true);
        obj_tips.Position = position;
        lbl_desc.Value = desc;
        obj_tips.Grow();
    }
}

/// <summary>A blessing to choose.</summary>
public sealed class GuildMineBuffItem : Component
{
    public Image icon;
    public Text lbl_name, lbl_attr, lbl_desc, lbl_layer;

    /// <summary>The marks for a blessing that is stronger than the player's own of its kind, and for one of a new kind.</summary>
    public Node sign_up, bg_new;
    public Node tips, bg_attr, bg_select, obj_select;

    /// <param name="statue">The statue that offers it; null if the profiteer or the map itself does.</param>
    internal void SetData(BuildingBuffData? statue, GuildMineBuffData[] offer, int index, ProfiteerData? deal, GuildMineBuffView view)
    {
        var row = index < offer.Length ? moduleTpl.GetGuildMineBuffTpl(offer[index].tplId) : null;
        Node.SetActive(row is not null);
        if (row is null) return;
        var buff = offer[index];
        var own = moduleGuildMine.GetTakeEffectBuffList().Select(moduleTpl.GetGuildMineBuffTpl)
            .FirstOrDefault(own => own?.group == row.group);
        bg_new.SetActive(own is null);
        sign_up.SetActive(own is not null && own.strength < row.strength);
        icon.SetTexture(row.icon);
        row.Describe(lbl_name, lbl_desc);
        lbl_layer.Value = buff.GetDuration();
        lbl_attr.Value = row.GetProfiteerTypeLanguageId();
        bg_attr.SetActive(lbl_attr.Value != "");
        tips.SetActive(lbl_attr.Value != "");
        tips.OnTap(() => view.ShowTips(tips.Position, UtilsFunc.I18n("ui.guildmine.profiteer." + row.profiteerType)));
        Node.OnTap(() => view.SelectItem(index, () => Choose(statue, buff, index, deal, view)));
    }

    internal void Select(bool isChosen)
    {
        if (isChosen && !bg_select.Active) Node.Pulse();
        bg_select.SetActive(isChosen);
        obj_select.SetActive(isChosen);
    }

    async Task Choose(BuildingBuffData? statue, GuildMineBuffData buff, int index, ProfiteerData? deal, GuildMineBuffView view)
    {
        var from = icon.Node.Position;
        bool isDone;
        if (deal is { selectBuffId.Length: > 0 })
            isDone = await moduleGuildMine.GuildMineProfiteerSecondSelBuff(deal.mapId, deal.itemId, index);
        else if (deal is not null) isDone = await moduleGuildMine.GuildMineProfiteerSelBuff(deal.mapId, deal.itemId, buff.tplId, index);
        else
        {
            isDone = await (statue is null
                ? moduleGuildMine.GuildMineSelectBuffForMap(index)
                : moduleGuildMine.GuildMineSelectBuffForBuild(statue.mapId, statue.itemId, index));
            view.Hide();
        }
        if (isDone) await Keep(from, moduleTpl.GetGuildMineBuffTpl(buff.tplId)?.icon);
    }

    /// <summary>Lets the blessing fly to the button under which it is found from now on.</summary>
    static async Task Keep(Vector3 from, string[]? picture)
    {
        const int MENU_IS_BACK_MS = 400;
        SoundManager.Instance.PlayEffect("discover");
        await Delay(MENU_IS_BACK_MS);
        if (moduleView.GetLayout(GUIManager.Instance.MainMenuType)?.Node.FindDeep("btn_buff") is { Active: true } button)
            UIItemAnimationManager.Instance.PlaySimpleRewardsAnim(from, button.Position, picture);
    }
}
