using System.Text.RegularExpressions;

namespace Town.Tests;

/// <summary>Lists what a player sees and hears of a town at one moment: things and people, the bubbles over them, the menu and the music.
/// Somebody who signs in at the same moment has the same list.</summary>
public static partial class Sight
{
    /// <summary>Returns a line for each, sorted.</summary>
    public static string[] Now()
    {
        string[] all = [.. Things(), .. Bubbles(), .. Menu(), $"music {SoundManager.Instance.GetCurrentBGM()}"];
        Array.Sort(all, StringComparer.Ordinal);
        return all;
    }

    /// <summary>Returns the lines that only one of two lists has: those of the first with a minus, those of the second with a
    /// plus.</summary>
    public static string[] Difference(IEnumerable<string> before, IEnumerable<string> now)
    {
        var gone = before.ToList();
        var come = new List<string>();
        foreach (string line in now)
            if (!gone.Remove(line)) come.Add(line);
        return [.. gone.Select(static line => $"- {line}"), .. come.Select(static line => $"+ {line}")];
    }

    /// <summary>Replaces times in a text, as clocks go on while somebody looks.</summary>
    public static string WithoutTimes(string words) => Clock().Replace(words, "…");

    static IEnumerable<string> Things() =>
        from data in MapManager.Instance.GetGameObjectDict().Values
        let thing = data.mBaseGameObject
        let pictures = string.Join(' ', Pictures(thing?.current_child_obj))
        where pictures != ""
        select $"{NameOf(thing)} {(IsAtWork(thing) ? "works" : "rests")}, {thing.RenderStyle} {thing.current_child_obj!.Name}: {pictures}";

    /// <summary>Whether a building is at work, and so smokes or has something that turns.</summary>
    static bool IsAtWork(BaseGameObject thing) =>
        thing is BuildGameObject && thing.current_child_obj!.All<Animator>().Exists(static part => part.GetBool("work"));

    /// <summary>The kind of a thing, with its place unless it is a person who walks about.</summary>
    static string NameOf(BaseGameObject thing) =>
        $"{thing.GetObjectType()} {thing.GetConfigID()}{(thing is ActorGameObject ? "" : $" at {thing.GetLogicPosition()}")}";

    /// <summary>The pictures of a model, and what is written on it.</summary>
    static IEnumerable<string> Pictures(Node? model) =>
        from piece in model?.Tree() ?? []
        where piece.Active
        let shown = piece.Get<Renderer>() switch
        {
            SpriteRenderer { IsRunning: true, Color.A: > 0.1f } picture => picture.Sprite?.Name ?? "",
            TextMesh { IsRunning: true, Text: not "" } letters => WithoutTimes(letters.Text),
            _ => null
        }
        where shown is not null
        select shown;

    static IEnumerable<string> Bubbles() =>
        from bubble in GUIManager.Instance.HUDController!.Node.Children
        let owner = GUIManager.Instance.HUDController!.OwnerOf(bubble)
        where bubble.Active
        from piece in Pieces(bubble)
        select $"{(owner is null ? "nobody" : NameOf(owner))} has {piece}";

    static IEnumerable<string> Menu() =>
        from type in GUIManager.AllMainMenuViews.Append(LayoutType.OtherMainMenuView)
        let menu = GUIManager.Instance.GetLayoutData(type)?.LayoutIntance
        where menu is { isShow: true }
        from piece in Pieces(menu.Node)
        select piece;

    /// <summary>The texts and pictures that can be seen below a node.</summary>
    static IEnumerable<string> Pieces(Node root) =>
        from piece in root.Tree()
        where piece.Active && piece.Get<Graphic>() is { IsRunning: true, Color.A: > 0.1f }
        let shown = piece.Get<Graphic>() switch
        {
            Text text => WithoutTimes(text.Value),
            Image { Sprite.Name: { Length: > 0 } picture } => $"[{picture}]",
            _ => ""
        }
        where shown != ""
        select $"{piece.Path[(root.Parent!.Path.Length + 1)..]}: {shown} {piece.Get<Graphic>()!.Color with { A = 1 }}";

    [GeneratedRegex(@"\d+(:\d\d){1,2}|\d+ ?[dhm]\b|\d+ \w+ ago")]
    private static partial Regex Clock();
}
