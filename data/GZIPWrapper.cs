using System.Buffers.Binary;
using System.IO.Compression;

namespace Town;

/// <summary>Packs and unpacks bytes in the zlib format, and ZIP archives of one file. Truncated or damaged data always throws.</summary>
[ClosedToScripts]
public static class GZIPWrapper
{
    const int HEADER = 2, TRAILER = 4;

    /// <param name="compressLevel">0 (stored) to 9 (smallest).</param>
    public static byte[] ZipBytes(byte[] input, int compressLevel)
    {
        if (input.Length == 0) return [0x78, 0x9C, 3, 0, 0, 0, 0, 1]; // the stream class would write nothing at all
        var output = new MemoryStream();
        using (var deflate = new ZLibStream(output, new ZLibCompressionOptions { CompressionLevel = compressLevel })) deflate.Write(input);
        return output.ToArray();
    }

    /// <param name="most">The most bytes that may come out. More count as damage: small data can inflate without end.</param>
    public static byte[] UnzipBytes(byte[] input, int most = int.MaxValue)
    {
        if (input.Length < HEADER + TRAILER || (input[0] & 15) != 8 || BinaryPrimitives.ReadUInt16BigEndian(input) % 31 != 0)
            throw new InvalidDataException("this isn't a zlib stream");
        byte[] output = UnzipBytesWithoutHeader(input[HEADER..^TRAILER], most);
        if (Adler32(output) != BinaryPrimitives.ReadUInt32BigEndian(input.AsSpan()[^TRAILER..]))
            throw new InvalidDataException("the checksum is wrong");
        return output;
    }

    public static byte[] UnzipBytesWithoutHeader(byte[] input, int most = int.MaxValue)
    {
        var output = new MemoryStream();
        using var inflate = new DeflateStream(new Compressed(input), CompressionMode.Decompress);
        byte[] buffer = new byte[8192];
        while (inflate.Read(buffer, 0, buffer.Length) is > 0 and var read)
        {
            if (output.Length + read > most) throw new InvalidDataException($"it unpacks to more than {most} bytes");
            output.Write(buffer, 0, read);
        }
        return output.ToArray();
    }

    /// <summary>Throws when more is read than there is. The inflater alone would take truncated data for complete.</summary>
    sealed class Compressed(byte[] data) : MemoryStream(data)
    {
        public override int Read(byte[] buffer, int offset, int count) =>
            base.Read(buffer, offset, count) is > 0 and var read ? read : throw new InvalidDataException("the compressed data is cut off");
    }

    public static void ZipFile(string filePathToZip, string zipedFilePath, int compressionLevel)
    {
        using var source = File.OpenRead(filePathToZip);
        using var archive = new ZipArchive(File.Create(zipedFilePath), ZipArchiveMode.Create);
        using var entry = archive.CreateEntry(Path.GetFileName(filePathToZip), Level(compressionLevel)).Open();
        source.CopyTo(entry);
    }

    /// <summary>Unpacks the first file of the archive. An empty archive gives an empty file.</summary>
    public static void UnzipFile(string filePathToUnzip, string unzipedFilePath)
    {
        using var archive = System.IO.Compression.ZipFile.OpenRead(filePathToUnzip);
        using var output = File.Create(unzipedFilePath);
        if (archive.Entries is not [var first, ..]) return;
        using var entry = first.Open();
        entry.CopyTo(output);
    }

    static CompressionLevel Level(int level) => level switch
    {
        0 => CompressionLevel.NoCompression,
        < 4 => CompressionLevel.Fastest,
        < 8 => CompressionLevel.Optimal,
        _ => CompressionLevel.SmallestSize
    };

    static uint Adler32(byte[] data)
    {
        const uint PRIME = 65521;
        const int SAFE = 5552; // the sums can't overflow within this many bytes
        uint a = 1, b = 0;
        foreach (byte[] chunk in data.Chunk(SAFE))
        {
            foreach (byte one in chunk) b += a += one;
            a = a % PRIME;
            b = b % PRIME;
        }
        return b << 16 | a;
    }
}
