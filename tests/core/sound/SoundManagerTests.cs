/*
 * Plays sounds through SoundManager with a small template table and silent clips of known length,
 * and reads the results from its playing sources, its private cache and the music event. The
 * constructor runs anew for each test: it sets the table, starts the game and then fills the
 * cache, so that a sound can begin without reading a file. Sounds end only as Step moves the
 * frames on.
 */
using System.Collections;
using System.Reflection;

namespace Town.Tests;

/// <summary>Effects and music, as the game asks for them.</summary>
public sealed class SoundManagerTests : ClientTest
{
    readonly List<string> _music = [];

    static SoundManager Sounds => SoundManager.Instance;

    public SoundManagerTests()
    {
        // The table stands before Start. Tests that change it later also replace ModuleTemplate.
        // The type decides how a sound plays, whichever method is called: "jingle" has type 1 and
        // becomes the music even through PlayEffect.
        Content.Table("SoundTemplate",
            "{ bell: {id:'bell', type:2, resName:'ding', volume:80}, tune: {id:'tune', type:1, resName:'song', volume:50}, jingle: {id:'jingle', type:1, resName:'tada', volume:100} }");
        Start();
        Sounds.SetAllEffectVolume(1);
        Sounds.SetBGMVolume(0.8f);
        Clip("ding", 1);
        Clip("song", 30);
        Clip("tada", 2);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_BGM_CHANGE, all => _music.Add($"{all[0]}"));
    }

    /// <summary>Adds a clip as if it came from a bundle.</summary>
    static void Clip(string name, int seconds)
    {
        // AudioAsset is private, so reflection creates it. At 1000 samples a second, seconds *
        // 1000 samples last exactly that long.
        var asset = typeof(SoundManager).GetNestedType("AudioAsset", BindingFlags.NonPublic)!;
        Cache[name] = Activator.CreateInstance(asset, name, new SoundClip(new short[seconds * 1000], 1, 1000) { Name = name });
    }

    static IDictionary Cache => (IDictionary)Sounds.GetFieldEx("audio_asset_cache")!;

    /// <summary>
    /// Evaluated afresh at each use, in the order of the components. Silent sources are left out.
    /// </summary>
    static IEnumerable<float> Volumes =>
        Sounds.Node.Components.OfType<SoundSource>().Where(static source => source.IsPlaying).Select(static source => source.Volume);

    [Fact]
    public void An_effect_has_its_own_volume_and_ends_with_its_clip()
    {
        int ended = 0;
        // With -1 the volume comes from the table: 80 gives 0.8. The 50 of the second call
        // overrides it and gives 0.5.
        Sounds.PlayEffect("bell", -1, () => ended++);
        Sounds.PlayEffect("bell", 50);
        Assert.Equal([0.8f, 0.5f], Volumes);
        // Replaces the volume of playing effects instead of scaling it: 0.8 becomes 0.2, not 0.16.
        Sounds.SetAllEffectVolume(0.2f);
        Assert.Equal([0.2f, 0.2f], Volumes);
        Assert.Equal(["bell", "bell"], Sounds.GetCurrentEffects());
        Step(59);
        Assert.Equal(0, ended);
        Step(2);
        Assert.Equal(1, ended);
        Assert.Empty(Sounds.GetCurrentEffects());
    }

    [Fact]
    public void A_stopped_effect_lets_go_of_its_clip_once_and_still_reports_its_end()
    {
        int ended = 0;
        Sounds.PlayEffect("bell", -1, () => ended++);
        Sounds.PlayEffect("bell");
        Sounds.StopEffect("bell");
        Step();
        Assert.Empty(Volumes);
        // Both plays have given back their reference. The count must still be 1 after the clip's
        // normal end, or the end would have released it a second time.
        Assert.Equal(1, Cache["ding"]!.GetFieldEx("ref_count"));
        Step(61);
        Assert.Equal((1, 1), (ended, Cache["ding"]!.GetFieldEx("ref_count")));
    }

    [Fact]
    public void The_music_that_was_asked_for_last_plays()
    {
        string tune = Path.Combine(TestContent.Packed, Town.Pack.Job.Bundles + "tune-fog");
        Content.File(Town.Pack.Job.Bundles + "sound", File.ReadAllBytes(tune));
        Content.Table("SoundTemplate",
            "{ fog: {id:'fog', type:1, resName:'fog', volume:50}, tune: {id:'tune', type:1, resName:'song', volume:50} }");
        moduleTpl = ZOZire.Replace<ModuleTemplate>();
        Sounds.PlayBGM("fog"); // its file has to be read first
        // This clip is in the cache and can play at once. When "fog" has been read, it must not
        // push the newer request aside.
        Sounds.PlayBGM("tune");
        Step(60);
        Assert.Equal(["tune"], _music);
        Sounds.PlayBGM("fog");
        Step(60);
        Assert.Equal("fog", Sounds.GetCurrentBGM());
    }

    [Fact]
    public void Rapid_effects_take_free_sources_again()
    {
        Sounds.PlayRapidEffect("bell", -1, isLoop: true);
        Sounds.PlayRapidEffect("bell", -1, isLoop: true);
        Assert.Single(Volumes);
        Sounds.PlayRapidEffect("bell");
        Assert.Equal(2, Volumes.Count());
        // Outlasts the one-second clip but not the loop, so the next call makes two playing
        // sources again, not three.
        Step(70);
        Sounds.PlayRapidEffect("bell");
        Assert.Equal(2, Volumes.Count());
        Sounds.RemoveRapidEffect("bell");
        Assert.Empty(Volumes);
    }

    [Fact]
    public void A_sound_with_several_clips_never_plays_the_same_one_twice_in_a_row()
    {
        Content.Table("SoundTemplate", "{ step: {id:'step', type:2, resName:'ding song tada', volume:80} }");
        moduleTpl = ZOZire.Replace<ModuleTemplate>();
        var heard = new List<string>();
        for (int i = 0; i < 30; i++)
        {
            Sounds.PlayEffect("step");
            heard.Add(Sounds.Node.Components.OfType<SoundSource>().Single(static source => source.IsPlaying).Clip!.Name);
            Sounds.StopAllEffects();
            Step();
        }
        Assert.Equal(3, heard.Distinct().Count());
        // Pairs each clip with the one after it: ding, song, tada gives (ding, song) and (song,
        // tada).
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), static pair => pair.First == pair.Second);
    }

    [Fact]
    public void Music_changes_stops_and_starts_again()
    {
        Assert.Equal("", Sounds.GetCurrentBGM());
        Sounds.PlayBGM("tune");
        // Asking for the same tune again only changes its volume, to 1 * 0.8. No second source
        // plays and no second change is reported.
        Sounds.PlayBGM("tune", 100);
        Assert.Equal([0.8f], Volumes);
        Sounds.StopBGM();
        Step(5);
        Assert.Empty(Volumes);
        Sounds.PlayEffect("jingle");
        Assert.Equal("jingle", Sounds.GetCurrentBGM());
        Assert.Equal(["tune", "jingle"], _music);
    }

    [Fact]
    public void An_unknown_sound_says_so()
    {
        Sounds.PlayEffect(12);
        ExpectError("SoundTpl中查不到对应数据，无法播放音频。 sound_id 是 12");
    }
}
