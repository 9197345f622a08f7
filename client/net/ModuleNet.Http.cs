using System.Collections;
using System.Globalization;
using System.Net;
using Newtonsoft.Json;

namespace Town;

/// <summary>Form posts to the platform service, and downloads.</summary>
public sealed partial class ModuleNet
{
    // Requests set their own time limits; downloads have none.
    static readonly HttpClient Http = new(new SocketsHttpHandler { Proxy = new ProxyToOthers() }) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Posts the properties of an object as a form; null if there was no answer that could be read.</summary>
    /// <param name="timeout">Seconds; 0 for the usual time.</param>
    [OnlyPatched]
    public async Task<JObject?> PostAsync(string url, object param, int timeout = 0)
    {
        using var form = FormOf(param, out string fields);
        Log.Info($"<color=green>post</color> {url}{(fields == "" ? "" : "?" + fields)}\n");
        try
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(timeout < 1 ? QMConfig.NET_RECEIVE_TIMEOUT : timeout),
                Clock.Source);
            var (status, text) = await Background.Run(() => Post(url, form, limit.Token));
            if (status >= 400)
            {
                Log.Error($"{url}: HTTP {status}\n");
                return new() { ["err"] = status };
            }
            Log.Info($"<color=blue>resp</color> {Secrets.Hide(text)}\n");
            return Json.Parse(text);
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or IOException or JsonException)
        {
            Log.Error($"{url}: {failure.Message}\n");
            return null;
        }
    }

    /// <summary>Posts to one address after the other until one answers. An error status is an answer too.</summary>
    [OnlyPatched]
    public async Task<JObject?> PostsAsync(string[] urls, object param, int timeout = 0)
    {
        foreach (string url in urls)
            if (await PostAsync(url, param, timeout) is { } reply) return reply;
        return null;
    }

    /// <summary>Downloads a file, and reports now and then how many bytes have arrived. Null if it failed or was cancelled,
    /// or if the client is shutting down.</summary>
    /// <param name="most">The most bytes that the file may have.</param>
    [OnlyPatched]
    public async Task<byte[]?> GetAsync(string url, IProgress<int>? progress = null, CancellationToken cancel = default,
        int most = int.MaxValue)
    {
        using var download = new Download(url, most);
        while (!download.IsDone && !_destroyed && !cancel.IsCancellationRequested)
        {
            progress?.Report(download.Count);
            await Clock.Delay(10, CancellationToken.None);
        }
        if (cancel.IsCancellationRequested) return null;
        if (!_destroyed) return download.Result();
        Log.Warning("Net module destroyed when get " + url);
        return null;
    }

    /// <summary>Downloads a file as a routine. The last thing it yields is the bytes.</summary>
    [ForScripts] public IEnumerator GetCo(string url, IProgress<int>? progress = null)
    {
        using var download = new Download(url, int.MaxValue);
        for (int reported = 0; !download.IsDone;)
        {
            if (download.Count != reported) progress?.Report(reported = download.Count);
            yield return null;
        }
        if (download.Result() is { } bytes) yield return bytes;
    }

    /// <summary>Whether there is something at an address. Blocks until the answer comes.</summary>
    [ForScripts] public bool Exist(string url)
    {
        if (new Uri(url) is { IsFile: true } file) return File.Exists(file.LocalPath);
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, url);
            using var response = Http.Send(request, HttpCompletionOption.ResponseHeadersRead);
            return response.IsSuccessStatusCode;
        }
        catch (HttpRequestException)
        {
            return false;
        }
    }

    static async Task<(int Status, string Text)> Post(string url, HttpContent form, CancellationToken cancel)
    {
        using var response = await Http.PostAsync(url, form, cancel);
        return ((int)response.StatusCode, await response.Content.ReadAsStringAsync(cancel));
    }

    /// <summary>Makes a form of an object's properties, with file parts for those that hold bytes.
    /// <paramref name="fields"/> is what the log may show of it.</summary>
    static HttpContent FormOf(object param, out string fields)
    {
        var texts = new List<KeyValuePair<string, string>>();
        var files = new List<(string Name, byte[] Bytes)>();
        foreach (var property in param.GetType().GetProperties())
            if (property.GetValue(param) is byte[] bytes) files.Add((property.Name, bytes));
            else texts.Add(new(property.Name, Convert.ToString(property.GetValue(param), CultureInfo.InvariantCulture) ?? ""));

        fields = string.Join('&', texts.Select(static text => $"{text.Key}={(text.Key is "ticket" or "password" ? "" : text.Value)}")
            .Concat(files.Select(static file => $"{file.Name}=byte[{file.Bytes.Length}]")));
        if (files.Count == 0) return new FormUrlEncodedContent(texts);

        var form = new MultipartFormDataContent();
        foreach (var (name, text) in texts) form.Add(new StringContent(text), name);
        foreach (var (name, bytes) in files) form.Add(new ByteArrayContent(bytes), name, name);
        return form;
    }

    /// <summary>This machine's usual proxy, except for addresses on the machine itself, which no proxy could reach.</summary>
    sealed class ProxyToOthers : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }

    /// <summary>A download that runs outside the game's thread.</summary>
    sealed class Download : IDisposable
    {
        readonly string _url;
        readonly int _most;
        readonly CancellationTokenSource _end = new();
        readonly MemoryStream _bytes = new();
        readonly Task<bool> _task;
        int _count;

        public Download(string url, int most)
        {
            _url = url;
            _most = most;
            Log.Info("开始下载文件：" + url);
            _task = Background.Run(Read);
        }

        public bool IsDone => _task.IsCompleted;

        public int Count => Volatile.Read(ref _count);

        public byte[]? Result()
        {
            if (_task.IsCompletedSuccessfully) return _bytes.ToArray();
            Log.Error($"{_url}: {_task.Exception?.InnerException?.Message}\n");
            return null;
        }

        public void Dispose() => _end.Cancel();

        async Task<bool> Read()
        {
            using var response = await Http.GetAsync(_url, HttpCompletionOption.ResponseHeadersRead, _end.Token);
            response.EnsureSuccessStatusCode();
            await using var stream = await response.Content.ReadAsStreamAsync(_end.Token);
            byte[] part = new byte[1 << 16];
            for (int read; (read = await stream.ReadAsync(part, _end.Token)) > 0; Interlocked.Add(ref _count, read))
                if (_bytes.Length + read <= _most) _bytes.Write(part, 0, read);
                else throw new InvalidDataException($"it is longer than {_most} bytes");
            return true;
        }
    }
}
