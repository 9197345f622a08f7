namespace Town;

/// <summary>What is announced: a building (type 2) or an item (6), with its own words and picture unless others are given.
/// Texts are keys.</summary>
public sealed record ShowBuildingData(string id, int type, int num, string? title = null, string? desc = null, string[]? icon = null);

/// <summary>Announces a new building or a notable item. <see cref="ModuleView.ShowBuildingReward"/> shows one after the other.</summary>
public class ShowBuildingView : LayoutBase
{
    public Node mask, btn_ok;
    public Text lbl_title, lbl_name, lbl_num, lbl_desc;
    public Image tips_tex;

    /// <summary>Light and sparks that start over with every announcement.</summary>
    public Node effect;

    Action? func_ok;

    /// <param name="funcOK">Called once it is closed, whatever has closed it.</param>
    public static void Show(ShowBuildingData data, Action funcOK)
    {
        string asset = moduleTpl.GetMapBuildingTpl(data.id)?.rewardShowUI is { Length: > 0 } own ? own : nameof(ShowBuildingView);
        Open<ShowBuildingView>(view => view.SetData(data, funcOK), asset: asset);
    }

    public override void OnShow() => btn_ok.OnTap(Hide);

    public override void OnHide()
    {
        var closed = func_ok;
        func_ok = null;
        closed?.Invoke();
    }

    void SetData(ShowBuildingData data, Action funcOK)
    {
        func_ok = funcOK;
        var reward = new RewardItemData(data.id, data.type, 1, useBigIcon: true);
        if (data.type == QMConfig.MAPITEM_TYPE_ITEM) lbl_title.Value = UtilsFunc.I18n("ui.rewarditem.acquire");
        if (data.type == QMConfig.MAPITEM_TYPE_BUILD) lbl_title.Value = UtilsFunc.I18n("ui.rewardbuilding.acquire");
        lbl_name.Value = Text(data.title, reward.nameId);
        lbl_desc.Value = Text(data.desc, reward.desc);
        lbl_num.Value = $"x{data.num}";
        var picture = ShowPicture(data.id, data.icon ?? reward.icon);
        effect.SetActive(false);
        effect.SetActive(true);
        Unwrap([picture], [btn_ok]);
    }

    /// <summary>Shows what is announced, and returns where.</summary>
    protected virtual Node ShowPicture(string id, string[]? icon)
    {
        tips_tex.SetTexture(icon);
        return tips_tex.Node;
    }

    static string Text(string? own, string otherwise) =>
        (string.IsNullOrEmpty(own) ? otherwise : own) is { Length: > 0 } key ? UtilsFunc.I18n(key) : "";
}
