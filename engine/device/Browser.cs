using System.Diagnostics;

namespace Town.Engine;

/// <summary>Opens web pages in the player's own browser.</summary>
public static class Browser
{
    /// <summary>Opens a page. Scripted players replace it, to see the address instead.</summary>
    public static Action<Uri> Opener { get; set; } = static page =>
        Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <summary>Opens an address if it is a web page. Servers send them, so anything else is refused.</summary>
    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warning($"\"{address}\" isn't the address of a web page");
            return;
        }
        try { Opener(page); }
        catch (Exception failure) { Log.Error($"opening {page}", failure); }
    }
}
