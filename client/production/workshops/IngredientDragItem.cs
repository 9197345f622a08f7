namespace Town;

/// <summary>A good that is thrown into a workshop. All that the recipe takes travels with it, as one stack.</summary>
public abstract class IngredientDragItem : DragDropItem
{
    const float SINKS = 0.3f, GULPS = 0.4f;
    static readonly Vector3 BESIDE = new(26, -14, 0), GULP = new(0.04f, -0.06f, 0);

    protected Node? drag_root;
    protected BaseGameObjectData? mBuildingData;
    protected int composeTargetID;

    /// <summary>The goods in the player's hand, this one first.</summary>
    List<IngredientDragItem> _allIcons = [];

    public bool IsDragged => !is_end && _allIcons.Count > 0;

    /// <param name="root">Goods count only if they are let go over this.</param>
    public void SetData(int product, BaseGameObjectData building, Node root) =>
        (composeTargetID, mBuildingData, drag_root) = (product, building, root);

    protected abstract IEnumerable<IngredientDragItem> Stack { get; }

    public override void OnBeginDrag(PointerEvent it)
    {
        if (IsHeldBack) return;
        _allIcons = [this, .. Stack.Where(icon => icon != this && icon.Node.Active)];
        foreach (var icon in _allIcons) icon.Lift(it);
    }

    void Lift(PointerEvent it) => base.OnBeginDrag(it);

    public override void OnDrag(PointerEvent it)
    {
        if (IsHeldBack || !IsDragged) return;
        base.OnDrag(it);
        for (int i = 1; i < _allIcons.Count; i++) _allIcons[i].Node.Position = Node.Position + BESIDE * i * CanvasScale;
    }

    float CanvasScale => Node.Parent!.WorldScale.X;

    public override void OnEndDrag(PointerEvent? it)
    {
        if (!IsDragged) return;
        var place = Node.Position;
        foreach (var icon in _allIcons) icon.PutBack();
        _allIcons = [];
        if (!IsHeldBack && mBuildingData is { } building && IsOver(it, drag_root)) Throw(building, place);
    }

    void PutBack() => base.OnEndDrag(null);

    /// <summary>Throws the goods in without a drag.</summary>
    public void ThrowNow()
    {
        if (mBuildingData is { } building) Throw(building, Node.Position);
    }

    /// <summary>Called when the goods are let go over the workshop.</summary>
    /// <param name="from">Where they were let go.</param>
    protected abstract void Throw(BaseGameObjectData building, Vector3 from);

    /// <summary>Lets the goods sink into the house, and asks the server to begin.</summary>
    protected void Begin(BaseGameObjectData building, ItemCostDragDropSurface surface, Vector3 from, int countedKind)
    {
        var recipe = moduleTpl.GetComposeTplByOutput(composeTargetID)!;
        surface.SetIcons([.. recipe.costIds.Select(static id => id.ToInt())], from);
        Tweens.Call(surface.Node, SINKS,
            // The house swallows them.
            () => building.mBaseGameObject.OrNull()?.current_child_obj.OrNull()?.PunchScale(GULP, GULPS, vibrato: 2));
        RequestCompose(building, recipe, countedKind).Forget();
        SoundManager.Instance.PlayEffect("general_confirm");
        SoundManager.Instance.VibrateOnceSuccess();
    }

    async Task RequestCompose(BaseGameObjectData building, TplCompose recipe, int countedKind)
    {
        if (await moduleProduct.ProductMake(building.id, $"{composeTargetID}", recipe.outputType, countedKind))
            StoryDataManager.Instance.EndDragStep();
    }
}
