/*
 * Packs window templates into bundles, with one job for each bundle. Plan reads the XML files,
 * sets the two shared ones apart, groups the rest by the bundle that their root names, and marks
 * each job with the texts and classes that its result rests on. When a job runs, PicturesOf reads
 * its windows with one dummy picture to learn which pictures they ask for; those names and their
 * bundles are written beside each window's text. Reading happens under one static lock. Unreadable
 * cells stop the planning, while problems in windows are thrown as their bundle is written.
 */
using System.Reflection;
using SkiaSharp;
using Town.Art;
using Town.Engine;

namespace Town.Pack;

/// <summary>Windows and pieces of windows: <c>content/*/windows/NAME.xml</c>. They lie in the bundle "layout",
/// unless a template names another.</summary>
sealed class WindowStep : IStep
{
    /// <summary>
    /// The shared files, without their ending. They aren't packed as windows: each bundle gets a
    /// copy of both texts, so both count in each job's mark.
    /// </summary>
    const string LOOKS = "looks", CELLS = "cells";

    /// <summary>The bundles that open while most pictures may still be missing.</summary>
    static readonly string[] First = ["startup", "ui", "layout_init"];

    /// <summary>Reading a window makes nodes, and only one thread at a time may change the scene.</summary>
    static readonly Lock Scene = new();

    /// <summary>The game itself: templates must fit its classes.</summary>
    static readonly Assembly Game = Assembly.LoadFrom(Path.Combine(AppContext.BaseDirectory, "Town.dll"));

    /// <summary>Loads the game, for other steps whose files name its classes.</summary>
    public static void LoadGame() => _ = Game;

    public IEnumerable<Job> Plan(Source source)
    {
        var windows = source.In("windows", ".xml")
            .Select(file => (File: file, Name: Path.GetFileNameWithoutExtension(file), Root: source.Xml(file)))
            .Where(static window => window.Root is not null).ToList();
        // A change to a component's fields alters this mark, and with it the mark of every job,
        // although no XML file has changed.
        string classes = Cache.Mark(Outline(Game.GetTypes().Concat(typeof(Component).Assembly.GetTypes())));
        var shared = windows.Where(static window => window.Name is LOOKS or CELLS).ToList();
        string looks = source.Text(shared.First(static file => file.Name == LOOKS).File), cells = "";
        CellBook? book = null;
        try
        {
            cells = (book = new([.. shared.Where(static file => file.Name == CELLS)
                .Select(file => (file.File, source.Text(file.File)))])).Join();
        }
        catch (FormatException failure) { source.Problems.Add(failure.Message); }
        // If the cells can't be read, the book stays null and no window is planned; the reason is
        // already among the problems.
        if (book is null) return [];
        const string Machine = ".Machine=";
        // Texts that show that a window holds a machine: the assignment itself, or the use of a
        // shared cell whose own markup contains one, such as cell="oven". They are looked for in
        // the raw text, so only this spelling with double quotes counts.
        string[] machines = [Machine, .. shared.SelectMany(static file => file.Root!.Elements())
            .Where(static cell => $"{cell}".Contains(Machine, StringComparison.Ordinal))
            .Select(static cell => $"cell=\"{(string?)cell.Attribute("cell")}\"")];
        string pictureNeeds = $"{PictureStep.All(source)} {SceneStep.First} {SceneStep.Others}";
        // A lookup, not a dictionary: a picture may come from several recipes, and a name without
        // any gives an empty sequence instead of an exception. BundlesOf relies on both.
        var homes = source.Recipes.All.SelectMany(static recipe => recipe.Names, static (recipe, name) => (recipe, name))
            .ToLookup(static picture => picture.name, picture => PictureStep.BundleOf(picture.recipe, source));
        // This query runs only when the caller goes through the jobs, while all that stands above
        // it runs at once. The shared texts are in each mark, so a change to looks or cells alters
        // the mark of every bundle.
        return from window in windows.Except(shared)
               group window by (string?)window.Root!.Attribute("bundle") ?? "layout" into bundle
               let all = bundle.Concat(shared).ToList()
               let isFirst = First.Contains(bundle.Key)
               let hasMachines = bundle.Any(window => machines.Any(source.Text(window.File).Contains))
               let needs = isFirst ? string.Join(' ', PictureStep.First) : pictureNeeds
               select Job.Bundle(bundle.Key,
                   Cache.Mark([classes, .. all.SelectMany(window => new[] { window.Name, source.Text(window.File) })]), writer =>
                   {
                       writer.Add(new("text", LOOKS, LOOKS + ".xml"), looks);
                       writer.Add(new("text", CELLS, CELLS + ".xml"), cells);
                       var pictures = PicturesOf(source, new(looks), book, [.. bundle.Select(static window => window.File)]);
                       if (isFirst) CheckFirst(pictures, BundlesOf);
                       foreach (var (file, name, _) in bundle)
                       {
                           var bundles = pictures[file].SelectMany(BundlesOf).Distinct();
                           writer.Add(new("window", name, file)
                           {
                               ["needs"] = string.Join(' ', pictures[file]), ["bundles"] = string.Join(' ', bundles)
                           }, source.Text(file));
                       }
                   }, needs: hasMachines ? needs + " machines" : needs) with { Reach = isFirst ? Reach.Nowhere : Reach.Title };

        // A picture without a recipe is asked of SceneStep. That call is made even for a picture
        // with a recipe, because the argument is worked out first.
        IEnumerable<string> BundlesOf(string picture) => homes[picture].DefaultIfEmpty(SceneStep.BundleOf(picture));
    }

    /// <summary>What templates must fit: components, records, and their fields. While it stays the same, so does every window.</summary>
    internal static string Outline(IEnumerable<Type> code)
    {
        // Inherited fields are left out here: a base component has lines of its own, and each
        // class names its base.
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // The FieldType of string and string? is the same, so this difference has to be read
        // separately.
        var nullability = new NullabilityInfoContext();
        return string.Join('\n', code
            .Where(static type => type.IsAssignableTo(typeof(Component))
                || (type.IsDefined(typeof(SerializableAttribute)) && !type.Name.StartsWith('<'))) // made by the compiler
            .SelectMany(type => type.GetFields(Own)
                .Where(static field => field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)))
                .Select(field => string.Join(' ', type, field.Name, field.FieldType, field.Attributes,
                    nullability.Create(field).WriteState, Words(field.FieldType)))
                .Prepend($"{type} {type.BaseType} {type.IsAbstract}"))
            .Order(StringComparer.Ordinal)); // not in the order of the files

        // Puts the names of an enum into the outline, so that renaming a value changes it. Arrays
        // and generic types are peeled first: a List of arrays of an enum reaches the enum in two
        // steps, while int gives an empty text.
        static string Words(Type type) => type.IsEnum ? string.Join(' ', Enum.GetNames(type))
            : (type.GetElementType() ?? type.GenericTypeArguments.FirstOrDefault()) is { } each ? Words(each) : "";
    }

    /// <summary>
    /// A picture fails if even one of its bundles is outside PictureStep.First, also when another
    /// is inside. All failures go into one exception.
    /// </summary>
    static void CheckFirst(Dictionary<string, SortedSet<string>> pictures, Func<string, IEnumerable<string>> bundlesOf)
    {
        string[] problems = [.. from window in pictures
            from picture in window.Value
            where bundlesOf(picture).Except(PictureStep.First).Any()
            select $"{window.Key}: the picture \"{picture}\" isn't loaded yet when this window opens: take one from {string.Join(", ", PictureStep.First)}"];
        if (problems.Length > 0) throw new ContentException(problems);
    }

    /// <summary>The pictures of each window. The game decodes them before it puts the window together.</summary>
    static Dictionary<string, SortedSet<string>> PicturesOf(Source source, Looks looks, CellBook cells, string[] windows)
    {
        HashSet<string> known = [.. source.Recipes.All.SelectMany(static recipe => recipe.Names)];
        using var dot = SKImage.Create(new(4, 4));
        var any = new Sprite(new Texture(dot));
        // Sorted by ordinal, so the written list doesn't depend on the order in which a window
        // asks for its pictures.
        var used = windows.ToDictionary(static file => file, static _ => new SortedSet<string>(StringComparer.Ordinal));
        // The file being read. Find is given only the name of a picture, so this tells it whose
        // set to fill; it must be set before Read begins.
        string reading = "";
        var reader = new WindowReader(looks, cells, Find);
        lock (Scene)
            foreach (string file in windows)
                try { reader.Read(source.Text(reading = file), Path.GetFileNameWithoutExtension(file), file); }
                catch (FormatException failure) { reader.Problems.Add(failure.Message); }
        // A window that fails doesn't keep the next from being read, so one run reports them all.
        // Distinct drops messages that several windows have in common.
        return reader.Problems.Count == 0 ? used : throw new ContentException(reader.Problems.Distinct());

        Sprite? Find(string picture)
        {
            // Names that begin with "scene-" pass without a recipe. Any other unknown name gets
            // null and isn't noted as used.
            if (!known.Contains(picture) && !picture.StartsWith("scene-", StringComparison.Ordinal)) return null;
            used[reading].Add(picture);
            return any;
        }
    }
}
