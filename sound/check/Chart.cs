/*
 * Keeps a picture in memory as the raw rows a PNG wants, and packs them into a file at the end.
 * Text paints through Box and Box through Dot, so the clipping in Dot covers them both. Later
 * drawing covers earlier, and nothing reaches the disk before Save, which builds the PNG by hand
 * from three chunks.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Town.Sound;

/// <summary>A small drawing surface that saves itself as PNG.</summary>
public sealed class Chart(int width, int height)
{
    // Three by five dots a letter, row by row.
    const string Letters = "0123456789abcdefghijklmnopqrstuvwxyz_.-";
    static readonly int[] Dots =
    [
        0x7B6F, 0x2C97, 0x73E7, 0x73CF, 0x5BC9, 0x79CF, 0x79EF, 0x7249, 0x7BEF, 0x7BCF,
        0x2BED, 0x6BAE, 0x3923, 0x6B6E, 0x79A7, 0x79A4, 0x396B, 0x5BED, 0x7497, 0x126A, 0x5BAD, 0x4927, 0x5FED, 0x6B6D, 0x2B6A, 0x6BA4,
        0x2B73, 0x6BAD, 0x388E, 0x7492, 0x5B6F, 0x5B6A, 0x5BFD, 0x5AAD, 0x5A92, 0x72A7, 0x0007, 0x0002, 0x01C0,
    ];

    /// <summary>
    /// Each row is one filter byte, left at 0 for no filter, and then three bytes a pixel, as PNG
    /// expects.
    /// </summary>
    readonly byte[] _rows = new byte[height * (width * 3 + 1)];

    public int Width => width;

    public void Dot(int x, int y, int colour)
    {
        if (x < 0 || y < 0 || x >= width || y >= height) return;
        // With width 2 a row takes 7 bytes, so the dot at (1, 1) starts at 7 + 1 + 3 = 11.
        int at = y * (width * 3 + 1) + 1 + x * 3;
        (_rows[at], _rows[at + 1], _rows[at + 2]) = ((byte)(colour >> 16), (byte)(colour >> 8), (byte)colour);
    }

    public void Box(int x, int y, int wide, int high, int colour)
    {
        for (int row = y; row < y + high; row++)
            for (int column = x; column < x + wide; column++) Dot(column, row, colour);
    }

    public void Text(int x, int y, string text, int colour)
    {
        foreach (char letter in text.ToLower())
        {
            // A letter not in the list gives -1 and draws nothing, but still takes its 8 pixels of
            // the line.
            int index = Letters.IndexOf(letter);
            for (int dot = 0; index >= 0 && dot < 15; dot++)
                if ((Dots[index] >> (14 - dot) & 1) == 1) Box(x + dot % 3 * 2, y + dot / 3 * 2, 2, 2, colour);
            x += 8;
        }
    }

    public void Save(string path)
    {
        using var file = File.Create(path);
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        (header[8], header[9]) = (8, 2);
        Chunk("IHDR"u8, header);
        using var packed = new MemoryStream();
        // The inner using closes the zlib stream, which writes its last bytes, before packed is
        // read.
        using (var zip = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true)) zip.Write(_rows);
        Chunk("IDAT"u8, packed.ToArray());
        Chunk("IEND"u8, []);

        void Chunk(ReadOnlySpan<byte> name, byte[] data)
        {
            byte[] body = [.. name, .. data];
            Span<byte> number = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
            file.Write(number);
            file.Write(body);
            // The checksum covers name and data but not the length before them.
            BinaryPrimitives.WriteUInt32BigEndian(number, Checksum(body));
            file.Write(number);
        }
    }

    static uint Checksum(byte[] data)
    {
        uint sum = uint.MaxValue;
        foreach (byte value in data)
        {
            sum ^= value;
            for (int bit = 0; bit < 8; bit++) sum = (sum >> 1) ^ (0xEDB88320u & (uint)-(int)(sum & 1));
        }
        return ~sum;
    }
}
