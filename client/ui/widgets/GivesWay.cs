namespace Town;

/// <summary>A piece that gives way a little under a finger. A release may come without a press, or twice:
/// the piece still ends up where it was.</summary>
public sealed class GivesWay : Component
{
    float _depth;

    public void To(float depth)
    {
        Node.LocalPosition += new Vector3(0, _depth - depth, 0);
        _depth = depth;
    }
}
