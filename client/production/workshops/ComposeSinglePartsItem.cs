namespace Town;

/// <summary>One recipe of a small workshop: what goes in, what comes out, and how long it takes.</summary>
public sealed class ComposeSinglePartsItem : Component
{
    public Picture texIcon, texTarget;
    public Text lblNums, lblTime;

    int _demandNum, _curNum;

    public ComposeSingleDragDropItem Drag => texIcon.Node.GetOrAdd<ComposeSingleDragDropItem>();

    /// <param name="recipe">Null if there are no more recipes.</param>
    public void SetData(TplCompose? recipe)
    {
        Node.SetActive(recipe is not null);
        if (recipe is null) return;
        int type = recipe.costTypes[0];
        string id = recipe.costIds[0];
        texTarget.SetTexture(new BagItemData(recipe.outputType, $"{recipe.outputId[0]}").icon);
        texIcon.SetTexture(new BagItemData(type, id).icon);
        moduleView.BindTipsForItem(texIcon.Node, id);
        moduleView.BindTipsForItem(texTarget.Node, $"{recipe.outputId[0]}");
        lblTime.Value = UtilsFunc.FormatH2M2S2Trim(recipe.costTime, -1);
        _demandNum = recipe.costNums[0];
        _curNum = moduleUser.GetResCount(type, id);
        UpdateNums();
    }

    public void UpdateNums()
    {
        lblNums.Value = _demandNum == 0 ? $"{_curNum}" : $"{_curNum}/{_demandNum}";
        lblNums.Color = SettingConfig.ColorOf(_curNum, _demandNum);
    }
}
