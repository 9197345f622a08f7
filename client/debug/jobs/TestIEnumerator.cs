namespace Town;

/// <summary>Something to wait for that is always done.</summary>
[ForScripts]
public sealed class TestIEnumerator
{
    public static bool isDone => true;
}
