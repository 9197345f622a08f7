namespace Town;

/// <summary>A piece that gives way a little under a finger. One that has come too early only lifts off, and one that pulls a list
/// does so twice: it hangs where it hung all the same.</summary>
public sealed class GivesWay : Component
{
    float _depth;

    public void To(float depth)
    {
        Node.LocalPosition += new Vector3(0, _depth - depth, 0);
        _depth = depth;
    }
}
