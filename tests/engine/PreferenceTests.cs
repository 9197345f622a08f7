/*
 * Writes settings into a temporary folder, opens them again and compares. Preferences is static,
 * so the constructor points it at a file of this test's own, and Dispose points it elsewhere
 * before it deletes the folder.
 */
namespace Town.Tests;

/// <summary>What is kept on this machine from one start to the next.</summary>
public sealed class PreferenceTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("town").FullName;

    /// <summary>
    /// Hides System.IO.File within this class, which is why that one is written out in full below.
    /// </summary>
    string File => Path.Combine(_folder, "settings.json");

    public PreferenceTests() => Preferences.Open(File);

    public void Dispose()
    {
        Preferences.Open("");
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Everything_comes_back_and_long_texts_weigh_on_nobody()
    {
        string painting = new('x', 100_000);
        Preferences.Set("number", 7);
        Preferences.Set("share", 0.5f);
        Preferences.Set("name", "Tilda");
        Preferences.Set("painting", painting);
        Preferences.Save();
        // 100,000 letters cannot fit into 1000 bytes, so the long text must be kept outside the
        // settings file.
        Assert.InRange(new FileInfo(File).Length, 1, 1000);

        // Opening again makes the values come from the disk and not from memory.
        Preferences.Open(File);
        Assert.Equal((7, 0.5f, "Tilda", painting),
            (Preferences.GetInt("number"), Preferences.GetFloat("share"), Preferences.GetText("name"), Preferences.GetText("painting")));
        Preferences.Delete("painting");
        Preferences.Save();
        Assert.Equal("none", Preferences.GetText("painting", "none"));
        // Only the settings file is left: what held the long text goes with its key.
        Assert.Single(Directory.GetFiles(_folder));
    }

    [Fact]
    public void Damaged_settings_are_forgotten()
    {
        System.IO.File.WriteAllText(File, "{ half");
        // JSON that breaks off must not make Open throw.
        Preferences.Open(File);
        Assert.False(Preferences.Has("number"));
    }
}
