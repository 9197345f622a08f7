namespace Town;

/// <summary>Pictures that fly to or from the places of a queue, at most one for each. They are reused.</summary>
public sealed class FlightSlots(Picture template, Node panel)
{
    readonly Picture?[] _flying = new Picture?[Making.MOST_PLACES];
    readonly Queue<Picture> _resting = new();

    public bool IsBusy(int place) => place >= 0 && place < _flying.Length && _flying[place] is not null;

    /// <summary>The picture that flies there already, or a free one.</summary>
    public Picture Take(int place)
    {
        if (_flying[place] is { } known) return known;
        if (_resting.TryDequeue(out var rested)) return _flying[place] = rested;
        var copy = template.Node.Copy(panel);
        copy.LocalPosition = default;
        copy.LocalScale = Vector3.One;
        return _flying[place] = copy.Get<Picture>()!;
    }

    /// <summary>Whether a picture still flies there. It doesn't once it was stopped, or has landed.</summary>
    public bool IsOn(int place, Picture picture) => _flying[place] == picture && picture.Exists();

    public void Land(int place)
    {
        if (_flying[place] is not { } picture) return;
        _flying[place] = null;
        Tweens.Kill(picture);
        Tweens.Kill(picture.Node);
        picture.Node.SetActive(false);
        _resting.Enqueue(picture);
    }

    public void LandAll()
    {
        for (int i = 0; i < _flying.Length; i++) Land(i);
    }
}
