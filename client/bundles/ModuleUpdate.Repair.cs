namespace Town;

// Files that are no longer what their list says. One of them can keep every window from opening.
public partial class ModuleUpdate
{
    /// <summary>False: files are taken as they are.</summary>
    public static bool checksFiles = true;

    /// <summary>What is missing or damaged. All files are read once, on all cores, while the start goes on.</summary>
    public Task<FileItem[]> FindDamaged()
    {
        if (!checksFiles) return Task.FromResult<FileItem[]>([]);
        FileItem[] all = [.. Local.Values.Where(static item => item.IsSafe)];
        return Background.Run(() => all.AsParallel()
            .Where(static item => Find(item.path) is not { } file || !IsCurrent(file, item)).ToArray());
    }

    /// <summary>Brings back what the package still has or the server offers. Gives the names of all others.</summary>
    public async Task<string[]> Repair(FileItem[] damaged)
    {
        var lost = new List<string>();
        foreach (var item in damaged)
        {
            string updated = UpdateFolder + item.path;
            if (File.Exists(updated)) File.Delete(updated); // it would hide the one in the package
            if (!IsCurrent(PackageFolder + item.path, item) && !(await Fetch(item, updated, null) && IsCurrent(updated, item)))
                lost.Add(item.name);
        }
        return [.. lost];
    }
}
