/*
 * Runs the measures whose names begin with the words of the command line, or the whole set if
 * there are none, and exits with 1 if one exceeds its limit or none matches. The modes in the
 * switch come first and return before any measure is looked for.
 */
using Town.Bench;

switch (args)
{
    case ["raylib", var folder]: RaylibFrames.Run(folder); return 0;
    case ["soak", var what, var home, var port]: SoakPlayer.Run(what, home, port); return 0;
    case ["rows"]: ListRows.Run(); return 0;
    case ["empty-window"]: Start.EmptyWindow(); return 0;
    case ["picture", var file]: TownScene.Instance.Save(file); return 0; // shows the town that the frames are measured with
}

var measures = typeof(Measure).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Measure)) && !type.IsAbstract)
    .Select(static type => (Measure)Activator.CreateInstance(type)!).OrderBy(static measure => measure.Name);
string wanted = string.Join(' ', args);
// The added spaces let only whole words match: "soak" finds "soak hours", but "soa" finds nothing.
var chosen = measures.Where(measure => wanted == "" || $"{measure.Name} ".StartsWith($"{wanted} ", StringComparison.Ordinal)).ToArray();
if (chosen.Length == 0)
{
    Console.WriteLine($"There is no such measurement. Choose one: {string.Join(", ", measures.Select(static measure => measure.Name))}");
    return 1;
}
bool good = true;
// &= doesn't short-circuit, so the measures after a failed one still report.
foreach (var measure in chosen) good &= measure.Report();
return good ? 0 : 1;
