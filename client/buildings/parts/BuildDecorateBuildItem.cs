namespace Town;

/// <summary>The building in the decoration window, with the parts that the player is looking at.</summary>
public sealed class BuildDecorateBuildItem : Component
{
    PlacedParts? _parts;
    int _sortingOrder;

    PlacedParts Parts => _parts ??= new(this, Layers.UI, Dress);

    void Dress(Node node)
    {
        foreach (var sprite in node.All<SpriteRenderer>(inactiveToo: true)) sprite.Material = MaterialManager.Instance.model_normal;
        SetSortingOrder(_sortingOrder);
    }

    public void Reload(Node model)
    {
        Parts.SetModel(model);
        Dress(model);
    }

    /// <summary>Called before the model goes back to its pool.</summary>
    public void Clear() => _parts?.Return();

    public void SetSortingOrder(int order)
    {
        _sortingOrder = order;
        foreach (var sprite in Node.All<SpriteRenderer>(inactiveToo: true))
            sprite.Order = order + (sprite.Get<RenderOrderOffset>()?.Offset ?? 0);
    }

    /// <param name="partId">Empty for none.</param>
    public void ShowPlacePart(string placeId, string partId)
    {
        if (Parts.Places.FirstOrDefault(place => place.placeId == placeId) is { } place)
            Parts.Show(place, partId, partId == "" ? "" : moduleTpl.GetMapBuildingPartTpl(partId)?.resName ?? "");
    }
}
