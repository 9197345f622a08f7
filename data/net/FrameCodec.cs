using System.Buffers.Binary;
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Text;

namespace Town;

/// <summary>
/// The wire format between client and game server: frames of text lines. Four bytes say whether the body is compressed and how long it is.
/// The body is scrambled with a key that both sides know, which hides it from a casual glance but keeps nothing secret. One end of a
/// connection uses one codec for writing and another for reading: each keeps a buffer as large as its longest frame.
/// </summary>
public sealed class FrameCodec(int bufferSize = 1 << 20)
{
    public const int HEADER_SIZE = 4;
    public const int LONGEST_BODY = (1 << 24) - 1;

    /// <summary>The most bytes that a frame may unpack to, far more than any real message has. A small frame could unpack to thousands of
    /// times its size.</summary>
    public const int LONGEST_TEXT = 1 << 26;

    static ReadOnlySpan<byte> Key => [0x4D, 0xC3, 0x19, 0xA6, 0x72, 0x5B, 0xE8, 0x0F];

    byte[] _buffer = new byte[bufferSize];

    /// <summary>Returns all lines as one frame, valid until the next call. Throws if they are too long for one.</summary>
    public ReadOnlyMemory<byte> Encode(IEnumerable<string> lines, bool compress = false)
    {
        int length = HEADER_SIZE;
        foreach (string line in lines)
        {
            MakeRoom(length + Encoding.UTF8.GetByteCount(line) + 1);
            length += Encoding.UTF8.GetBytes(line, _buffer.AsSpan(length));
            _buffer[length++] = (byte)'\n';
        }
        if (compress) length = Compress(length);

        int body = length - HEADER_SIZE;
        if (body > LONGEST_BODY) throw new InvalidDataException($"{body} bytes don't fit into one frame");
        Scramble(_buffer.AsSpan(HEADER_SIZE, body));
        BinaryPrimitives.WriteInt32BigEndian(_buffer, (compress ? LONGEST_BODY + 1 : 0) | body);
        return _buffer.AsMemory(0, length);
    }

    /// <summary>Reads the lines of the next frame. After an <see cref="InvalidDataException"/> the stream stands at the frame that
    /// follows the bad one.</summary>
    public async Task<string[]> Read(Stream stream, CancellationToken cancel = default)
    {
        do await stream.ReadExactlyAsync(_buffer.AsMemory(0, HEADER_SIZE), cancel);
        while (_buffer[0] > 1); // no header: look at the next four bytes

        bool compressed = _buffer[0] == 1;
        int length = BinaryPrimitives.ReadInt32BigEndian(_buffer) & LONGEST_BODY;
        MakeRoom(length);
        await stream.ReadExactlyAsync(_buffer.AsMemory(0, length), cancel);
        Scramble(_buffer.AsSpan(0, length));
        string text = compressed ? Decompress(length) : Encoding.UTF8.GetString(_buffer, 0, length);
        return text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>Scrambles or unscrambles a body: both are the same. The key starts over with every frame.</summary>
    static void Scramble(Span<byte> body)
    {
        ulong key = MemoryMarshal.Read<ulong>(Key);
        var words = MemoryMarshal.Cast<byte, ulong>(body);
        for (int i = 0; i < words.Length; i++) words[i] ^= key;
        for (int i = words.Length * sizeof(ulong); i < body.Length; i++) body[i] ^= Key[i % Key.Length];
    }

    int Compress(int length)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            gzip.Write(_buffer, HEADER_SIZE, length - HEADER_SIZE);
        MakeRoom(HEADER_SIZE + (int)packed.Length);
        packed.GetBuffer().AsSpan(0, (int)packed.Length).CopyTo(_buffer.AsSpan(HEADER_SIZE));
        return HEADER_SIZE + (int)packed.Length;
    }

    string Decompress(int length)
    {
        using var gzip = new GZipStream(new MemoryStream(_buffer, 0, length), CompressionMode.Decompress);
        using var text = new MemoryStream();
        byte[] piece = new byte[1 << 16];
        while (gzip.Read(piece) is > 0 and var read)
        {
            if (text.Length + read > LONGEST_TEXT) throw new InvalidDataException($"a frame unpacks to more than {LONGEST_TEXT} bytes");
            text.Write(piece, 0, read);
        }
        return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
    }

    void MakeRoom(int size)
    {
        int room = _buffer.Length;
        while (room < size) room *= 2;
        if (room > _buffer.Length) Array.Resize(ref _buffer, room);
    }
}
