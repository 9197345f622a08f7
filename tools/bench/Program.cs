using Town.Bench;

if (args is ["frames", var count])
{
    Frames.Run(int.Parse(count));
    return 0;
}

var measures = typeof(Measure).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Measure))).Select(static type => (Measure)Activator.CreateInstance(type)!).OrderBy(static measure => measure.Name);
var chosen = measures.Where(measure => args is [] || args.Contains(measure.Name)).ToArray();
if (chosen.Length == 0)
{
    Console.WriteLine($"There is no such measure. There are: {string.Join(", ", measures.Select(static measure => measure.Name))}");
    return 1;
}
bool good = true;
foreach (var measure in chosen) good &= measure.Report();
return good ? 0 : 1;
