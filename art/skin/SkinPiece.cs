using SkiaSharp;

namespace Town.Art;

/// <summary>A piece of a window, as a nine-slice: its borders keep their size when it is stretched; it has two pixels for each
/// unit of the 1920 x 1080 canvas.</summary>
public sealed record SkinPiece(SKImage Image, SKRectI Border);
