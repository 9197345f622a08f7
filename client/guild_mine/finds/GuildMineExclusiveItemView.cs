namespace Town;

/// <summary>Shows the items that only exist in the mine, and what they turn into after a run.</summary>
public sealed class GuildMineExclusiveItemView : LayoutBase
{
    public Node mask, btn_close, btn_ok;
    public GridView icon_view;
    public Node[] obj_to_item;
    public Picture[] icon_to_item;
    public Text[] lbl_to_item;

    public override bool HideMainMenu => true;

    public static void Show() => Open<GuildMineExclusiveItemView>();

    [Sample("breakfast")]
    static void ShowSample()
    {
        moduleGuildMine.AddExclusiveItem();
        Show();
    }

    public override void OnShow()
    {
        btn_ok.OnTap(CloseByHand);
        // Nothing is left if the post was quicker: it brings everything to players who have just lost their guild.
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BASE_UPDATE,
            () => { if (moduleGuildMine.GetBaseData() is { recoverySign: 0 }) Hide(); });
        SetData();
    }

    /// <summary>Takes everything home, whatever the player taps.</summary>
    protected override void CloseByHand() => RequestGetMapExclusiveItemReward().Forget();

    public void SetData()
    {
        if (!moduleGuildMine.GetExclusiveShowData(out var dictRewardFrom, out var dictRewardNums)) return;
        icon_view.Show<CommonItem>(dictRewardFrom.Count, (cell, index) =>
            cell.SetData(dictRewardFrom[index],
                $"{moduleGuildMine.GetExclusiveItems().Find(item => item.itemId == dictRewardFrom[index])?.count}"));
        icon_view.ResetPosition();
        var rewards = dictRewardNums.Select(static entry => (Kind: entry.Key.Split('|'), Count: entry.Value)).ToArray();
        for (int i = 0; i < obj_to_item.Length; i++)
        {
            obj_to_item[i].SetActive(i < rewards.Length);
            if (i >= rewards.Length) continue;
            icon_to_item[i]
                .SetTexture(new RewardItemData(rewards[i].Kind[1], rewards[i].Kind[0].ToInt(), rewards[i].Count).icon);
            lbl_to_item[i].Value = $"x{rewards[i].Count}";
        }
    }

    public async Task RequestGetMapExclusiveItemReward()
    {
        if (await HideIf(moduleGuildMine.GuildMineRecoveryItem())) await moduleGuildMine.ShowExclusiveView();
    }
}
