namespace Town;

/// <summary>A building whose second tap costs stamina.</summary>
public abstract class BuildBaseStaminaCostGameObject : BuildGameObject
{
    public bool CheckCost() => true;
}
