namespace Town;

/// <summary>The window for brewing energy drinks (hush tea): one ingredient is required; a second one may be added to get more.</summary>
public sealed class GuildMineSpirtualCompossView : LayoutBase
{
    /// <summary>How pale a thing is of which there is too little to help.</summary>
    const float PALE = 128 / 255f;

    public Node mask, btn_close, btn_help;

    /// <summary>One for each kind of drink.</summary>
    public ToggleTag[] toggle_page;
    public Image[] icon_unselect, icon_select;

    // What goes in, what may go in as well, what comes out, and how much more of it.
    public Image icon_must, icon_choose, icon_spirtual, icon_spirtual1, icon_select_item;
    public Text lbl_must_num, lbl_choose_num, lbl_spirtual_num, lbl_spirtual_num1, lbl_num;
    public GridView item_view;

    /// <summary>Says what could go in, if the player has none of it.</summary>
    public Node obj_empty;
    public Node btn_compose;

    string _select_item = "";
    int _index;
    List<string> _optional_list = [];

    /// <summary>Whether the list is still to be sorted, once a visit.</summary>
    bool _first_open = true;

    TplGuildMineSpirtual Recipe => moduleTpl.guildMineSpirtual[_index];

    [Sample("hush-tea")]
    public static void Show()
    {
        if (ModuleGuildMine.IsDreamTime()) Open<GuildMineSpirtualCompossView>(static view => view.SetData());
    }

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.spiritual.help"));
        btn_compose.OnTap(Compose);
        icon_choose.OnTap(() =>
        {
            if (_select_item == "") moduleView.ShowStaticTipsWithId(_optional_list.Count == 0 ? "ui.dream.tea.empty" : "ui.dream.tea.hint");
            else SelectItem(_select_item);
        });
    }

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, Refresh);

    public override void OnHide() => _first_open = true;

    void SetData()
    {
        for (int i = 0; i < toggle_page.Length; i++)
        {
            int page = i;
            bool isUsed = i < moduleTpl.guildMineSpirtual.Length;
            toggle_page[i].obj.Parent!.SetActive(isUsed);
            if (!isUsed) continue;
            string[]? icon = moduleTpl.GetItemTpl(moduleTpl.guildMineSpirtual[i].id)?.icon;
            icon_unselect[i].SetTexture(icon);
            icon_select[i].SetTexture(icon);
            toggle_page[i].obj.OnTap(() => SwitchPage(page));
        }
        SwitchPage(0);
    }

    void SwitchPage(int index)
    {
        for (int i = 0; i < toggle_page.Length; i++) toggle_page[i].Show(i == index);
        _index = index;
        _select_item = "";
        Refresh();
    }

    /// <summary>Puts something in, or takes it out if it is chosen once more.</summary>
    void SelectItem(string item)
    {
        _select_item = item == _select_item ? "" : item;
        Refresh();
    }

    (int Used, int Extra) Boost =>
        _select_item == "" ? (0, 0) : GuildMineShopRules.Brew(Recipe, WorthOf(_select_item), moduleItem.GetItemCount(_select_item));

    static int WorthOf(string item) => moduleTpl.GetGuildMineSpirtualOptionalTpl(item)?.score ?? 0;

    void Refresh()
    {
        if (_index >= moduleTpl.guildMineSpirtual.Length) return;
        int owned = moduleItem.GetItemCount(Recipe.costItemId);
        Picture(icon_must, Recipe.costItemId);
        lbl_must_num.Value = $"{owned}/{Recipe.costNum}";
        lbl_must_num.Color = SettingConfig.ColorOf(owned, Recipe.costNum);
        Picture(icon_spirtual, Recipe.id);
        Picture(icon_spirtual1, Recipe.id);
        icon_select_item.SetTexture(moduleTpl.GetItemTpl(Recipe.id)?.icon);
        lbl_num.Value = UtilsFunc.I18n("ui.guild.help.own", moduleItem.GetItemCount(Recipe.id));
        var (used, extra) = Boost;
        icon_choose.SetTexture(_select_item == "" ? null : moduleTpl.GetItemTpl(_select_item)?.icon);
        icon_choose.Color = _select_item == "" ? Color.Clear : Color.White with { A = extra > 0 ? 1 : PALE };
        lbl_choose_num.Value = _select_item == "" ? ""
            : extra > 0 ? $"{used}"
            : $"{moduleItem.GetItemCount(_select_item)}/{Recipe.score / Math.Max(1, WorthOf(_select_item))}";
        lbl_spirtual_num.Value = $"{Recipe.amount}";
        lbl_spirtual_num1.Value = $"+{extra}";
        _optional_list = moduleGuildMine.GetSortOptionalItemList(_first_open);
        _first_open = false;
        obj_empty.SetActive(_optional_list.Count == 0);
        item_view.Show<GuildMineSpirtualComposeitem>(_optional_list.Count, (cell, index) =>
        {
            string item = _optional_list[index];
            cell.SetData(item, item == _select_item);
            cell.Node.OnTap(() => SelectItem(item));
        });
    }

    static void Picture(Image image, string item)
    {
        image.SetTexture(moduleTpl.GetItemTpl(item)?.icon);
        moduleView.BindTipsForItem(image.Node, item);
    }

    /// <summary>Brews the drink. It only flies to the bag once the server has agreed.</summary>
    async Task Compose()
    {
        var recipe = Recipe;
        if (moduleItem.GetItemCount(recipe.costItemId) < recipe.costNum)
        {
            moduleView.ShowStaticTipsWithId(CommonTexts.TOO_FEW);
            return;
        }
        if (!ModuleGuildMine.IsDreamTime()) return;
        var (used, extra) = Boost;
        if (!await Here(moduleGuildMine.GuildMineSpirtualCompose(recipe.id, extra > 0 ? _select_item : "", used))) return;
        var drinks = new RewardItemData(recipe.id, QMConfig.MAPITEM_TYPE_ITEM, recipe.amount + extra);
        UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(drinks, icon_spirtual.Node, showNum: false);
        if (extra > 0) UIItemAnimationManager.Instance.PlayAnyItemFlyToAnim(drinks, icon_spirtual1.Node, showNum: false);
        Refresh();
    }
}

/// <summary>An item that can be added to an energy drink.</summary>
public sealed class GuildMineSpirtualComposeitem : Component
{
    public Image icon;
    public Text lbl_num;
    public Node select;

    public void SetData(string itemId, bool isChosen)
    {
        icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        lbl_num.Value = $"{moduleItem.GetItemCount(itemId)}";
        select.SetActive(isChosen);
    }
}
