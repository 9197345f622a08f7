using SkiaSharp;

namespace Town;

// Plays an album and friends to share with. Pictures are kept in a folder.
public sealed partial class Sandbox
{
    const string INVITATION = "town://openview/ActivityView";

    async Task Save(string file)
    {
        string kept = Keep(file);
        await Show(kept, "ui.album.title", "ui.album.text", "ui.ok");
        Answer("saveToAlbumResponse", "ok"); // only now, so that the game's message isn't hidden by the sheet
    }

    async Task Share(string file)
    {
        Answer("facebookShareResponse", "ok");
        // The link opens the game as it would for a friend.
        if (await Show(Keep(file), "ui.share.title", "ui.share.text", "ui.share.link")) _receiver?._Call("deepLinkResponse", INVITATION);
    }

    /// <summary>Copies a picture to the album. The game names pictures by the second, so a number keeps them apart here.</summary>
    static string Keep(string file)
    {
        Directory.CreateDirectory(Album);
        string name = Path.GetFileNameWithoutExtension(file), kept = Path.Combine(Album, name + ".png");
        for (int i = 2; File.Exists(kept); i++) kept = Path.Combine(Album, $"{name}-{i}.png");
        File.Copy(file, kept);
        return kept;
    }

    static async Task<bool> Show(string file, string title, string text, string answer)
    {
        using var picture = new Texture(SKImage.FromEncodedData(await Background.Count(File.ReadAllBytesAsync(file))));
        return await OutsideSheet.Ask(new([], title, UtilsFunc.I18n(text, Path.GetFileName(file)), "ui.album.private", answer, picture));
    }
}
