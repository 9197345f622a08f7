namespace Town;

/// <summary>Plays music and effects, named by their rows in the sound table. It survives restarts.
/// The map's music comes back whenever no other music plays.</summary>
public sealed partial class SoundManager : Component
{
    const string BUNDLE = "sound";
    const int MUSIC = QMConfig.SOUND_TYPE_MUSIC;

    /// <summary>A loaded clip and how many sources hold it.</summary>
    sealed class AudioAsset(string name, SoundClip? clip)
    {
        public readonly string name = name;
        public readonly SoundClip? clip = clip;
        public int ref_count = 1;
    }

    sealed class PlayingAudioSource(SoundSource source, string asset_name)
    {
        public readonly SoundSource source = source;
        public string asset_name = asset_name;
        public int base_volume;
        public AudioAsset? asset;
    }

    static SoundManager? instance;

    readonly List<string> currentEffects = [];
    readonly HashSet<PlayingAudioSource> effect_sources = [];
    readonly Dictionary<string, AudioAsset> audio_asset_cache = [];
    readonly Dictionary<string, int> _lastClips = [];
    HashSet<string> loading_set = [];

    float audio_effect_vol, audio_bg_vol;
    PlayingAudioSource? bg_source;
    Routine? _bgEnd;
    bool need_stop;
    string _silentBgm = "", _wantedBgm = "";

    public static SoundManager Instance => instance.Exists() ? instance : instance = Host<SoundManager>.Create();

    [ForScripts] public static bool hasInstance => instance.Exists();

    public void Init()
    {
        audio_effect_vol = SettingManager.Instance.IsSoundEffectOn ? 1 : 0;
        audio_bg_vol = SettingManager.Instance.IsSoundBGMOn ? 0.8f : 0;
    }

    /// <summary>Forgets only the clips that were being loaded: their bundle is gone.</summary>
    public void Destroy()
    {
        loading_set = [];
        _silentBgm = "";
    }

    /// <param name="volume">In per cent; below 0 for the volume in the table.</param>
    public void PlayEffect(object sound_id, int volume = -1, Action? onEnd = null)
    {
        EffectsPlayed++;
        Play(sound_id, loops: false, volume, onEnd);
    }

    /// <summary>How many effects have been played. Callers compare it to see whether there was one in between.</summary>
    public int EffectsPlayed { get; private set; }

    // ---- music

    public void PlayBGM(object sound_id, int volume = -1)
    {
        need_stop = false;
        Play(sound_id, loops: true, volume, null);
    }

    /// <summary>Stops the music until the next <see cref="PlayBGM"/>.</summary>
    public void StopBGM()
    {
        if (bg_source is null) return;
        need_stop = true;
        bg_source.source.Stop();
    }

    /// <summary>Stops the music. The map's own begins in the next frame.</summary>
    public void ResetBGM()
    {
        if (bg_source is null) return;
        bg_source.source.Stop();
        bg_source.source.Clip = null;
        Release(bg_source);
    }

    public string GetCurrentBGM() => bg_source?.asset_name ?? "";

    public void SetBGMVolume(float volume)
    {
        audio_bg_vol = volume;
        bg_source?.source.Volume = volume;
    }

    protected override void Update()
    {
        if (bg_source is null || need_stop || bg_source.source.Clip.Exists() || loading_set.Count > 0) return;
        if (MapBgm is not "" and var bgm && bgm != _silentBgm) PlayBGM(bgm);
    }

    /// <summary>Plays the map's music after a silence. Without a connection it stays quiet, because the title screen comes next.</summary>
    public void PlayMapBGM()
    {
        if (moduleNet.isConnected && MapBgm is not "" and var bgm) PlayBGM(bgm);
    }

    /// <summary>The music of the map on the screen, also on a visit.</summary>
    public static string MapBgm => moduleTpl?.GetMapTpl(moduleMap?.ShownMapId)?.bgm ?? "";

    // ---- effects

    public void SetAllEffectVolume(float volume)
    {
        audio_effect_vol = volume;
        foreach (var effect in effect_sources) effect.source.Volume = volume;
    }

    /// <summary>Stops all effects. Their end callbacks still come when the sounds would have ended.</summary>
    [ForScripts] public void StopAllEffects()
    {
        foreach (var effect in effect_sources) StartRoutine(End(effect, 0, null));
    }

    public void StopEffect(string name)
    {
        foreach (var effect in Sources(name)) StartRoutine(End(effect, 0, null));
    }

    [ForScripts] public List<string> GetCurrentEffects() => currentEffects;

    /// <summary>Plays a sound that comes again and again, from a source that has finished it if there is one.
    /// A loop that is already running just goes on.</summary>
    public void PlayRapidEffect(string asset_name, int volume = -1, bool isLoop = false)
    {
        if (Row(asset_name) is not { } row) return;
        foreach (var effect in Sources(asset_name))
        {
            if (effect.source.Clip is { } clip && !clip.Exists()) continue; // it went with a restart: load it again
            if (!effect.source.IsPlaying) effect.source.Play();
            else if (!isLoop) continue;
            return;
        }
        StartRoutine(Load(NextClip(row), asset =>
        {
            if (asset is not null) Begin(AddEffect(asset_name), asset, row, volume, audio_effect_vol, isLoop);
        }));
    }

    public void RemoveRapidEffect(string asset_name)
    {
        foreach (var effect in Sources(asset_name).ToArray()) Remove(effect);
    }

    // ---- a phone would vibrate here

    public void VibrateOnceLight() { }
    [ForScripts] public void VibrateOnceMedium() { }
    [ForScripts] public void VibrateOnceHeavy() { }
    [ForScripts] public void VibrateOnceError() { }
    public void VibrateOnceSuccess() { }
    [ForScripts] public void VibrateOnceWarning() { }
    [ForScripts] public void VibrateOnceSelection() { }
}
