using System.Collections.Concurrent;
using System.Security.Cryptography;
using Town.Art;

namespace Town.Pack;

/// <summary>Brings the packed folder up to date: makes what has changed, on all cores, and removes what nobody asks for any more.</summary>
sealed class Packer(string root, string output)
{
    const string StampFile = ".stamps", Version = "1.0.0.0";

    /// <summary>What a file was made from, and what came out.</summary>
    sealed record Stamp(string Mark, string Hash);

    public static readonly string Code = Cache.Mark(Cache.Code(typeof(Packer).Assembly), Cache.Code(typeof(Gallery).Assembly));

    /// <summary>How many files were made, or null after problems, which are on the error stream.</summary>
    public int? Run()
    {
        try { return Pack(new(root)); }
        catch (RecipeException failure)
        {
            Say(failure.Message);
            return null;
        }
    }

    int? Pack(Source source)
    {
        Lists.Check(source);
        if (Report(source)) return null; // what a broken table leaves out would be missed everywhere
        var jobs = typeof(IStep).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IStep))).OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => ((IStep)Activator.CreateInstance(type)!).Plan(source)).ToList();
        foreach (var twins in jobs.GroupBy(job => job.Output).Where(twins => twins.Count() > 1)) source.Problem(twins.Key, "two things want to become this file");
        if (Report(source)) return null;

        var known = ReadStamps();
        var packed = File.GetLastWriteTimeUtc(Path.Combine(output, StampFile));
        var stamps = new ConcurrentDictionary<string, Stamp>();
        var changed = new List<Job>();
        foreach (var job in jobs)
            if (known.TryGetValue(job.Output, out var stamp) && stamp.Mark == Cache.Mark(Code, job.Mark) && IsUntouched(job.Output)) stamps[job.Output] = stamp;
            else changed.Add(job);
        Parallel.ForEach(Partitioner.Create(changed, loadBalance: true), job =>
        {
            if (Make(job, source) is { } stamp) stamps[job.Output] = stamp;
        });
        WriteManifest(jobs.Where(job => stamps.ContainsKey(job.Output)), stamps);
        foreach (string old in known.Keys.Where(old => !stamps.ContainsKey(old))) File.Delete(Path.Combine(output, old));
        try
        {
            if (changed.Count > 0 || known.Count != stamps.Count || !IsUntouched(FileItem.LIST_FILE) || !IsUntouched(FileItem.VERSION_FILE)) Publisher.WriteLists(output, Version);
        }
        catch (FormatException failure) { source.Problem(FileItem.LIST_FILE, failure.Message); }
        File.WriteAllLines(Path.Combine(output, StampFile), stamps.OrderBy(stamp => stamp.Key, StringComparer.Ordinal).Select(stamp => $"{stamp.Key}\t{stamp.Value.Mark}\t{stamp.Value.Hash}"));
        return Report(source) ? null : changed.Count;

        // What somebody else has written since is damaged.
        bool IsUntouched(string made) => new FileInfo(Path.Combine(output, made)) is { Exists: true } file && file.LastWriteTimeUtc <= packed;
    }

    /// <summary>Null after a problem, which the source then knows.</summary>
    Stamp? Make(Job job, Source source)
    {
        try { return new(Cache.Mark(Code, job.Mark), Write(job.Output, job.Make())); }
        catch (Exception failure)
        {
            var causes = failure is AggregateException many ? many.Flatten().InnerExceptions : [failure]; // pictures are drawn side by side
            if (causes.Any(static cause => cause is not (ContentException or RecipeException or IOException or FormatException))) throw;
            lock (source)
                foreach (var cause in causes)
                    if (cause is ContentException || cause.Message.StartsWith(root, StringComparison.Ordinal)) source.Problems.Add(cause.Message); // says where
                    else source.Problem(job.Output, cause.Message);
        }
        return null;
    }

    /// <summary>Tells the game which bundles there are, how to see whether one is whole, and what each needs.</summary>
    void WriteManifest(IEnumerable<Job> jobs, IReadOnlyDictionary<string, Stamp> stamps)
    {
        var bundles = jobs.Where(static job => job.Output.StartsWith(Job.Bundles, StringComparison.Ordinal)).OrderBy(static job => job.Output, StringComparer.Ordinal);
        var manifest = new BundleWriter();
        manifest.Add(new("manifest", "AssetBundleManifest", "manifest"), string.Join('\n', bundles.Select(job => $"{job.Output[Job.Bundles.Length..]}\t{stamps[job.Output].Hash}\t{job.Needs}")));
        Write(Job.Bundles + "assets", manifest.Finish());
    }

    /// <summary>Writes a file whole or not at all, and only if it differs. Gives its 128-bit hash.</summary>
    string Write(string name, byte[] content)
    {
        string file = Path.Combine(output, name), hash = Convert.ToHexStringLower(SHA256.HashData(content).AsSpan(0, 16));
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(content)) return hash;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file + ".new", content);
        File.Move(file + ".new", file, overwrite: true);
        return hash;
    }

    Dictionary<string, Stamp> ReadStamps()
    {
        string file = Path.Combine(output, StampFile);
        return File.Exists(file) ? File.ReadLines(file).Select(line => line.Split('\t')).Where(parts => parts.Length == 3).ToDictionary(parts => parts[0], parts => new Stamp(parts[1], parts[2])) : [];
    }

    bool Report(Source source)
    {
        foreach (string problem in source.Problems.Distinct()) Say(problem);
        return source.Problems.Count > 0;
    }

    void Say(string problem) => Console.Error.WriteLine(problem.Replace(root + Path.DirectorySeparatorChar, ""));
}
