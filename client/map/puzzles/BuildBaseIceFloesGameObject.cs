namespace Town;

/// <summary>A piece of the way that water takes.</summary>
public abstract class BuildBaseIceFloesGameObject : BuildBaseStaminaCostGameObject
{
    protected bool isPass;
    [ForScripts] protected int inputDirection = Sides.NONE, outputDirection = Sides.NONE;

    public List<int> GetOpenDirections() => [.. Waterway.OpenSides(moduleTpl.GetMapBuildingParamTpl(GetConfigID()), GetStyle())];

    public Waterway.Piece AsPiece => new(GetID(), Kind, GetLogicPosition(), GetSize(), [.. GetOpenDirections()]);

    /// <summary>Lets the water find its way again after this piece has changed.
    /// Returns whether it has just reached an exit that counts.</summary>
    /// <param name="checkStatus">Whether only exits that wait for water count.</param>
    public virtual bool CheckPass(bool isChange, bool checkStatus) => moduleMap.UpdateStream(checkStatus);

    protected virtual void UpdateShowStatus() { }

    /// <summary>Whether the water comes through here.</summary>
    public virtual bool IsIceFloesPass() => isPass;

    protected virtual Waterway.Kind Kind => Waterway.Kind.Piece;

    /// <summary>Takes over where the water runs now. Returns whether it has come or gone.</summary>
    public bool TakeWater(Flow? way)
    {
        bool changed = isPass != way.HasValue;
        isPass = way.HasValue;
        var (from, to) = way ?? new(Sides.NONE, Sides.NONE);
        inputDirection = from;
        outputDirection = to;
        if (changed) UpdateShowStatus();
        return changed;
    }

    protected override string State(BaseGameObjectData data) =>
        data.mBaseGameObject is BuildBaseIceFloesGameObject piece && piece.IsIceFloesPass() ? "_pass" : "";

    public override void Clear()
    {
        base.Clear();
        moduleMap?.UpdateStreamSoon();
    }
}
