namespace Town;

/// <summary>Keeps map objects and pieces of windows for their next use.</summary>
public static class ObjectPoolManager
{
    public static void Destory() { }
}
