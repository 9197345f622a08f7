using Mono.Cecil;
using Town.Weave;

// Takes a file that names an assembly and, below it, all those that it refers to. Changes the assembly so that its methods ask for patches.
string[] files = File.ReadAllLines(args[0]);
using var references = new References(files[1..]);
using var assembly = AssemblyDefinition.ReadAssembly(files[0],
    new() { ReadSymbols = true, InMemory = true, AssemblyResolver = references });
if (new Weaver(assembly.MainModule).Run()) assembly.Write(files[0], new() { WriteSymbols = true });
return 0;
