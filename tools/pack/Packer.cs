using System.Collections.Concurrent;
using System.Text;
using Town.Art;

namespace Town.Pack;

/// <summary>Brings the packed folder up to date: makes what has changed, on all cores, and removes what is no longer needed.</summary>
sealed class Packer(string root, string output)
{
    const string StampFile = ".stamps", Version = "1.0.0.0";
    const int Wait = 200;

    public static readonly string Code = Cache.Mark(Cache.Code(typeof(Packer).Assembly), Cache.Code(typeof(Gallery).Assembly));

    /// <summary>Called with how many files are made, and how many there are to make.</summary>
    public Action<int, int>? Progress { get; init; }

    /// <summary>What translators have to do, in a sentence; "" when all is done.</summary>
    public string Waiting { get; private set; } = "";

    /// <summary>Fills the cache with pictures and sounds, those that the game needs first before all others.
    /// That can be done while the game itself is still being built.</summary>
    public void Draw()
    {
        var source = new Source(root);
        IStep[] steps = [new MapStep(), new PictureStep(), new SceneStep(), new SoundStep()];
        Crew.Do(steps.SelectMany(step => step.Plan(source)).OrderBy(static job => job.Reach), static job => job.Make());
    }

    /// <summary>Brings the file of a language up to date, or begins it. Returns how many of its lines wait for a translation,
    /// or null after problems.</summary>
    public int? Translate(string language)
    {
        string file = $"content/languages/{language}.tsv", path = Path.Combine(root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.AppendAllText(path, "");
        var source = new Source(root);
        var lines = TextStep.Lines(source, file);
        if (Report(source)) return null;
        File.WriteAllLines(path, lines);
        return lines.Count(static line => line[0] != '#' && line[^1] == '\t');
    }

    /// <summary>Packs everything. Returns how many files were made, or null after problems, which are printed.</summary>
    /// <param name="play">Called with the number of files made so far when the game can begin. The rest is then made while it runs.</param>
    public int? Run(Action<int>? play = null)
    {
        FileStream? alone = null;
        try
        {
            var source = new Source(root);
            if (Plan(source) is not { } jobs) return null;
            if (source.Waiting.Count > 0)
                Waiting = $"Texts that wait for a translation: {string.Join(", ", source.Waiting.Select(static language => $"{language.Key} {language.Value}"))}.";
            Directory.CreateDirectory(output);
            int? first = 0;
            if (play is not null)
            {
                alone = Enter(jobs, isEnough: () => Outdated(First(jobs)).Count == 0);
                if (alone is not null) first = Update(First(jobs), jobs, source);
                if (first is not { } made) return null;
                play(made);
            }
            alone ??= Enter(jobs);
            return first + Update(jobs, jobs, source);
        }
        catch (RecipeException failure)
        {
            Say(failure.Message);
            return null;
        }
        finally
        {
            if (alone is not null) Packing.Forget(output);
            alone?.Dispose();
        }
    }

    List<Job>? Plan(Source source)
    {
        Ids.Check(source);
        if (Report(source)) return null; // what a broken table leaves out would be missed everywhere
        var jobs = typeof(IStep).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IStep)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => ((IStep)Activator.CreateInstance(type)!).Plan(source)).ToList();
        foreach (var twins in jobs.GroupBy(job => job.Output).Where(twins => twins.Count() > 1))
            source.Problem(twins.Key, "two sources produce this file");
        return Report(source) ? null : jobs;
    }

    /// <summary>Waits while another process is packing. Returns null if that has made enough.</summary>
    FileStream? Enter(List<Job> jobs, Func<bool>? isEnough = null)
    {
        for (; ; Thread.Sleep(Wait))
        {
            if (Packing.Enter(output) is { } alone) return alone;
            if (isEnough?.Invoke() == true) return null;
            Progress?.Invoke(jobs.Count(job => File.Exists(Path.Combine(output, job.Output))), jobs.Count);
        }
    }

    /// <summary>What must be made before the game begins: what the title needs, and all that has been made before. Otherwise the game would
    /// show old content, or a mistake would never stop anybody.</summary>
    List<Job> First(List<Job> jobs)
    {
        var known = ReadStamps();
        return jobs.FindAll(job => job.Reach == Reach.Nowhere || known.ContainsKey(job.Output));
    }

    List<Job> Outdated(List<Job> jobs)
    {
        var known = ReadStamps();
        return jobs.FindAll(job => known.GetValueOrDefault(job.Output) != MarkOf(job) || !IsUntouched(job.Output));
    }

    static string MarkOf(Job job) => Cache.Mark(Code, job.Mark);

    /// <summary>Whether a file is as it was packed. One that has been written since counts as damaged.</summary>
    bool IsUntouched(string made) =>
        new FileInfo(Path.Combine(output, made)) is { Exists: true } file
        && file.LastWriteTimeUtc <= File.GetLastWriteTimeUtc(Path.Combine(output, StampFile));

    /// <summary>Brings the wanted files up to date, and the lists of all that is there.</summary>
    int? Update(List<Job> wanted, List<Job> all, Source source)
    {
        var known = ReadStamps();
        var stamps = new ConcurrentDictionary<string, string>(known);
        var changed = Outdated(wanted);
        int done = 0;
        Crew.Do(InOrder(changed), job =>
        {
            stamps[job.Output] = Make(job, source) ? MarkOf(job) : "";
            lock (changed) Progress?.Invoke(++done, changed.Count);
        });
        string[] names = [.. all.Select(static job => job.Output)];
        foreach (string old in known.Keys.Except(names)) stamps.Remove(old, out _);
        // What is no longer needed, what failed, and what a packer left behind that was stopped.
        foreach (string file in known.Keys.Union(names).Where(name => stamps.GetValueOrDefault(name, "") == "")
                .Select(name => Path.Combine(output, name)).Where(File.Exists))
            File.Delete(file);
        WriteManifest(all);
        try
        {
            if (changed.Count > 0 || known.Count != stamps.Count || !IsUntouched(FileItem.LIST_FILE) || !IsUntouched(FileItem.VERSION_FILE))
            {
                Write(FileItem.VERSION_FILE, Encoding.UTF8.GetBytes(Version));
                Write(FileItem.LIST_FILE, Encoding.UTF8.GetBytes(FileItem.WriteList(Publisher.ReadFiles(output))));
            }
        }
        catch (FormatException failure) { source.Problem(FileItem.LIST_FILE, failure.Message); }
        File.WriteAllLines(Path.Combine(output, StampFile),
            stamps.OrderBy(static stamp => stamp.Key, StringComparer.Ordinal).Select(static stamp => $"{stamp.Key}\t{stamp.Value}"));
        return Report(source) ? null : changed.Count;
    }

    /// <summary>What a running game waits for comes next, then what a new player needs soonest.</summary>
    internal IEnumerable<Job> InOrder(IEnumerable<Job> changed)
    {
        var left = new OrderedDictionary<string, Job>(
            changed.OrderBy(static job => job.Reach).Select(static job => KeyValuePair.Create(job.Output, job)));
        while (left.Count > 0)
        {
            string? wanted = Packing.Wanted(output).Select(static wish => Job.Bundles + wish).FirstOrDefault(left.ContainsKey);
            left.Remove(wanted ?? left.GetAt(0).Key, out var next);
            yield return next!;
        }
    }

    /// <summary>Makes one file. Returns false after a problem, which is added to those of the source.</summary>
    bool Make(Job job, Source source)
    {
        try
        {
            Write(job.Output, job.Make());
            return true;
        }
        catch (Exception failure)
        {
            var causes = failure is AggregateException many ? many.Flatten().InnerExceptions : [failure]; // pictures are drawn side by side
            if (causes.Any(static cause => cause is not (ContentException or RecipeException or IOException or FormatException))) throw;
            lock (source)
                foreach (var cause in causes)
                    // The message says where.
                    if (cause is ContentException || cause.Message.StartsWith(root, StringComparison.Ordinal))
                        source.Problems.Add(cause.Message);
                    else source.Problem(job.Output, cause.Message);
        }
        return false;
    }

    /// <summary>Tells the game which bundles there are, what each is made from, and what it needs.
    /// Those that are still to be made are listed, too.</summary>
    void WriteManifest(IEnumerable<Job> jobs)
    {
        var bundles = jobs.Where(static job => job.Output.StartsWith(Job.Bundles, StringComparison.Ordinal))
            .OrderBy(static job => job.Output, StringComparer.Ordinal);
        var manifest = new BundleWriter();
        manifest.Add(new("manifest", "AssetBundleManifest", "manifest"),
            string.Join('\n', bundles.Select(static job => $"{job.Output[Job.Bundles.Length..]}\t{MarkOf(job)[..32]}\t{job.Needs}")));
        Write(Job.Bundles + "assets", manifest.Finish());
    }

    /// <summary>Writes a file whole or not at all, and only if it differs.</summary>
    void Write(string name, byte[] content)
    {
        // If the packer is stopped here, no list names the draft.
        string file = Path.Combine(output, name), draft = Path.Combine(output, $".{Path.GetFileName(name)}.new");
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(content)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(draft, content);
        File.Move(draft, file, overwrite: true);
    }

    /// <summary>The mark of what each file was made from; "" if that failed.</summary>
    Dictionary<string, string> ReadStamps()
    {
        string file = Path.Combine(output, StampFile);
        return File.Exists(file) ? File.ReadLines(file).Select(static line => line.Split('\t')).Where(static parts => parts.Length == 2)
            .ToDictionary(static parts => parts[0], static parts => parts[1]) : [];
    }

    bool Report(Source source)
    {
        foreach (string problem in source.Problems.Distinct()) Say(problem);
        return source.Problems.Count > 0;
    }

    void Say(string problem) => Console.Error.WriteLine(problem.Replace(root + Path.DirectorySeparatorChar, ""));
}
