/*
 * Damages files of the client's content before it starts and checks what the player gets. If no
 * server has the files, a start window names the broken one; if one offers them, they are fetched
 * into the Update folder, which goes before the package. The damage always has to come before the
 * start, since files are checked there.
 */
using Town.Pack;

namespace Town.Tests;

/// <summary>Files of the sample world break; the player always gets them back, or learns what is wrong.</summary>
public sealed class RepairTests : GameTest
{
    /// <summary>
    /// Turns the check of files on for these tests, before any of them starts the client.
    /// </summary>
    public RepairTests() : base(sampleWorld: true) => ModuleUpdate.checksFiles = true;

    static bool IsPlaying => CoroutineManager.instance.Exists();

    /// <summary>
    /// Breaks one file in the way that is named; a word that is not listed changes nothing. Rubbish
    /// keeps the length of the file, so the size alone cannot give it away. The content is read
    /// first, as two of the ways need its length.
    /// </summary>
    void Damage(string file, string how)
    {
        byte[] content = File.ReadAllBytes(Path.Combine(Folders.Content, file));
        if (how == "missing") Content.Remove(file);
        if (how == "empty") Content.File(file, "");
        if (how == "half") Content.File(file, content[..(content.Length / 2)]);
        if (how == "rubbish") Content.File(file, new byte[content.Length]);
    }

    [Theory]
    [InlineData(Job.Bundles + "startup", "missing")]
    [InlineData(Job.Bundles + "skin", "half")]
    [InlineData(Job.Bundles + "layout", "rubbish")]
    [InlineData(Job.Bundles + "assets", "empty")]
    [InlineData("Template/Language_English.json", "rubbish")]
    [InlineData("Template/ModuleConfig.json", "half")]
    public void What_nobody_offers_is_named_in_a_window_that_needs_no_files(string file, string how)
    {
        Damage(file, how);
        FirstScene.Build();
        Until(static () => StartQuestion is not null);
        Assert.Contains(Path.GetFileName(file), StartQuestion!.uiTips.Value);
        // Saying no to the window ends the game.
        AnswerStart(ok: false);
        Assert.True(Loop.IsQuitting);
    }

    [Fact]
    public void Who_does_without_a_sound_plays_on()
    {
        Damage(Job.Bundles + "sound", "missing");
        FirstScene.Build();
        AnswerStart(ok: true);
        Until(static () => IsPlaying);
        // After one yes the game plays without the sound and does not ask again.
        Assert.Null(StartQuestion);
    }

    [Fact]
    public void What_the_server_offers_comes_back_by_itself()
    {
        // The release has the same version as the client and is made from unbroken files, so what
        // arrives is a repair and no update.
        new Publisher(TestContent.Packed, Server.World.Releases).Publish("1.0.0.0");
        string[] files = [Job.Bundles + "startup", Job.Bundles + "layout", "Template/ItemTemplate.json"];
        foreach (string file in files) Damage(file, "half");
        Start();
        Assert.Null(StartQuestion);
        Assert.Empty(Wait(moduleUpdate.FindDamaged()));
        // Just the three damaged files may be downloaded, so the names in the Update folder have
        // to match the list exactly.
        Assert.Equal(files.Select(Path.GetFileName).Order(),
            Directory.GetFiles(Path.Combine(Folders.Home, "Update"), "*", SearchOption.AllDirectories).Select(Path.GetFileName).Order());
        Until(static () => GUIManager.Instance.IsInit);
        Assert.NotNull(Wait(AssetBundleManager.Load<Template>("layout", "TaskView")));
    }

    /// <summary>Otherwise a file that was once downloaded would hide the newer one of the next package.</summary>
    [Fact]
    public void A_stale_copy_gives_way_to_the_package()
    {
        // The copy differs from the package's file and would go before it if it were left there.
        string stale = Path.Combine(Folders.Home, "Update", "Template/ItemTemplate.json");
        Directory.CreateDirectory(Path.GetDirectoryName(stale)!);
        File.WriteAllText(stale, "{}");
        Start();
        Assert.False(File.Exists(stale));
    }
}
