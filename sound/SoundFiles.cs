/*
 * Turns a stereo mix into the bytes of a file, all in memory. WAV has a known size, so header and
 * samples go to fixed places in one array. Ogg is a chain: samples enter the encoder, its packets
 * enter the stream, and the stream's pages are appended to the file.
 */
using System.Buffers.Binary;
using OggVorbisEncoder;

namespace Town.Sound;

/// <summary>Makes files of sounds, 16 bit WAV or Ogg Vorbis.</summary>
public static class SoundFiles
{
    public static byte[] ToWav(Mix mix)
    {
        var bytes = new byte[44 + mix.Length * 4];
        "RIFF"u8.CopyTo(bytes);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4), bytes.Length - 8);
        "WAVEfmt "u8.CopyTo(bytes.AsSpan(8));
        // Some ints hold two 16 bit fields, the lower one first: 4 | 16 << 16 is 4 bytes for each
        // left and right pair, then 16 bits a sample.
        int[] format = [16, 1 | 2 << 16, Wave.Rate, Wave.Rate * 4, 4 | 16 << 16]; // plain samples, two channels
        for (int i = 0; i < format.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(16 + i * 4), format[i]);
        "data"u8.CopyTo(bytes.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(40), mix.Length * 4);
        for (int i = 0; i < mix.Length; i++)
        {
            // Samples must stay within -1 to 1: 1 becomes 32767, and much more would not fit a
            // short.
            BinaryPrimitives.WriteInt16LittleEndian(bytes.AsSpan(44 + i * 4), (short)Math.Round(mix.Left[i] * 32767));
            BinaryPrimitives.WriteInt16LittleEndian(bytes.AsSpan(46 + i * 4), (short)Math.Round(mix.Right[i] * 32767));
        }
        return bytes;
    }

    public static byte[] ToOgg(Mix mix, float quality)
    {
        using var file = new MemoryStream();
        var info = VorbisInfo.InitVariableBitRate(2, Wave.Rate, quality);
        var stream = new OggStream(1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        // Forced out so that the sound starts on a page of its own, as Ogg Vorbis requires.
        WritePages(force: true);

        // The encoder swallows its first half block. It gets the end of the loop there, which also makes the seam smooth.
        const int step = 1024;
        // A mix shorter than 1024 samples throws here.
        float[][] sides = [[.. mix.Left[^step..], .. mix.Left], [.. mix.Right[^step..], .. mix.Right]];
        var encoder = ProcessingState.Create(info);
        for (int at = 0; at < sides[0].Length; at += step)
        {
            encoder.WriteData(sides, Math.Min(step, sides[0].Length - at), at);
            WritePackets();
        }
        // Releases what the encoder still holds back, so packets and pages are drained once more.
        encoder.WriteEndOfStream();
        WritePackets();
        WritePages(force: true);
        return file.ToArray();

        void WritePackets()
        {
            while (!stream.Finished && encoder.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                WritePages(force: false);
            }
        }

        void WritePages(bool force)
        {
            // Without force only filled pages come out; with it a partly filled one does too.
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}
