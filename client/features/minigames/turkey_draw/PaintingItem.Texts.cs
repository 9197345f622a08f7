using SkiaSharp;

namespace Town;

// A painting as text, and on the screen.
public sealed partial class PaintingItem
{
    const int QUALITY = 75, SMALLEST = 9;

    /// <param name="isFinal">Whether it is to be handed in. A canvas is then compressed as a picture.</param>
    public string GetData(bool isFinal) => type == PaintType.Draw && isFinal ? WritePicture() : Convert.ToBase64String(_colors);

    /// <summary>Reads colours from text. Text of another length belongs to another kite and is ignored.</summary>
    void ReadColors(string text)
    {
        byte[] colors = new byte[_colors.Length];
        if (Convert.TryFromBase64String(text, colors, out int length) && length == colors.Length) _colors = colors;
        Refresh();
    }

    string WritePicture()
    {
        Show();
        if (_paint?.Encode(SKEncodedImageFormat.Jpeg, QUALITY) is not { Length: > 0 } picture) return "";
        Log.Info($"saved byte {picture.Length}");
        return Convert.ToBase64String(GZIPWrapper.ZipBytes(picture, SMALLEST));
    }

    /// <summary>Reads a picture from text. It may come from other players, so no more than a canvas is ever unpacked,
    /// and a damaged picture leaves the sheet blank.</summary>
    void ReadPicture(string text)
    {
        try
        {
            byte[] picture = GZIPWrapper.UnzipBytes(Convert.FromBase64String(text), _colors.Length);
            using var codec = SKCodec.Create(new MemoryStream(picture));
            if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg } || codec.Info.Width > Wide || codec.Info.Height > High)
                throw new InvalidDataException($"it isn't a JPEG of at most {Wide} x {High} pixels");
            using var colors = new SKBitmap(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Unpremul));
            using var decoded = SKBitmap.Decode(codec);
            if (decoded is null || !decoded.ScalePixels(colors, new SKSamplingOptions(SKFilterMode.Linear)))
                throw new InvalidDataException("the picture is damaged");
            using var whole = new Texture(SKImage.FromBitmap(colors));
            _colors = whole.ReadPixels();
        }
        catch (Exception failure) when (failure is FormatException or InvalidDataException)
        {
            Log.Warning($"the picture of a kite can't be read and stays blank: {failure.Message}");
        }
        Refresh();
    }

    /// <summary>Takes over new colours. However often they change within a frame, the canvas is only updated once.</summary>
    void Refresh()
    {
        _isStale = true;
        for (int i = 0; i < sprites?.Length; i++)
            sprites[i].Color = new Color(_colors[i * 4], _colors[i * 4 + 1], _colors[i * 4 + 2], _colors[i * 4 + 3]) * (1 / 255f);
    }

    protected override void LateUpdate() => Show();

    void Show()
    {
        if (!_isStale || canvas is null) return;
        _isStale = false;
        var old = _paint;
        _paint = Texture.FromPixels(_colors, Wide, High);
        canvas.Texture = _paint;
        canvas.Material!.SetTexture("_PaintTex", _paint);
        old.Destroy();
    }

    protected override void OnDestroyed() => _paint.Destroy();
}
