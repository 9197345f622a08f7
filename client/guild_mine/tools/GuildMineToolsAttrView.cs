/*
 * Lists the mine's tools and lets the player pay to raise their levels. SetData fills the row of
 * owned materials and one cell for each attribute key, on opening and again when the bag or a tool
 * level changes. A cell finds its tool's row by level: that row holds the present value and the
 * price of the next step, and the row after it holds the next value. A tap on the button runs
 * Improve, which doesn't redraw anything itself but leaves that to the events the window listens
 * to.
 */
namespace Town;

/// <summary>The window in which the mine's tools are upgraded, paid with finds from earlier runs.</summary>
public sealed class GuildMineToolsAttrView : LayoutBase
{
    public Node mask, btn_close, btn_help;

    /// <summary>The things that upgrades cost, and how many of them the player has.</summary>
    public Image[] icon_cost;
    public Text[] lbl_cost;
    public GridView attr_list;

    public override bool HideMainMenu => true;

    [Sample("dream-tools")]
    public static void Show()
    {
        if (ModuleGuildMine.IsDreamTime()) Open<GuildMineToolsAttrView>(static view => view.SetData());
    }

    protected override void OnCreated() => btn_help.OnTap(static () => HelpItemView.Show("ui.guildmine.toolsattr.help"));

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, SetData);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_TOOLSLEVEL_UPDATE, SetData);
    }

    void SetData()
    {
        // Without a season the list is empty, and the loop below hides all the places.
        string[] costs = moduleGuildMine.GetTplGuildMine()?.toolsAttrCostItemIds ?? [];
        for (int i = 0; i < icon_cost.Length; i++)
        {
            icon_cost[i].Node.Parent!.SetActive(i < costs.Length);
            if (i >= costs.Length) continue;
            int owned = moduleItem.GetItemCount(costs[i]);
            icon_cost[i].SetTexture(moduleTpl.GetItemTpl(costs[i])?.icon);
            lbl_cost[i].Value = $"{owned}";
            // The colour here only warns that there is none at all. Whether it is enough for an
            // upgrade is shown in the tool's own cell.
            lbl_cost[i].Color = owned < 1 ? SettingConfig.Instance.LackColor : Color.White;
            moduleView.BindTipsForItem(icon_cost[i].Node, costs[i], isTop: true);
        }
        var keys = moduleTpl.GetGuildMineToolsAttrKeyList();
        attr_list.Show<GuildMineToolsAttrItem>(keys.Count, (cell, index) => cell.SetData(keys[index]));
    }
}

/// <summary>A tool: what it does, how good it is, and what the next level costs.</summary>
public sealed class GuildMineToolsAttrItem : Component
{
    static readonly Color Enough = Color.Parse("#4A2A18");

    public Image icon;
    public Text lbl_name, lbl_desc, lbl_attr;
    public Image[] icon_cost;
    public Text[] lbl_cost;

    /// <summary>A dot for each level, and a number where there are more of them than dots.</summary>
    public Node bg_root, obj_more;
    public Node[] bg_level, fill_level;
    public Text lbl_count;
    public Node btn_upgrade, obj_fulllevel;

    public void SetData(string key)
    {
        var rows = moduleTpl.GetGuildMineToolsTplByAttr(key)!;
        // The level is the index into rows, so rows[0] is the tool before any upgrade and there
        // must be at least one row. With 6 rows the top level is 5, and a stored level above that
        // is treated as 5.
        int level = Math.Min(moduleGuildMine.GetToolsLevel(key), rows.Length - 1);
        var row = rows[level];
        // Null at the top level. The value text, the button and the costs below all depend on
        // this.
        var next = rows.ElementAtOrDefault(level + 1);
        if (row.icon is not []) icon.SetTexture(row.icon);
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        lbl_desc.Value = UtilsFunc.I18n(row.desc);
        // A row's value is added to the season's starting value. With a start of 10, a row of 4
        // and a next row of 6, the text gets 14 and an increase of 2; the start cancels out of the
        // increase.
        int value = BaseOf(key) + row.value;
        lbl_attr.Value = next is null
            ? UtilsFunc.I18n(row.valueDesc, value, "")
            : UtilsFunc.I18n(row.valueDesc, value, UtilsFunc.I18n("ui.guildmine.tools.more", next.value - row.value));
        obj_fulllevel.SetActive(next is null);
        btn_upgrade.SetActive(next is not null);
        // The present row is passed, not the next one, because it holds what leaving this level
        // costs.
        btn_upgrade.OnTap(() => Improve(key, row));
        foreach (var beside in (Node[])[icon.Node, lbl_name.Node])
            beside.PointsTo(btn_upgrade, static () => moduleView.ShowStaticTipsWithId("ui.guildmine.tools.top"));
        ShowCosts(next is null ? null : row);
        ShowLevel(level, rows.Length - 1);
    }

    /// <summary>
    /// Two attributes have a starting value in the season's data; the others count from 0, as do
    /// these two while there is no season.
    /// </summary>
    static int BaseOf(string key) => key switch
    {
        QMConfig.GUILDMINE_TOOLSATTR_ITEMCOUNT => moduleGuildMine.GetTplGuildMine()?.initItemMax ?? 0,
        QMConfig.GUILDMINE_TOOLSATTR_SPIRITUAL => moduleGuildMine.GetTplGuildMine()?.initMaxSpiritual ?? 0,
        _ => 0
    };

    void ShowCosts(TplGuildMineToolsAttr? row)
    {
        for (int i = 0; i < icon_cost.Length; i++)
        {
            // With a null row, the comparison is false for every place, so a tool at the top level
            // shows no costs.
            bool isUsed = i < row?.costIds.Length;
            icon_cost[i].Node.Parent!.SetActive(isUsed);
            if (!isUsed) continue;
            string item = row!.costIds[i];
            icon_cost[i].SetTexture(moduleTpl.GetItemTpl(item)?.icon);
            lbl_cost[i].Value = $"{row.costNums[i]}";
            lbl_cost[i].Color = moduleItem.GetItemCount(item) < row.costNums[i] ? SettingConfig.Instance.LackColor : Enough;
            moduleView.BindTipsForItem(icon_cost[i].Node, item);
        }
    }

    /// <summary>
    /// Whether dots or a number appear depends on the level reached, not on the highest one. With 5
    /// dots and a top level of 8, level 3 shows five dots with three filled, and level 6 shows "x6"
    /// instead. A tool with fewer levels than dots hides the spare ones.
    /// </summary>
    void ShowLevel(int level, int most)
    {
        bool fits = level <= bg_level.Length;
        bg_root.SetActive(fits);
        obj_more.SetActive(!fits);
        lbl_count.Value = $"x{level}";
        for (int i = 0; i < bg_level.Length; i++)
        {
            bg_level[i].SetActive(i < most);
            fill_level[i].SetActive(i < level);
        }
    }

    static async Task Improve(string key, TplGuildMineToolsAttr row)
    {
        // Pairs each material with its amount by position; a single one that is short stops the
        // upgrade before anything is sent.
        if (row.costIds.Zip(row.costNums).Any(static cost => moduleItem.GetItemCount(cost.First) < cost.Second))
            moduleView.ShowStaticTipsWithId("ui.guildmine.tools.lack");
        else if (ModuleGuildMine.IsDreamTime())
        {
            // Has to come before the await, so that it already applies while the request is under
            // way.
            QuickTaps.IgnoreTapsAfterPaying();
            // The request names the level to reach, worked out from the level held now: a tool at
            // 2 asks for 3. The message appears only if the call returns true.
            if (await moduleGuildMine.GuildMineLevelUpToolsAttr(key, moduleGuildMine.GetToolsLevel(key) + 1))
                moduleView.ShowStaticTipsWithId("ui.guildmine.tools.upgrade", HUDController.NEWS);
        }
    }
}
