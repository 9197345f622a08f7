namespace Town;

/// <summary>What floats on a race track. Each thing has a fixed place in the water, which passes by as the track moves.
/// Two tiles take turns.</summary>
public sealed class GuildActItemLoopPanel : Component
{
    const float WIDTH = 1500, MARGIN = 100;
    const int KINDS = 3;

    public Node[] children;

    int _seed;
    int? _first;

    public void SetData(int seed) => (_seed, _first) = (seed, null);

    protected override void LateUpdate()
    {
        int first = (int)MathF.Floor(-Node.Parent!.Rect.AnchoredPosition.X / WIDTH);
        if (first == _first) return;
        _first = first;
        Place(first);
        Place(first + 1);
    }

    void Place(int tile)
    {
        var things = children[tile & 1].Children.ToArray();
        var dice = new Random(unchecked(_seed * 7919 + tile));
        float room = WIDTH / things.Length;
        children[tile & 1].Rect.AnchoredPosition = new(tile * WIDTH, 0);
        for (int i = 0; i < things.Length; i++)
        {
            things[i].Rect.AnchoredPosition = things[i].Rect.AnchoredPosition with
            {
                X = float.Lerp(room * i + MARGIN, room * (i + 1) - MARGIN, dice.NextSingle())
            };
            things[i].Get<Styles>()?.Apply($"{dice.Next(KINDS)}");
        }
    }
}
