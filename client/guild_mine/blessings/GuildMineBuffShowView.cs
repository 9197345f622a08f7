namespace Town;

/// <summary>Lists the player's blessings (buffs): first those that work, then those that a stronger one replaces.</summary>
public sealed class GuildMineBuffShowView : LayoutBase
{
    public Node mask, btn_close;
    public GridView buff_list, ineffective_list;

    /// <summary>Explain why some don't work, until the next touch.</summary>
    public Node ineffective_tips, bg_tips;

    /// <summary>The column with the second list, hidden while that is empty.</summary>
    public Node obj_ineffective;

    public override bool HideMainMenu => true;

    public static void Show() => Open<GuildMineBuffShowView>(static view => view.SetData());

    protected override void OnCreated()
    {
        ineffective_tips.OnTap(() =>
        {
            bg_tips.Position = ineffective_tips.Position;
            HUDController.ShowNote(bg_tips);
        });
        bg_tips.LeadsBack(() => bg_tips.SetActive(false));
    }

    public override void OnShow()
    {
        bg_tips.SetActive(false);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BUFF_UPDATE, SetData);
    }

    void SetData()
    {
        List<string> working = [.. moduleGuildMine.GetTakeEffectBuffList()], outshone = [.. moduleGuildMine.GetIneffectiveBuffList()];
        buff_list.Show<GuildMineBuffShowItem>(working.Count, (cell, index) => cell.SetData(working[index]));
        ineffective_list.Show<GuildMineBuffShowItem>(outshone.Count, (cell, index) => cell.SetData(outshone[index]));
        obj_ineffective.SetActive(outshone.Count > 0);
    }
}

/// <summary>A blessing in the list of those that the player has.</summary>
public sealed class GuildMineBuffShowItem : Component
{
    public Image icon_buff;
    public Text lbl_name, lbl_desc, lbl_layer;

    public void SetData(string buffId)
    {
        if (moduleGuildMine.GetGuildMineBuffData(buffId) is not { } buff || moduleTpl.GetGuildMineBuffTpl(buffId) is not { } row) return;
        icon_buff.SetTexture(row.icon);
        row.Describe(lbl_name, lbl_desc);
        lbl_layer.Value = row.GetProfiteerTypeLanguageId() is { Length: > 0 } kind ? $"{buff.GetDuration()} · {kind}" : buff.GetDuration();
    }
}
