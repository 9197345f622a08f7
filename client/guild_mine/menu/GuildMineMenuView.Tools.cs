/*
 * Fills the board of tools and slides it open and shut. ShowTools sets the contents on each full
 * redraw, ResetTools puts the parts in the closed position at once, and ClickBtnTools moves them
 * there and back. tools_open holds the side that was reached last, and tools_anim blocks taps
 * while a slide is awaited.
 */
namespace Town;

// A board at the left edge with the tools that the player takes along. It slides out to show them.
public sealed partial class GuildMineMenuView
{
    const float SLIDE = 0.8f, ARROW_CLOSED = 122, ARROW_OPEN = 480, TOOLS = 360;
    static readonly Vector2 BoardClosed = new(176, 125), BoardOpen = new(534, 125), Edge = new(4, 4), Shelf = new(360, 116);

    public Node btn_tools, btn_tools_left, btn_tools_right, bg_close, bg_open, tran_node_tools, tran_res_tools;
    public Picture[] icon_tools, icon_res_tools;
    public Text[] lbl_tools_level, lbl_res_tools_num;
    public Node[] obj_res_tools;
    public GuildMineMenuToolsTips tool_tips;

    bool tools_open, tools_anim;

    void ShowTools()
    {
        var kinds = moduleTpl.GetGuildMineToolsAttrKeyList();
        Node.FindDeep("tools")!.SetActive(kinds is not []);
        for (int i = 0; i < icon_tools.Length; i++)
        {
            // Slots past the end of the list get a null kind and level 0. A slot without a row is
            // hidden and keeps its old picture and text.
            string? kind = kinds.ElementAtOrDefault(i);
            int level = kind is null ? 0 : moduleGuildMine.GetToolsLevel(kind);
            var row = GuildMineRules.At(moduleTpl.GetGuildMineToolsTplByAttr(kind), level);
            icon_tools[i].Node.Parent!.SetActive(row is not null);
            if (row is null) continue;
            icon_tools[i].SetTexture(row.icon);
            lbl_tools_level[i].Value = UtilsFunc.I18n("ui.guildmine.level", level);
            var icon = icon_tools[i].Node;
            // row and icon are declared inside the loop, so each tip keeps the values of its own
            // slot.
            moduleView.BindTipsInWindow(icon, tool_tips.Node, () => tool_tips.SetData(row, icon));
        }
        for (int i = 0; i < obj_res_tools.Length; i++)
        {
            string? item = _baseTpl?.resourceToolsList.ElementAtOrDefault(i);
            int count = moduleItem.GetItemCount(item);
            obj_res_tools[i].SetActive(count > 0);
            if (count < 1) continue;
            icon_res_tools[i].SetTexture(moduleTpl.GetItemTpl(item)?.icon);
            lbl_res_tools_num[i].Value = $"{count}";
            moduleView.BindTipsForItem(icon_res_tools[i].Node, item!);
        }
    }

    /// <summary>
    /// False at the entrance, and also without a season, because the null result isn't equal to
    /// true.
    /// </summary>
    bool HasResTools => IsInGuildMine && _baseTpl?.resourceToolsList.Any(static item => moduleItem.GetItemCount(item) > 0) == true;

    void ResetTools()
    {
        // Slides are stopped before the parts are placed; one still running would move them away
        // again.
        foreach (var part in new[] { bg_close, tran_node_tools, btn_tools_left, btn_tools_right, tran_res_tools }) Tweens.Kill(part);
        tools_open = false;
        // If this stayed true after a slide was cut short, ClickBtnTools would ignore further
        // taps.
        tools_anim = false;
        bg_close.Rect.SizeDelta = BoardClosed;
        bg_open.Rect.SizeDelta = BoardClosed + Edge;
        tran_res_tools.Rect.SizeDelta = Shelf with { Y = 0 };
        PutX(tran_node_tools, 0);
        PutX(btn_tools_left, ARROW_CLOSED);
        PutX(btn_tools_right, ARROW_CLOSED);
        ShowBoard(isOpen: false);

        static void PutX(Node part, float x) => part.LocalPosition = part.LocalPosition with { X = x };
    }

    void ShowBoard(bool isOpen)
    {
        foreach (var part in new[] { bg_open, btn_tools_left }) part.SetActive(isOpen);
        foreach (var part in new[] { bg_close, btn_tools_right }) part.SetActive(!isOpen);
    }

    async Task ClickBtnTools()
    {
        if (tools_anim) return;
        (tools_anim, bool opens) = (true, !tools_open);
        // When closing, the shelf folds up first and the board waits for it, so this takes two
        // slides of 0.8 seconds, 1.6 in all.
        if (!opens && tran_res_tools.Rect.SizeDelta.Y > 0) await Here(tran_res_tools.Resize(Shelf with { Y = 0 }, SLIDE).Task);
        if (!opens) bg_open.Resize(BoardClosed + Edge, SLIDE);
        bg_close.Resize(opens ? BoardOpen : BoardClosed, SLIDE);
        btn_tools_left.LocalMoveX(opens ? ARROW_OPEN : ARROW_CLOSED, SLIDE);
        btn_tools_right.LocalMoveX(opens ? ARROW_OPEN : ARROW_CLOSED, SLIDE);
        await Here(tran_node_tools.LocalMoveX(opens ? TOOLS : 0, SLIDE).Task);
        // While opening, bg_open is still hidden, so it gets its full size of 538 by 129 in one
        // step, just before ShowBoard reveals it. When closing it is visible and has to shrink
        // along with the rest.
        if (opens) bg_open.Rect.SizeDelta = BoardOpen + Edge;
        ShowBoard(opens);
        if (opens && HasResTools) tran_res_tools.Resize(Shelf, SLIDE);
        tools_open = opens;
        tools_anim = false;
    }
}
