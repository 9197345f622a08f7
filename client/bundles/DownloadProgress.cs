namespace Town;

/// <summary>Hears of every part of a download within the call, not frames later.</summary>
sealed class DownloadProgress(Action<int> report) : IProgress<int>
{
    public void Report(int value) => report(value);
}
