namespace Town;

// Bubbles with what waits to be collected.
public partial class BuildGameObject
{
    public void UpdateCurrentOutputHuds(List<int> item_ids) { }

    public void ClearOutputHud() { }

    public void SetOutputHudVisibility(bool is_visible) { }

    /// <summary>After each update of the bubbles.</summary>
    public virtual void OnUpdateCurrentOutputHudsEnd() { }
}
