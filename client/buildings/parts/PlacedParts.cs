namespace Town;

/// <summary>
/// The parts at the places of a building's model. They come from the pool when they are chosen and go back when another one is. Some
/// replace the building's own front: that hides then.
/// </summary>
/// <param name="owner">Whoever shows the model; after its end nothing is taken in.</param>
/// <param name="layer">Where it is seen: on the map or in a window.</param>
/// <param name="dress">Gives a new part the looks and the order of the rest.</param>
sealed class PlacedParts(Component owner, int layer, Action<Node> dress)
{
    const string FRONT = "spr_anim";

    ObjBuildPlaceNode[] _places = [];
    Node? _buildRes;

    public IReadOnlyList<ObjBuildPlaceNode> Places => _places;

    /// <summary>Begins anew with another model. What hangs at its places is only there for its makers.</summary>
    public void Take(Node? model)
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
        (place.resName, place.partId) = (resName, partId);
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
            static place => place.partId != "" && ZOZire.moduleTpl.GetMapBuildingPartTpl(place.partId) is { hideBuildRes: 1 }));

    static void ReturnPart(ObjBuildPlaceNode place, string resName)
    {
        if (place.partObj.Exists()) ObjectPoolManager.Instance.ReturnObject(resName, resName, place.partObj);
        place.partObj = null;
    }

    /// <summary>Before the model goes back to its pool.</summary>
    public void Return()
    {
        foreach (var place in _places)
        {
            if (!place.Exists()) continue;
            ReturnPart(place, place.resName);
            place.resName = "";
        }
        _buildRes.OrNull()?.SetActive(true);
        (_places, _buildRes) = ([], null);
    }
}
