namespace Town;

/// <summary>Music and effects, named by their rows in the sound table. It lives on through restarts.</summary>
public sealed class SoundManager : Component
{
    static SoundManager? _instance;

    public static SoundManager Instance => _instance.Exists() ? _instance : _instance = Host<SoundManager>.Create();

    public static bool hasInstance => _instance.Exists();

    public void Init() { }

    public void Destroy() { }

    /// <param name="volume">Percent; below 0 what the table says.</param>
    public void PlayEffect(object sound_id, int volume = -1, Action? onEnd = null) { }

    public void PlayBGM(object sound_id, int volume = -1) { }

    public void StopBGM() { }

    public void ResetBGM() { }

    public string GetCurrentBGM() => "";

    public void SetBGMVolume(float volume) { }

    public void SetAllEffectVolume(float volume) { }

    public void StopAllEffects() { }

    public void StopEffect(string name) { }

    public List<string> GetCurrentEffects() => [];

    public void PlayRapidEffect(string asset_name, int volume = -1, bool isLoop = false) { }

    public void RemoveRapidEffect(string asset_name) { }
}
