/*
 * Plays the start of a game while some bundles are not packed yet. Each test renames one bundle's
 * file to make it absent, holds Packing.Enter so that the client waits for it, and later moves it
 * back. What needs the file has to wait and be listed as wanted, while everything else goes on.
 */
using Town.Pack;

namespace Town.Tests;

/// <summary>The first game in a new checkout begins while the rest of the content is still being packed.</summary>
public sealed class FirstGameTests() : ClientTest(sampleWorld: true)
{
    const string FLAGS = "i18n";

    static GUIManager Windows => GUIManager.Instance;

    static bool IsOpen(LayoutType type) => Windows.GetLayoutData(type)!.LayoutIntance is not null;

    [Fact]
    public void What_somebody_waits_for_is_packed_next_and_keeps_nobody_from_the_rest()
    {
        string file = Content.Own(Job.Bundles + FLAGS), later = file + ".later";
        File.Move(file, later);
        using var packing = Packing.Enter(Folders.Content);
        Start();
        Windows.ShowLayout(LayoutType.LanguageSwitchView);
        // The windows are free for others again although the first one has not opened.
        Until(static () => !Windows.IsBusy);
        Assert.Equal(FLAGS, Packing.Wanted(Folders.Content).FirstOrDefault());
        Windows.ShowLayout(LayoutType.MessageView); // it shows no flags
        Until(static () => IsOpen(LayoutType.MessageView));
        Assert.False(IsOpen(LayoutType.LanguageSwitchView));
        File.Move(later, file);
        Until(static () => IsOpen(LayoutType.LanguageSwitchView));
    }

    [Fact]
    public void Sounds_wait_for_no_tune()
    {
        // The tune lies in a bundle of its own, so its absence must not hold up the tap, which is
        // asked for later from the same "sound".
        const string TUNE = Bundle.TUNE + "home";
        string file = Content.Own(Job.Bundles + TUNE), later = file + ".later";
        File.Move(file, later);
        using var packing = Packing.Enter(Folders.Content);
        Start();
        var tune = AssetBundleManager.Load<SoundClip>("sound", "home");
        var tap = AssetBundleManager.Load<SoundClip>("sound", "tap");
        Until(() => tap.IsCompleted);
        Assert.NotNull(tap.Result);
        Assert.False(tune.IsCompleted);
        // Being listed here tells the packer which file somebody is waiting for.
        Assert.Contains(TUNE, Packing.Wanted(Folders.Content));
        File.Move(later, file);
        Until(() => tune.IsCompleted);
        Assert.NotNull(tune.Result);
    }
}
