namespace Town.Tests;

/// <summary>A smoke test: opens every window that has a template, one after the other, with a player signed in.</summary>
public sealed class EveryWindowTests : GameTest
{
    /// <summary>Not known to the window manager by name: two for developers, a question that may come before the manager exists, and a
    /// window that takes the place of ShowBuildingView.</summary>
    static readonly string[] OnTheirOwn = ["WidgetsView", "EffectsView", "StartUpConfirmView", "ShowKiteView"];

    public EveryWindowTests() : base(sampleWorld: true)
    {
        IsProofread = false;
        Start();
        Enter();
    }

    [Fact]
    public void All_windows_open_above_the_others_and_close_without_an_error()
    {
        var windows = GUIManager.Instance;
        var troubles = new List<string>();
        windows.ShowLayout(LayoutType.LanguageSwitchView);
        Rest();
        int below = windows.GetCurMaxDepth();
        foreach (string file in Directory.GetFiles(Path.Combine(TestContent.Packed, "..", "content"), "*View.xml",
            SearchOption.AllDirectories))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            // Some templates are only another look of a window.
            if (OnTheirOwn.Contains(name) || !File.ReadAllText(file).Contains($"class=\"{name}\"", StringComparison.Ordinal)) continue;
            if (!Enum.TryParse(name, out LayoutType type) || windows.GetLayoutData(type) is not { } data)
            {
                troubles.Add($"LayoutType has no {name}");
                continue;
            }
            if (data.LayoutIntance is not null) continue;
            windows.ShowLayout(type);
            Rest();
            // Some have nothing to show to a new player and close at once.
            if (data.LayoutIntance is { IsStaticDepth: false } window && window.Get<Canvas>()!.Order <= below)
                troubles.Add($"{type} lies too low");
            if (data.LayoutIntance is { } open && open.GetType().GetField("mask")?.GetValue(open) is Node veil && veil.Parent != open.Node)
                troubles.Add($"{type} doesn't feel a tap beside it");
            Step(15);
            windows.HideLayout(type);
            Rest();
            if (data.LayoutIntance is not null) troubles.Add($"{type} stays open");
            troubles.AddRange(Errors.Select(error => $"{type}: {error}"));
            Errors.Clear();
        }
        Assert.Empty(troubles);

        void Rest() => Until(() => !windows.IsBusy, 10);
    }
}
