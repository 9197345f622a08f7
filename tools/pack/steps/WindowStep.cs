using System.Xml.Linq;
using Town.Art;
using Town.Engine;

namespace Town.Pack;

/// <summary>Windows and pieces of windows: <c>content/*/windows/NAME.xml</c>. They lie in the bundle "layout", unless a template names another.</summary>
sealed class WindowStep : IStep
{
    static readonly string[] Shared = ["looks", "cells"];

    public IEnumerable<Job> Plan(Source source)
    {
        var windows = source.In("windows", ".xml").Select(file => (File: file, Name: Path.GetFileNameWithoutExtension(file))).ToList();
        var shared = windows.Where(window => Shared.Contains(window.Name)).ToList();
        return from window in windows.Except(shared)
               group window by (string?)XDocument.Parse(source.Text(window.File)).Root!.Attribute("bundle") ?? "layout" into bundle
               let all = bundle.Concat(shared).ToList()
               select Job.Bundle(bundle.Key, Cache.Mark([.. all.SelectMany(window => new[] { window.Name, source.Text(window.File) })]), writer =>
               {
                   foreach (var (file, name) in shared) writer.Add(new("text", name, file), source.Text(file));
                   foreach (var (file, name) in bundle) writer.Add(new("window", name, file) { ["needs"] = PicturesOf(file, name) }, source.Text(file));
               }, needs: $"{PictureStep.All(source)} scenes{(bundle.Any(window => source.Text(window.File).Contains(".Machine=", StringComparison.Ordinal)) ? " machines" : "")}");

        // The game decodes them before it puts the window together.
        string PicturesOf(string file, string name)
        {
            var used = new SortedSet<string>(StringComparer.Ordinal);
            string[] common = [.. Shared.Select(part => source.Text(shared.First(window => window.Name == part).File))];
            lock (Shared) new WindowReader(new(common[0]), common[1], "cells.xml", Note).Read(source.Text(file), name, file);
            return string.Join(' ', used.Where(picture => source.Recipes.Has(picture) || picture.StartsWith("scene-", StringComparison.Ordinal)));

            Sprite? Note(string picture)
            {
                used.Add(picture);
                return null;
            }
        }
    }
}
