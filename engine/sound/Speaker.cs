/*
 * Opens the default playback device as a stereo float stream and feeds it from the one Mixer that
 * all sources share. SDL calls Fill, which mixes into a reused buffer and hands that to the
 * stream. If opening fails, the mixer stays unheard and drops new voices, and Open may be called
 * again.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Town.Engine;

/// <summary>The sound card. Until it is opened, and where there is none, the game is silent and otherwise the same.</summary>
public static unsafe class Speaker
{
    /// <summary>
    /// Voices step through their clips relative to this: one at 22050 advances half a sample at a
    /// time.
    /// </summary>
    public const int Rate = 44100;

    static SDL_AudioStream* _stream;
    static float[] _samples = [];

    internal static Mixer Mixer { get; } = new();

    public static void Open()
    {
        if (_stream is not null) return;
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (_stream is null)
        {
            Log.Info($"No sound: {SDL_GetError()}");
            return;
        }
        // Comes before the stream resumes, so that the mixer already takes voices when Fill first
        // runs.
        Mixer.IsHeard = true;
        SDL_ResumeAudioStreamDevice(_stream);
    }

    public static void Close()
    {
        if (_stream is null) return;
        Mixer.IsHeard = false;
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called on SDL's own thread whenever the card runs low.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint state, SDL_AudioStream* stream, int needed, int total)
    {
        // Bytes become whole left-right pairs, rounded down: 4100 bytes are 1025 floats, of which
        // 1024 are filled.
        int count = needed / sizeof(float) / 2 * 2;
        if (count <= 0) return;
        if (_samples.Length < count) _samples = new float[count];
        Mixer.Mix(_samples.AsSpan(0, count));
        fixed (float* samples = _samples) SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
    }
}
