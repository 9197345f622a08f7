using System.Xml.Linq;
using Town.Art;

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
                   foreach (var (file, name) in all) writer.Add(new(Shared.Contains(name) ? "text" : "window", name, file), source.Text(file));
               });
    }
}
