/*
 * Lists the gifts in a scrolling view, one GuildItemRecv for each entry, which SetData fills anew
 * whenever the list asks for a row.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>Shows what members have given to the player lately.</summary>
public sealed class GuildRecvView : LayoutBase
{
    public Node mask, btnClose;
    public LoopList scrollRecv;

    [Sample("circle-brought")] static void Show() =>
        Show([new() { name = "Fern Tuttle", level = 16, icon = "1004", itemId = "1102", num = 4 },
            new() { name = "阿灯", level = 19, icon = "1006", itemId = "1204", num = 1 }]);

    public static void Show(List<GuildResHelpInfo>? helps)
    {
        // Null becomes an empty list. The copy fixes number and order of the rows, so changing the
        // caller's list later cannot put a row index out of range while the view is open.
        GuildResHelpInfo[] shown = [.. helps ?? []];
        Open<GuildRecvView>(view => view.scrollRecv.Show<GuildItemRecv>(shown.Length, (cell, row) => cell.SetData(shown[row])));
    }
}

/// <summary>A member and what they gave.</summary>
public sealed class GuildItemRecv : Component
{
    public Image imageHead;
    public RawImage imageItem;
    public Text txtLevel, txtName, txtNum;

    public void SetData(GuildResHelpInfo help)
    {
        txtLevel.Value = $"{help.level}";
        txtName.Value = help.name;
        txtNum.Value = $"x{help.num}";
        imageHead.SetFace(help.icon);
        imageItem.SetTexture(moduleTpl.GetItemTpl(help.itemId)?.icon);
    }
}
