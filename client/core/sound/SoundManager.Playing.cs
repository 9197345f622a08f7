using System.Collections;

namespace Town;

public sealed partial class SoundManager
{
    /// <summary>Seconds in which music fades out, even if other music follows.</summary>
    const float LEAVES = 0.8f;

    void Play(object sound_id, bool loops, int volume, Action? onEnd)
    {
        string id = $"{sound_id}";
        if (Row(id) is not { } row)
        {
            _silentBgm = id;
            return;
        }
        if (row.type == MUSIC) _wantedBgm = id;
        StartRoutine(Load(NextClip(row), asset =>
        {
            if (asset is null) return;
            if (asset.clip is null) _silentBgm = id;
            else if (row.type == MUSIC && id != _wantedBgm) Release(asset); // other music was asked for while this one was on its way
            else if (row.type == MUSIC) PlayMusic(id, row, asset, loops, volume, onEnd);
            else
            {
                var effect = AddEffect(id);
                currentEffects.Add(id);
                StartRoutine(End(effect, asset.clip.Length, onEnd));
                Begin(effect, asset, row, volume, audio_effect_vol, loops);
            }
        }));
    }

    void PlayMusic(string id, TplSound row, AudioAsset asset, bool loops, int volume, Action? onEnd)
    {
        bg_source ??= new(Node.Add<SoundSource>(), "");
        bg_source.source.Fade = LEAVES;
        if (bg_source.asset_name != id) EventManager.Instance.PostEvent(EventConfig.EVENT_BGM_CHANGE, id);
        bg_source.asset_name = id;
        if (!loops)
        {
            StopRoutine(_bgEnd);
            _bgEnd = StartRoutine(EndMusic(asset.clip!, onEnd));
        }
        Begin(bg_source, asset, row, volume, audio_bg_vol, loops);
    }

    static TplSound? Row(string id)
    {
        if (moduleTpl is null) return null; // the start may ask something before there are tables
        var row = moduleTpl.GetSoundTpl(id);
        if (row is null) Log.Error($"SoundTpl中查不到对应数据，无法播放音频。 sound_id 是 {id}");
        return row;
    }

    /// <summary>The clip to play next. Sounds that are heard often have several, which are drawn at random,
    /// but never the same twice in a row.</summary>
    string NextClip(TplSound row)
    {
        if (row.resName.Split(' ') is not [_, _, ..] clips) return row.resName;
        int clip = _lastClips[row.id] = (_lastClips.GetValueOrDefault(row.id) + 1 + Luck.Dice().Next(clips.Length - 1)) % clips.Length;
        return clips[clip];
    }

    PlayingAudioSource AddEffect(string id)
    {
        var effect = new PlayingAudioSource(Node.Add<SoundSource>(), id);
        effect_sources.Add(effect);
        return effect;
    }

    void Begin(PlayingAudioSource playing, AudioAsset asset, TplSound row, int volume, float loudness, bool loops)
    {
        Release(playing);
        playing.asset = asset;
        playing.base_volume = volume >= 0 ? volume : row.volume;
        playing.source.Clip = asset.clip;
        playing.source.Loops = loops;
        playing.source.Volume = loudness * playing.base_volume / 100;
        playing.source.Play();
    }

    IEnumerable<PlayingAudioSource> Sources(string id) => effect_sources.Where(effect => effect.asset_name == id);

    // ---- the end: a clip is released exactly once, whatever stops its source first

    IEnumerator End(PlayingAudioSource effect, float delay, Action? onEnd)
    {
        yield return Wait.Seconds(delay);
        Remove(effect);
        onEnd?.Invoke();
    }

    /// <summary>Returns to the map's music after a piece that isn't repeated, unless other music has taken its place by then.</summary>
    IEnumerator EndMusic(SoundClip clip, Action? onEnd)
    {
        yield return Wait.Seconds(clip.Length);
        if (bg_source!.source.Clip == clip && MapBgm != "") ResetBGM();
        onEnd?.Invoke();
    }

    void Remove(PlayingAudioSource effect)
    {
        if (!effect_sources.Remove(effect)) return;
        currentEffects.Remove(effect.asset_name);
        effect.source.Destroy();
        Release(effect);
    }

    void Release(PlayingAudioSource playing)
    {
        if (playing.asset is not { } asset) return;
        playing.asset = null;
        Release(asset);
    }

    void Release(AudioAsset asset)
    {
        if (--asset.ref_count == 0 && audio_asset_cache.GetValueOrDefault(asset.name) == asset) audio_asset_cache.Remove(asset.name);
    }

    // ---- clips

    /// <summary>Loads a clip. While it is loading, further calls for it get nothing. After a restart, clips from before are gone
    /// and load again.</summary>
    IEnumerator Load(string name, Action<AudioAsset?> callback)
    {
        if (loading_set.Contains(name))
        {
            callback(null);
            yield break;
        }
        if (audio_asset_cache.TryGetValue(name, out var asset) && (asset.clip is null || asset.clip.Exists()))
        {
            asset.ref_count++;
            callback(asset);
            yield break;
        }
        var underWay = loading_set;
        underWay.Add(name);
        var loading = AssetBundleManager.LoadAssetAsync(BUNDLE, name, typeof(SoundClip));
        yield return loading;
        underWay.Remove(name);
        if (underWay != loading_set) // a restart has closed the bundle meanwhile: that says nothing about the clip
        {
            callback(null);
            yield break;
        }
        audio_asset_cache[name] = asset = new(name, loading.GetAsset<SoundClip>());
        callback(asset);
    }
}
