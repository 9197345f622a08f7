namespace Town;

// Files that no longer match their list. A single one can keep every window from opening.
public partial class ModuleUpdate
{
    /// <summary>Whether files are checked. If not, they are used as they are.</summary>
    public static bool checksFiles = true;

    /// <summary>Finds files that are missing or damaged. All files are read once, on all cores, while the start goes on.</summary>
    public Task<FileItem[]> FindDamaged()
    {
        if (!checksFiles) return Task.FromResult<FileItem[]>([]);
        FileItem[] all = [.. Local.Values.Where(static item => item.IsSafe)];
        return Background.Run(() => all.AsParallel()
            .Where(static item => Find(item.path) is not { } file || !IsCurrent(file, item)).ToArray());
    }

    /// <summary>Restores files from the package or the server. Returns the names of those that neither has.</summary>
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
