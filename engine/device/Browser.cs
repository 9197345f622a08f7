using System.Diagnostics;

namespace Town.Engine;

/// <summary>Opens web pages where the player reads others.</summary>
public static class Browser
{
    /// <summary>A scripted player looks at the addresses instead.</summary>
    public static Action<Uri> Opener { get; set; } = static page =>
        Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <summary>Addresses come from servers: whatever is no web page is left alone.</summary>
    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" is no web page");
            return;
        }
        try { Opener(page); }
        catch (Exception failure) { Log.Error($"opening {page}", failure); }
    }
}
