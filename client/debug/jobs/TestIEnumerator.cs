namespace Town;

/// <summary>Something to wait for that is there at once.</summary>
public sealed class TestIEnumerator
{
    public static bool isDone => true;
}
