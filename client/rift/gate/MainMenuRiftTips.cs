namespace Town;

/// <summary>Shows the rewards of the open rift, and outside of it a button that leads to the gate.</summary>
public sealed class MainMenuRiftTips : Component
{
    public Node btnGo;
    public Picture[] imgItems;

    protected override void OnCreated() => btnGo.OnTap(() =>
    {
        Node.SetActive(false);
        string gate = moduleRift.entryTplId, home = moduleTpl.GetHomeMapId();
        if (moduleMap.curMapId == home) TaskDataManager.Instance.GotoBuilding(gate.ToInt(), goto_in_fog: false, go_fog_first: false);
        else TaskDataManager.Instance.GotoMapID(home.ToInt());
    });

    protected override void OnEnabled()
    {
        HUDController.CloseOnPressOutside(Node, () => Node.SetActive(false));
        btnGo.SetActive(!moduleRift.IsRiftMap(MapManager.CurMapId));
        imgItems.ShowPrizes(moduleTpl.GetRiftKeyTpl(moduleRift.keyId));
    }

    protected override void OnDisabled() => HUDController.Forget(Node);
}

static class RiftPictures
{
    /// <summary>Shows one prize in each picture, and hides the pictures that are left over.</summary>
    public static void ShowPrizes(this Picture[] pictures, WithRewards? row) =>
        pictures.Show(row?.RewardItems ?? [], static (cell, prize) => cell.SetTexture(prize.icon));

    /// <summary>A picture out of a list that has the bundle and the name of each, one after the other; null if there is none.</summary>
    public static string[]? PairAt(this string[] list, int index) =>
        list.Length > 2 * index + 1 ? [list[2 * index], list[2 * index + 1]] : null;

    public static void SetPair(this Picture picture, string[]? icon)
    {
        if (icon is { Length: 2 }) picture.SetTexture(icon);
    }
}
