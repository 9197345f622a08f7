namespace Town;

// The building in the window: its model comes from the same pool as those on the map.
public partial class BuildDecorateView
{
    /// <summary>The size of a map unit in the window, in canvas units.</summary>
    const float CANVAS_UNITS = 70;

    /// <summary>The name of the model that is shown or being loaded; empty for none.</summary>
    string _resName = "";

    public override void OnMatchSortingOrderFinish() => _SetBuildItemOrder();

    void _SetBuildItemOrder() => buildItem.SetSortingOrder((Get<Canvas>()?.Order ?? 0) + 1);

    void _LoadBuildRes()
    {
        if (moduleTpl.GetMapBuildingTpl(_buildId) is not { } row || row.resName == _resName)
        {
            ShowChoices();
            return;
        }
        _RecycleBuildRes();
        string name = _resName = row.resName;
        var middle = MapManager.Logic2WorldPos(row.sizeX / 2, row.sizeY / 2);
        ObjectPoolManager.Instance.GetObject(name, name, model =>
        {
            if (model is null) return;
            if (!this.Exists() || _resName != name || buildItem.Node.Children.Count > 0 || !isShow)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, model);
                return;
            }
            Layers.SetDeep(model, Layers.UI);
            buildItem.Node.LocalScale = new(CANVAS_UNITS);
            model.SetParent(buildItem.Node, keepPlace: false);
            model.ResetPlace();
            model.LocalPosition = new(-middle, 0);
            buildItem.Reload(model);
            _SetBuildItemOrder();
            ShowChoices();
        });
    }

    void ShowChoices()
    {
        foreach (var (place, part) in _dictPlacePart) buildItem.ShowPlacePart(place, part);
        if (rewardPanel.RewardPlace is { Length: > 0 } reward)
            buildItem.ShowPlacePart(reward, moduleMapBuilding.GetPartByPlace(_buildId, reward));
    }

    void _RecycleBuildRes()
    {
        buildItem.Clear();
        if (_resName != "" && buildItem.Node.Children is [var model, ..])
            ObjectPoolManager.Instance.ReturnObject(_resName, _resName, model);
        _resName = "";
    }
}
