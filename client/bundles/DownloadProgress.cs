namespace Town;

/// <summary>Reports every part of a download within the call; <see cref="Progress{T}"/> would do so frames later.</summary>
sealed class DownloadProgress(Action<int> report) : IProgress<int>
{
    public void Report(int value) => report(value);
}
