/*
 * Checks both directions of FrameCodec: the bytes that Encode makes, and what Read gets back from
 * a stream. The header is a flag (0 plain, 1 compressed) and a body length of three bytes, high
 * byte first; the body is XORed with an eight-byte key that repeats. A bad frame must fail alone,
 * so two tests put a good one behind it and read on.
 */
using System.IO.Compression;

namespace Town.Tests;

/// <summary>Messages as bytes on the connection.</summary>
public sealed class FrameTests
{
    [Fact]
    public void A_frame_has_these_bytes()
    {
        // Two lines, scrambled as one body: the key runs on from the first into the second.
        var frame = new FrameCodec().Encode(["[\"ping\",1]", "[2]"]);
        // The length 0F is 15: ten and three characters, each line with a newline behind it.
        Assert.Equal("0000000F16E169CF1C3CCA237C9E13FD4006E2", Convert.ToHexString(frame.Span));
    }

    [Fact]
    public async Task What_was_written_is_read_again()
    {
        var writer = new FrameCodec(16);
        var reader = new FrameCodec(16);
        var stream = new MemoryStream();
        string[][] frames = [["[1]", "[\"雾\"]"], [new string('x', 100_000)], []];
        foreach (string[] lines in frames)
            foreach (bool compress in (bool[])[false, true])
            {
                stream.Write([2, 9, 9, 9]); // no header: skipped with the three bytes behind it
                stream.Write(writer.Encode(lines, compress).Span);
            }
        stream.Position = 0;
        foreach (string[] lines in frames)
            for (int i = 0; i < 2; i++) Assert.Equal(lines, await reader.Read(stream));
        await Assert.ThrowsAsync<EndOfStreamException>(() => reader.Read(stream));
    }

    [Fact]
    public async Task A_damaged_frame_costs_only_itself()
    {
        var codec = new FrameCodec();
        byte[] damaged = codec.Encode(["[1]"], compress: true).ToArray();
        // Byte 5 is the second of the body and belongs to gzip's signature. The length stays
        // right, so the next frame can still be found.
        damaged[5] ^= 1;
        var stream = new MemoryStream([.. damaged, .. codec.Encode(["[2]"]).ToArray()]);
        await Assert.ThrowsAsync<InvalidDataException>(() => codec.Read(stream));
        Assert.Equal(["[2]"], await codec.Read(stream));
    }

    [Fact]
    public void More_than_a_frame_can_hold_is_refused()
    {
        string half = new('x', 1 << 23);
        // 8,388,607 and 8,388,606 characters with two newlines make 16,777,215, the most that
        // three length bytes can express.
        Assert.Equal(FrameCodec.HEADER_SIZE + FrameCodec.LONGEST_BODY, new FrameCodec().Encode([half[1..], half[2..]]).Length);
        Assert.Throws<InvalidDataException>(() => new FrameCodec().Encode([half[1..], half[1..]]));
    }

    [Fact]
    public async Task A_small_frame_cannot_fill_the_memory()
    {
        var packed = new MemoryStream();
        // Disposing the gzip stream writes its end, which must happen before ToArray. The loop
        // writes one MiB more than the whole ones in LONGEST_TEXT.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            for (int i = 0; i <= FrameCodec.LONGEST_TEXT >> 20; i++) gzip.Write(new byte[1 << 20]);
        var codec = new FrameCodec();
        byte[] scrambled = codec.Encode(["\0\0\0\0\0\0\0"]).ToArray()[FrameCodec.HEADER_SIZE..]; // the key itself, but for its last byte
        byte[] body = packed.ToArray();
        // The eighth byte was the newline that Encode adds; taking it out leaves the bare key.
        scrambled[7] ^= (byte)'\n';
        for (int i = 0; i < body.Length; i++) body[i] ^= scrambled[i % 8];
        var stream = new MemoryStream([1, (byte)(body.Length >> 16), (byte)(body.Length >> 8), (byte)body.Length, .. body,
            .. codec.Encode(["[2]"]).ToArray()]);
        await Assert.ThrowsAsync<InvalidDataException>(() => codec.Read(stream));
        Assert.Equal(["[2]"], await codec.Read(stream));
    }
}
