namespace Town;

/// <summary>
/// The parts at the places of a building's model. They come from the pool when they are chosen and go back when another one is. Some
/// replace the building's own front, which is hidden then.
/// </summary>
/// <param name="owner">The component that shows the model. Parts that arrive after its end go back to the pool.</param>
/// <param name="layer">The layer on which it is drawn: that of the map or that of the windows.</param>
/// <param name="dress">Gives a new part the material and the drawing order of the rest.</param>
sealed class PlacedParts(Component owner, int layer, Action<Node> dress)
{
    const string FRONT = "spr_anim";

    ObjBuildPlaceNode[] _places = [];
    Node? _buildRes;

    public IReadOnlyList<ObjBuildPlaceNode> Places => _places;

    /// <summary>Starts again with another model. Removes the samples that stand at its places.</summary>
    public void SetModel(Node? model)
    {
        Return();
        _buildRes = model?.FindDeep(FRONT);
        _places = model is null ? [] : [.. model.All<ObjBuildPlaceNode>(inactiveToo: true)];
        foreach (var place in _places) place.Node.ClearChildren();
    }

    /// <param name="resName">Its model; empty for none.</param>
    public void Show(ObjBuildPlaceNode place, string partId, string resName)
    {
        string before = place.resName;
        place.resName = resName;
        place.partId = partId;
        if (before == resName) return;
        ReturnPart(place, before);
        RefreshBuildRes();
        if (resName != "") ObjectPoolManager.Instance.GetObject(resName, resName, part => Arrive(place, part, resName));
    }

    void Arrive(ObjBuildPlaceNode place, Node? part, string resName)
    {
        if (part is null) return;
        if (!owner.Exists() || !place.Exists() || place.resName != resName || place.partObj.Exists())
        {
            ObjectPoolManager.Instance.ReturnObject(resName, resName, part);
            return;
        }
        Layers.SetDeep(part, layer);
        part.SetParent(place.Node, keepPlace: false);
        part.ResetPlace();
        place.partObj = part;
        dress(part);
        RefreshBuildRes();
    }

    void RefreshBuildRes() =>
        _buildRes.OrNull()?.SetActive(!Array.Exists(_places,
            static place => place.partId != "" && moduleTpl.GetMapBuildingPartTpl(place.partId) is { hideBuildRes: 1 }));

    static void ReturnPart(ObjBuildPlaceNode place, string resName)
    {
        if (place.partObj.Exists()) ObjectPoolManager.Instance.ReturnObject(resName, resName, place.partObj);
        place.partObj = null;
    }

    /// <summary>Gives back all parts. Called before the model goes back to its pool.</summary>
    public void Return()
    {
        foreach (var place in _places)
        {
            if (!place.Exists()) continue;
            ReturnPart(place, place.resName);
            place.resName = "";
        }
        _buildRes.OrNull()?.SetActive(true);
        _places = [];
        _buildRes = null;
    }
}
