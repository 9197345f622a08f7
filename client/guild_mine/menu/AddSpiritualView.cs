/*
 * Turns a chosen drink and count into energy, with a preview on a second bar. SetData fills the
 * options from the season's list and picks a drink, Select settles the count, and Choose redraws
 * everything that depends on it. The same path runs again when the bag or the energy changes, so
 * cur_cost_id and cur_num are checked against what is owned each time. OnShow must set
 * max_spiritual first, since both bars are measured against it.
 */
namespace Town;

/// <summary>A window for drinks that restore energy (hush) before a run.
/// The player chooses which and how many, and sees the result.</summary>
public sealed class AddSpiritualView : LayoutBase
{
    /// <summary>
    /// BAR and PREVIEW are the lengths of the two bars when full; PALE is the opacity of a drink
    /// that the player has run out of.
    /// </summary>
    const float BAR = 850, PREVIEW = 870, PALE = 0.6f;
    static readonly Color None = new(1, 135 / 255f, 54 / 255f), Some = new(163 / 255f, 90 / 255f, 58 / 255f);

    public Node mask, btn_close, btn_add, btn_sub, btn_cancel, btn_certain;
    public Toggle[] spiritual_options;
    public Picture[] icon_spiritual;
    public Text[] lbl_spiritaul_num;
    public Node[] item_tips;
    public Text lbl_spiritual, lbl_offset, lbl_num;
    public Node cur_spiritual, spiritual_offset;

    string cur_cost_id = "";
    int cur_num, max_spiritual;
    MenuCounter _spiritual;

    static string[] Potions => moduleGuildMine.GetTplGuildMine()?.spiritualItemList ?? [];

    static int Owned(string potion) => moduleItem.CountInMainBag(potion);

    /// <summary>
    /// 0 if the item is unknown; WhatFits checks for that before it divides.
    /// </summary>
    int Value => moduleTpl.GetItemTpl(cur_cost_id)?.value ?? 0;

    /// <summary>How much energy still fits in.</summary>
    int Room => max_spiritual - moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL);

    public override bool HideMainMenu => true;

    public static void Show() => Open<AddSpiritualView>();

    protected override void OnCreated()
    {
        foreach (var button in (Node[])[btn_add, btn_sub]) EventListener.Get(button).clickCDTime = 0; // each click is a step
        cur_spiritual.HoldLeft();
        spiritual_offset.HoldLeft();
        _spiritual = MenuCounter.OfHush(spiritual =>
        {
            lbl_spiritual.Value = $"{spiritual}/{max_spiritual}";
            Fill(cur_spiritual, BAR, spiritual);
        });
    }

    public override void OnShow()
    {
        Listen(EventConfig.PLAYER_SPIRITUAL_CHANGE, () =>
        {
            _spiritual.Land(all: true);
            SetData();
        });
        Listen(EventConfig.BAG_INFO_UPDATE, SetData);
        btn_cancel.OnTap(Hide);
        btn_certain.OnTap(() => Drink().Forget());
        btn_add.OnTap(Add);
        btn_sub.OnTap(() =>
        {
            if (cur_num > 0) Choose(cur_num - 1);
            else Say("ui.guildmine.spiritual.none");
        });
        // With the old choice forgotten, the drink that SetData picks counts as another one, so
        // Select works out a fresh count.
        cur_cost_id = "";
        // At least 1, because Fill divides by it.
        max_spiritual = Math.Max(1, moduleGuildMine.GetMaxSpiritual());
        _spiritual.Reset();
        SetData();
    }

    protected override void Update() => _spiritual.Update(Clock.Delta);

    public void SetData()
    {
        string[] potions = Potions;
        for (int i = 0; i < spiritual_options.Length; i++)
        {
            string? potion = potions.ElementAtOrDefault(i);
            spiritual_options[i].Node.SetActive(potion is not null);
            if (potion is null) continue;
            int owned = Owned(potion);
            icon_spiritual[i].SetTexture(moduleTpl.GetItemTpl(potion)?.icon);
            icon_spiritual[i].Color = icon_spiritual[i].Color with { A = owned < 1 ? PALE : 1 };
            lbl_spiritaul_num[i].Value = $"{owned}";
            lbl_spiritaul_num[i].Color = owned < 1 ? None : Some;
            moduleView.BindStaticTipsForItem(item_tips[i], potion);
            spiritual_options[i].Interactive = false; // a tap always chooses it, even if it is chosen already
            spiritual_options[i].Node.OnTap(() => Select(potion));
        }
        // The strongest that is there, unless the player has chosen another one that isn't empty yet.
        Select(Owned(cur_cost_id) > 0
            ? cur_cost_id
            : potions.LastOrDefault(static potion => Owned(potion) > 0) ?? potions.FirstOrDefault() ?? "");
    }

    /// <summary>
    /// Keeps the player's count if the same drink is selected again and enough of it is left.
    /// Another drink, or a stock that has shrunk below the count, starts again from WhatFits.
    /// </summary>
    void Select(string potion)
    {
        bool isOther = potion != cur_cost_id;
        cur_cost_id = potion;
        for (int i = 0; i < spiritual_options.Length; i++) spiritual_options[i].On = Potions.ElementAtOrDefault(i) == potion;
        Choose(isOther || cur_num > Owned(potion) ? WhatFits : cur_num);
    }

    /// <summary>How many of the chosen drink fit in without wasting a drop.</summary>
    int WhatFits => Value < 1 ? 0 : Math.Clamp(Room / Value, 0, Owned(cur_cost_id));

    /// <summary>
    /// Example: with a maximum of 100, energy 70 and a drink worth 20, Room is 30 and one drink
    /// fits. It shows +20 and a preview of 90. A second would be worth 40, but is cut to the Room
    /// of 30, so the preview stops at 100.
    /// </summary>
    void Choose(int count)
    {
        cur_num = count;
        int more = Math.Max(Math.Min(Room, cur_num * Value), 0), owned = Owned(cur_cost_id);
        Fill(spiritual_offset, PREVIEW, max_spiritual - Room + more);
        lbl_offset.Value = $"+{more}";
        lbl_num.Value = $"{cur_num}";
        // The buttons only turn grey here. Add, Drink and the handler of btn_sub check again and
        // tell the player why nothing happens.
        btn_certain.Grey(cur_num == 0 || owned < cur_num);
        btn_add.Get<Graphic>()?.SetGreyColor(cur_num >= owned || more >= Room);
        btn_sub.Get<Graphic>()?.SetGreyColor(cur_num < 1);
    }

    void Fill(Node bar, float length, int value) =>
        bar.Rect.SizeDelta = bar.Rect.SizeDelta with { X = length * Math.Clamp(value / (float)max_spiritual, 0, 1) };

    /// <summary>Adds one. The last one may be too much, if the player doesn't mind.</summary>
    void Add()
    {
        // The order decides which reason is given, from a full bar to a count that already fills
        // it. Only a step that would spill energy asks first; its answer is limited to the stock
        // again, which may have shrunk while the question was open.
        if (Room <= 0) Say("ui.guildmine.spiritual.full");
        else if (Owned(cur_cost_id) < 1) SayWhereFrom();
        else if (cur_num >= Owned(cur_cost_id)) Say("ui.guildmine.spiritual.all");
        else if (cur_num * Value >= Room) Say("ui.guildmine.spiritual.enough");
        else if ((cur_num + 1) * Value <= Room) Choose(cur_num + 1);
        else
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guildmine.spiritual.over"),
                funcOK: () => Choose(Math.Min(cur_num + 1, Owned(cur_cost_id))));
    }

    async Task Drink()
    {
        // Checked anew, as energy and stock can change while the window is open. If no stack lies
        // in the main bag, nothing is sent.
        if (Room <= 0) Say("ui.guildmine.spiritual.full");
        else if (Owned(cur_cost_id) < 1) SayWhereFrom();
        else if (cur_num < 1) Say("ui.guildmine.spiritual.none");
        else if (moduleItem.GetGidsByTpl(cur_cost_id) is { } gids
            && gids.Find(static gid => moduleItem.GetItemByGid(gid) is { position: Bags.Main }) is { } stack)
        {
            // Must come before the request, so that further taps are ignored while it is under
            // way.
            QuickTaps.IgnoreTapsAfterPaying(); // another drink may be chosen then
            if (!await moduleItem.ItemUse(stack, cur_num)) return;
            moduleView.ShowStaticTipsWithId("ui.guildmine.addsp.succes", HUDController.NEWS);
            // Suggests the next count from the room and stock that are left, unless the window was
            // closed meanwhile.
            if (isShow) Choose(WhatFits);
        }
    }

    /// <summary>Says that there is none left, and where there is more. The bubble hangs down, as the message lies above.</summary>
    void SayWhereFrom()
    {
        Say(CommonTexts.SOMETHING_MISSING);
        // The bubble needs a place to point to, so it is left out if the drink isn't in the list
        // or has no tip node.
        if (Array.IndexOf(Potions, cur_cost_id) is >= 0 and var index && index < item_tips.Length)
            ItemTipsWithGoView.Show(cur_cost_id, item_tips[index].Position, isTop: true, bagType: QMConfig.BAG_TYPE_FORCE_NORMAL);
    }

    static void Say(string text) => moduleView.ShowStaticTipsWithId(text);
}
