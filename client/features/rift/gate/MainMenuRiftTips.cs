namespace Town;

/// <summary>Shows the rewards of the present yawn, and from outside the way to it.</summary>
public sealed class MainMenuRiftTips : Component
{
    public Node btnGo;
    public Picture[] imgItems;

    protected override void OnCreated() => btnGo.OnTap(() =>
    {
        Node.SetActive(false);
        string gate = ZOZire.moduleRift.entryTplId, home = ZOZire.moduleTpl.GetHomeMapId();
        if (ZOZire.moduleMap.curMapId == home) TaskDataManager.Instance.GotoBuilding(gate.ToInt(), goto_in_fog: false, go_fog_first: false);
        else TaskDataManager.Instance.GotoMapID(home.ToInt());
    });

    protected override void OnEnabled()
    {
        HUDController.ClosesOutside(Node, () => Node.SetActive(false));
        btnGo.SetActive(!ZOZire.moduleRift.IsRiftMap(MapManager.CurMapId));
        imgItems.ShowPrizes(ZOZire.moduleTpl.GetRiftKeyTpl(ZOZire.moduleRift.keyId));
    }

    protected override void OnDisabled() => HUDController.Forget(Node);
}

static class RiftPictures
{
    /// <summary>Each picture shows one prize; those that are left over go.</summary>
    public static void ShowPrizes(this Picture[] pictures, WithRewards? row)
    {
        for (int i = 0; i < pictures.Length; i++)
        {
            bool isThere = row is not null && i < row.rewardIds.Length;
            pictures[i].Node.SetActive(isThere);
            if (isThere) pictures[i].SetTexture(new RewardItemData(row!.rewardIds[i], row.rewardTypes[i], row.rewardNums[i]).icon);
        }
    }

    /// <summary>Pictures that lie one after the other in a row's list, each as its bundle and its name.</summary>
    public static string[]? PairAt(this string[] list, int index) =>
        list.Length > 2 * index + 1 ? [list[2 * index], list[2 * index + 1]] : null;

    public static void SetPair(this Picture picture, string[]? icon)
    {
        if (icon is { Length: 2 }) picture.SetTexture(icon);
    }
}
