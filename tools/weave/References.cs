/*
 * Resolves assembly references by simple name from a fixed list of files, and owns what it has
 * read until Dispose.
 */
using Mono.Cecil;

namespace Town.Weave;

/// <summary>Finds referenced assemblies among the files that the compiler was given.</summary>
sealed class References(string[] files) : IAssemblyResolver
{
    /// <summary>
    /// Two files with the same name, whatever their case, throw here.
    /// </summary>
    readonly Dictionary<string, string> _files = files.ToDictionary(static file => Path.GetFileNameWithoutExtension(file),
        StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, AssemblyDefinition> _read = [];

    /// <summary>
    /// Passing itself on lets the references of a read assembly resolve here too.
    /// </summary>
    public AssemblyDefinition Resolve(AssemblyNameReference name) => Resolve(name, new() { AssemblyResolver = this });

    public AssemblyDefinition Resolve(AssemblyNameReference name, ReaderParameters parameters)
    {
        // Versions aren't compared, and the parameters of the first request stay in force.
        if (!_read.TryGetValue(name.Name, out var assembly))
            _read[name.Name] = assembly = _files.TryGetValue(name.Name, out string? file)
                ? AssemblyDefinition.ReadAssembly(file, parameters)
                : throw new AssemblyResolutionException(name);
        return assembly;
    }

    public void Dispose()
    {
        foreach (var assembly in _read.Values) assembly.Dispose();
    }
}
