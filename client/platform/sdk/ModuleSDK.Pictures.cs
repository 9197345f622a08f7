using System.Collections;
using SkiaSharp;

namespace Town;

// Pictures of the game, for the album or for friends.
public sealed partial class ModuleSDK
{
    /// <summary>Makes a picture and saves it in the album.</summary>
    /// <param name="callback">Called with "ok" when it has been saved.</param>
    /// <param name="isForMap">Whether to show only the map: the part on the screen if <paramref name="isCurrentPosition"/>, otherwise all
    /// of it.</param>
    public void ScreenShot(Action<string>? callback, bool isForMap, bool isCurrentPosition, Image? logo) =>
        SaveToAlbum(() => Capture(isForMap, isCurrentPosition, logo), callback);

    /// <summary>Makes a picture of a part of the windows, and saves it in the album.</summary>
    [ForScripts] public void ScreenShotUI(Node area, Action<string>? callback) => SaveToAlbum(() => moduleView.CaptureUI(area), callback);

    public void ScreenShotAndShareToFacebook(Action? callback, bool isForMap, bool isCurrentPosition) =>
        Share(() => Capture(isForMap, isCurrentPosition, null), callback);

    [ForScripts]
    public void ScreenShotUIAndShareToFacebook(Node area, Action? callback) => Share(() => moduleView.CaptureUI(area), callback);

    [Sample("album")]
    static void SaveMap() => moduleSDK.ScreenShot(null, isForMap: true, isCurrentPosition: true, null);

    [Sample("share")]
    static void ShareMap() => moduleSDK.ScreenShotAndShareToFacebook(null, isForMap: true, isCurrentPosition: true);

    static Texture Capture(bool isForMap, bool isCurrentPosition, Image? logo) => (isForMap, isCurrentPosition) switch
    {
        (true, false) => moduleView.CaptureMap(logo),
        _ => moduleView.CaptureCurrentPositionInMap(logo, includeUI: !isForMap)
    };

    static void SaveToAlbum(Func<Texture?> capture, Action<string>? callback)
    {
        var now = Clock.UtcNow.ToLocalTime();
        Run(capture,
            FormattableString.Invariant($"screenshot_{now.Year}{now.Month}{now.Day}{now.Hour}{now.Minute}{now.Second}.png"), path =>
            {
                Log.Info($"save path is {path}");
                PlatformManager.Instance.PlatformSDK.SaveToAlbum(path, callback);
            });
    }

    static void Share(Func<Texture?> capture, Action? callback) => Run(capture, "share_for_facebook.png", path =>
    {
        PlatformManager.Instance.PlatformSDK.FacebookShare(path);
        callback?.Invoke();
    });

    static void Run(Func<Texture?> capture, string name, Action<string> done)
    {
        CoroutineManager.instance.OrNull()?.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Wait.EndOfFrame; // the frame is complete
            using var picture = capture();
            if (picture is null) yield break;
            string folder = FileManager.Instance.GetWriteablePath() + "SaveImage/";
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(folder + name, picture.Encode(SKEncodedImageFormat.Png));
            done(folder + name);
        }
    }
}
