namespace Town;

/// <summary>A piece of the way that water finds.</summary>
public abstract class BuildBaseIceFloesGameObject : BuildBaseStaminaCostGameObject
{
    /// <summary>Whether the water comes through here.</summary>
    public virtual bool CheckPass(bool isFirst, bool isUpdate) => false;

    public virtual bool IsIceFloesPass() => false;
}
