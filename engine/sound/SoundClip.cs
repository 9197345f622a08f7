/*
 * Holds a sound as interleaved 16-bit samples and makes one from the bytes of an Ogg Vorbis or WAV
 * file. Open reads only the headers of an Ogg file and leaves the decoding to the first read of
 * Samples; when it can't find them, it hands the file to Decode at once. Decode picks the decoder
 * by the first four bytes and throws on other content.
 */
using System.Buffers.Binary;
using NVorbis;

namespace Town.Engine;

/// <summary>A sound: samples of 16 bits, those of its channels in turn.</summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>
    /// Decodes once even if two threads ask together; a failure is kept and thrown again at each
    /// later read.
    /// </summary>
    readonly Lazy<short[]> _samples;

    public SoundClip(short[] samples, int channels = 2, int rate = Speaker.Rate) : this(new(samples), samples.Length, channels, rate) { }

    /// <summary>
    /// The count covers all channels, so 882000 samples in stereo at 44100 make 10 seconds.
    /// </summary>
    SoundClip(Lazy<short[]> samples, long count, int channels, int rate)
    {
        _samples = samples;
        Channels = channels;
        Rate = rate;
        Length = count / (float)(channels * rate);
    }

    public short[] Samples => _samples.Value;
    public int Channels { get; }
    public int Rate { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>Opens Ogg Vorbis, and decodes it when it is first heard. The file's first page tells channels and rate,
    /// its last one how many samples there are.</summary>
    public static SoundClip Open(byte[] file)
    {
        var bytes = file.AsSpan();
        int head = bytes.IndexOf("\u0001vorbis"u8), last = bytes.LastIndexOf("OggS"u8);
        // The last page must still hold its 8-byte position, which begins 6 bytes in.
        if (head < 0 || last <= head || last + 14 > file.Length) return Decode(file);
        // The marker takes 7 bytes and the version 4, so channels stand at 11 and the rate at 12.
        int channels = file[head + 11], rate = BinaryPrimitives.ReadInt32LittleEndian(bytes[(head + 12)..]);
        return new(new(() => Decode(file).Samples), BinaryPrimitives.ReadInt64LittleEndian(bytes[(last + 6)..]) * channels, channels, rate);
    }

    /// <summary>Decodes Ogg Vorbis, or WAV with 16 bits. A minute takes about a quarter of a second:
    /// don't hold up the game with it.</summary>
    public static SoundClip Decode(byte[] file) =>
        file.AsSpan().StartsWith("OggS"u8) ? DecodeOgg(file)
        : file.AsSpan().StartsWith("RIFF"u8) ? DecodeWav(file)
        : throw new InvalidDataException("it is neither Ogg nor WAV");

    static SoundClip DecodeOgg(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var samples = new short[reader.TotalSamples * reader.Channels];
        var piece = new float[8192 * reader.Channels];
        int filled = 0;
        // If the reader ends early, the rest stays silent. Clamping keeps loud peaks from wrapping
        // round in the cast.
        while (filled < samples.Length
                && reader.ReadSamples(piece, 0, Math.Min(piece.Length, samples.Length - filled)) is > 0 and int count)
            for (int i = 0; i < count; i++) samples[filled++] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
        return new(samples, reader.Channels, reader.SampleRate);
    }

    static SoundClip DecodeWav(byte[] file)
    {
        int channels = 0, rate = 0;
        for (int at = 12; at + 8 <= file.Length; )
        {
            var head = file.AsSpan(at, 8);
            int length = BinaryPrimitives.ReadInt32LittleEndian(head[4..]);
            // A length beyond the end of the file is cut to what is there, a negative one to
            // nothing.
            var body = file.AsSpan(at + 8, Math.Clamp(length, 0, file.Length - at - 8));
            if (head.StartsWith("fmt "u8))
            {
                channels = BinaryPrimitives.ReadInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                if (channels is not (1 or 2) || rate <= 0 || BinaryPrimitives.ReadInt16LittleEndian(body[14..]) != 16)
                    throw new InvalidDataException("it must have 16 bits, and be mono or stereo");
            }
            else if (head.StartsWith("data"u8) && channels > 0)
            {
                var samples = new short[body.Length / 2];
                for (int i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(body[(2 * i)..]);
                return new(samples, channels, rate);
            }
            // Chunks are padded to even sizes: a length of 5 moves on by 8 + 5 + 1 = 14. A data
            // chunk before the format is passed over as well.
            at += 8 + body.Length + (length & 1);
        }
        throw new InvalidDataException("it contains no sound");
    }
}
