namespace Town.Engine;

/// <summary>The clips of one model or window, in their order.</summary>
public sealed class ClipSet : EngineObject
{
    readonly Dictionary<string, Clip> _names = [];

    public ClipSet(params IEnumerable<Clip> clips)
    {
        All = [.. clips];
        foreach (var clip in All) _names[clip.Name] = clip;
    }

    public IReadOnlyList<Clip> All { get; }

    public Clip? Find(string name) => _names.GetValueOrDefault(name);
}
