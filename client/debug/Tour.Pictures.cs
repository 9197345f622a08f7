using System.Collections;
using SkiaSharp;

namespace Town;

// Pictures for people to look at afterwards.
public sealed partial class Tour
{
    IEnumerator Picture(string name)
    {
        if (_pictures is null) yield break;
        yield return Wait.EndOfFrame;
        Console.WriteLine($"tour: {name} has the windows {string.Join(", ", GUIManager.Instance.ugui_cache_root?.All<LayoutBase>().Select(static window => window.Node.Name) ?? [])}");
        foreach (string fault in Proofreader.Read()) Console.WriteLine($"tour: {name} shows {fault}");
        using var picture = Capture.Frame();
        Save(picture, name);
    }

    /// <summary>Takes a picture of what a step opens, alone on the screen and at rest.</summary>
    IEnumerator Look(string name, string[] step)
    {
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        yield return Wait.Seconds(0.5f);
        yield return Play(step);
        yield return Wait.Seconds(1.2f);
        yield return Picture(name);
    }

    void Save(Texture picture, string name)
    {
        if (_pictures is null) return;
        Directory.CreateDirectory(_pictures);
        File.WriteAllBytes(Path.Combine(_pictures, name + ".png"), picture.Encode(SKEncodedImageFormat.Png));
    }

    /// <summary>
    /// Takes several pictures of something that moves, from the frame before the step that starts it.
    /// Meanwhile all frames last equally long, or a slow machine would show nothing but the end.
    /// </summary>
    IEnumerator Strip(string name, int count, float every, string[] meanwhile)
    {
        const float FRAME = 1 / 60f;
        int frames = Math.Max(1, (int)MathF.Round(every / FRAME));
        var pictures = new List<Texture>();
        Clock.Step = FRAME;
        yield return null;
        if (meanwhile is not []) StartRoutine(Play(meanwhile));
        for (int i = 0; pictures.Count < count; i++)
        {
            yield return Wait.EndOfFrame;
            if (i % frames == 0) pictures.Add(Capture.Frame());
        }
        Clock.Step = null;
        for (int i = 0; i < count; i++)
        {
            Save(pictures[i], $"{name}-{i:D2}");
            pictures[i].Dispose();
        }
    }

    /// <summary>Puts a template of the bundle "debug" on the screen, with whatever pictures there are.</summary>
    static async Task Show(string name)
    {
        var bundles = await Task.WhenAll(((string[])["skin", "uiicon", "itemicon", "npcicon", "debug"])
            .Select(static bundle => Bundle.Open(FileManager.Instance.GetBundleReadOnlyPath() + bundle)));
        var window = (await bundles[^1]!.LoadAsync<Template>(name))!.Make(GUIManager.Instance.ugui_cache_root);
        window.Get<Canvas>()!.Order = 20000; // above all that the title may open
    }
}
