using System.Text;
using Town.Art;

namespace Town.Pack;

/// <summary>Scripts, and the key that signs their updates: what lies below any <c>lua/</c> goes to <c>Lua/</c> as it is.</summary>
sealed class ScriptStep : IStep
{
    public IEnumerable<Job> Plan(Source source) =>
        from file in source.Files
        let below = file.IndexOf("/lua/", StringComparison.Ordinal)
        where below >= 0
        let text = source.Text(file)
        select new Job("Lua/" + file[(below + 5)..], Cache.Mark(text), () => Encoding.UTF8.GetBytes(text));
}
