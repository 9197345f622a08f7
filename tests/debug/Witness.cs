namespace Town.Tests;

/// <summary>
/// Looks over a player's shoulder and writes a page, the snapshot for <see cref="TourTests"/>: for each step of a tour, what opened and
/// closed, what there was to read and to hear, where the camera stood, and what the server saved. The same tour always gives the same
/// page, unless the game has changed.
/// </summary>
public sealed class Witness : Component
{
    /// <summary>Frames between two looks. Nobody could read what is gone sooner.</summary>
    const int GLANCE = 15;

    /// <summary>What is less opaque than this counts as gone.</summary>
    const float FAINT = 0.2f;

    /// <summary>Saved values that are left out, as they count the seconds of a visit and the minutes of the town.</summary>
    const string CLOCK = ".onlineGiftTime", TOWN_CLOCK = "TownTime";

    readonly List<Step> _steps = [];
    readonly List<(int Frame, Difference Change)> _kept = [];
    readonly Dictionary<SoundSource, double> _playing = [];
    readonly HashSet<string> _sounds = [];
    Dictionary<Node, Words> _seen = [];
    string _place = "";
    int _frames;

    sealed record Step(string Name, int Begin)
    {
        public List<string> Lines { get; } = [];

        public int End { get; set; } = int.MaxValue;

        /// <summary>Whether the player does nothing in it yet. Before the first other step, the server only prepares the player and the
        /// neighbours.</summary>
        public bool IsWay => Name.Split(' ')[0] is "account" or "wait" or "map" or "pause" or "calm";
    }

    /// <summary>A text or picture on the screen. Running numbers are noted when they stand still.</summary>
    sealed record Words(string Window, string Text, string Noted);

    public string[] Page
    {
        get
        {
            var page = new List<string>();
            int start = _steps.Find(static step => !step.IsWay)?.Begin ?? int.MaxValue;
            foreach (var step in _steps)
            {
                page.Add(step.Name);
                page.AddRange(step.Lines);
                if (step.Begin >= start) page.AddRange(KeptIn(step));
            }
            return [.. page];
        }
    }

    /// <summary>What the server saved during a step. It saves in the middle of a frame, so what it has saved by the end of that frame
    /// belongs to the step that ended in it.</summary>
    string[] KeptIn(Step step)
    {
        lock (_kept)
            return
            [
                .. from kept in _kept
                   where kept.Frame > step.Begin && kept.Frame <= step.End
                   group kept.Change by kept.Change.IsPiece ? $"{kept.Change}" : kept.Change.At into changes
                   let whole = changes.First() with { Is = changes.Last().Is }
                   where whole.Was != whole.Is
                   orderby whole.At, whole.Was, whole.Is // the server may answer two connections at once
                   select $"  keeps {whole}"
            ];
    }

    protected override void OnEnabled() => Tour.Begins += Turn;

    protected override void OnDisabled() => Tour.Begins -= Turn;

    protected override void LateUpdate()
    {
        foreach (var (clip, _) in Ear.Begun(_playing)) _sounds.Add(clip.Name);
        if (++_frames % GLANCE == 0 && _steps is [.., var step]) Look(step, isLast: false);
    }

    /// <summary>Notes what the server has saved.</summary>
    public void Keep(string owner, string part, string before, string now, int time)
    {
        string whose = owner.Split('-')[^1], what = part.Split('.', '+')[^1];
        if (what == TOWN_CLOCK) return;
        lock (_kept)
            _kept.AddRange(Difference.Between(before, now, time).Where(static change => change.At != CLOCK)
                .Select(change => (Clock.Frame, change with { At = $"{whose} {what}{change.At}" })));
    }

    void Turn(string? next)
    {
        if (_steps is [.., var step]) Finish(step);
        if (next is not null) _steps.Add(new(next, Clock.Frame));
    }

    void Finish(Step step)
    {
        step.End = Clock.Frame;
        Look(step, isLast: true);
        if (_sounds.Count > 0) step.Lines.Add($"  hears {string.Join(", ", _sounds.Order(StringComparer.Ordinal))}");
        _sounds.Clear();
        if (Camera.Main is { } eye && $"{Vector3.Round(eye.Node.Position)}" is var place && place != _place)
            step.Lines.Add($"  stands at {_place = place}");
    }

    void Look(Step step, bool isLast)
    {
        var now = new Dictionary<Node, Words>();
        foreach (var root in Scene.AllRoots) Read(root, root.Name);
        foreach (string window in _seen.Values.Select(static words => words.Window).Distinct()
                .Except(now.Values.Select(static words => words.Window)))
            step.Lines.Add($"  closes {window}");
        foreach (var (node, words) in now.ToArray())
            if (words.Noted != words.Text && (isLast || !AreAlike(words.Noted, words.Text))) now[node] = words with { Noted = words.Text };
        foreach (var window in now.Where(words => words.Value.Noted != _seen.GetValueOrDefault(words.Key)?.Noted)
                .GroupBy(static words => words.Value.Window))
            step.Lines.Add($"  {window.Key}: {string.Join(" | ", window.Select(static words => words.Value.Noted))}");
        _seen = now;

        void Read(Node node, string window)
        {
            if (!node.ActiveSelf || (!node.HasRect && node.Parent is not null)
                    || node.Get<AlphaGroup>() is { Enabled: true, Alpha: < FAINT })
                return;
            if (node.Get<LayoutBase>() is not null) window = node.Name;
            if (node.Get<Graphic>() is { IsRunning: true, Color.A: > FAINT } graphic && TextOf(graphic) is { Length: > 0 } text)
                now[node] = new(window, text, _seen.GetValueOrDefault(node)?.Noted ?? "");
            foreach (var child in node.Children) Read(child, window);
        }
    }

    static string TextOf(Graphic graphic) => graphic switch
    {
        Text text => text.Value.Trim().ReplaceLineEndings(" / "),
        // A picture on a node without a name is part of the template, and never changes.
        Image { Sprite.Name: { Length: > 0 } picture, Node.Name: not "" } => $"[{picture}]",
        _ => ""
    };

    /// <summary>Whether two texts differ only in their digits.</summary>
    static bool AreAlike(string one, string other) =>
        one.Where(static letter => !char.IsDigit(letter)).SequenceEqual(other.Where(static letter => !char.IsDigit(letter)));
}
