namespace Town;

public sealed partial class ModuleNet
{
    const int GAMEINIT_TIMEOUT = 60;

    /// <summary>Gets a whole received message; null when the request failed.</summary>
    delegate void AryCallback(JArray? ary);

    /// <summary>Requests carry no number: a reply belongs to the oldest request of its name.</summary>
    Dictionary<string, Queue<(AryCallback Callback, double Sent)>> _aryCbs = [];
    readonly Dictionary<string, ObjCallback> _objCbs = [];
    readonly List<object> _waitProtos = [];

    /// <summary>The names of requests whose replies nobody needs.</summary>
    readonly HashSet<string> _unawaited = [];

    /// <summary>Whether some request has no reply yet.</summary>
    public bool isWaiting => _aryCbs.Count > 0;

    // ---- requests

    /// <summary>Sends a request and waits for the record that answers it; null when it failed or was refused.</summary>
    public Task<T?> SendAsync<T>(Request<T> request) where T : class => SendAsync<T>((object)request);

    /// <summary>Sends a request that has no reply of its own. True if the server has accepted it.</summary>
    public async Task<bool> SendAsync(Request request) => await SendAsync((object)request) is not null;

    /// <summary>Sends a request, unless the same one has no reply yet; then the result is null, too. For everything that a second tap must
    /// not do twice.</summary>
    public Task<T?> SendOnceAsync<T>(Request<T> request) where T : class => SendOnceAsync<T>((Request)request);

    /// <summary>The same, but the reply is read into any record, or left as it came, as a JObject.</summary>
    public async Task<T?> SendOnceAsync<T>(Request request) where T : class => IsWaiting(request) ? null : await SendAsync<T>(request);

    /// <summary>The same for what must count as soon as the server has done it: a reply that can't be read becomes an empty
    /// record.</summary>
    public async Task<T?> DoOnceAsync<T>(Request<T> request) where T : class, new() =>
        await SendOnceAsync<JObject>(request) is { } reply ? Json.Read<T>(reply) ?? new() : null;

    /// <summary>Sends a request that has no reply of its own, unless the same one is still on its way. True if the server has accepted
    /// it.</summary>
    public async Task<bool> SendOnceAsync(Request request) => !IsWaiting(request) && await SendAsync(request);

    /// <summary>The requests of a kind that have no reply yet, even if a script has sent them.</summary>
    public IEnumerable<T> Pending<T>() where T : Request => _waitProtos.Select(RecordOf<T>).OfType<T>();

    /// <summary>Whether a request of a kind has no reply yet, or one that fits.</summary>
    public bool IsWaiting<T>(Func<T, bool>? fits = null) where T : Request => Pending<T>().Any(fits ?? (static _ => true));

    /// <summary>Whether the same request has no reply yet.</summary>
    public bool IsWaiting(Request request) => IsWaitingProto(request);

    // ---- requests as scripts write them: any object whose member "op" is the name

    /// <summary>Sends a request; its member "op" is its name. The callback runs exactly once. While the client still introduces itself, a
    /// request fails at once: it would name the last connection's session, and the server would hang up.</summary>
    /// <param name="skipErr">
    /// True: an error reply is announced with <see cref="EVENT_PROTO_ERROR"/> and the callback gets null.
    /// False: the callback gets it like any other and looks at "err" itself.
    /// </param>
    public void Send(object obj, ObjCallback? callback = null, bool skipErr = true)
    {
        if (_connecting)
        {
            callback?.Invoke(null);
            return;
        }
        _Send(_Encode(obj), callback is null ? null : Answer);

        void Answer(JArray? reply)
        {
            var body = reply is null ? null : BodyOf(reply);
            if (body is not null && skipErr && IsRefused(reply!, body))
            {
                DispatchEvent(EVENT_PROTO_ERROR, body);
                body = null;
            }
            callback(body);
        }
    }

    /// <summary>Sends a request and waits for its reply; null when it failed or, with <paramref name="skipErr"/>, was refused.</summary>
    public Task<JObject?> SendAsync(object obj, bool skipErr = true)
    {
        // Code that awaits this goes on at once, before a push that follows the reply changes anything.
        var reply = new TaskCompletionSource<JObject?>();
        _waitProtos.Add(obj);
        Send(obj, body =>
        {
            _waitProtos.Remove(obj);
            reply.SetResult(body);
        }, skipErr);
        return reply.Task;
    }

    /// <summary>Sends a request and reads its reply into a record, or leaves it as it came, as a JObject.</summary>
    public async Task<T?> SendAsync<T>(object obj) where T : class => Json.Read<T>(await SendAsync(obj));

    /// <summary>Sends several requests at once, each a record or just a name, and waits for all replies.
    /// They come in the same order.</summary>
    public async Task<JObject?[]> SendsAsync(IReadOnlyCollection<object> objs, IProgress<float>? progress = null)
    {
        object[] requests = [.. objs.Select(static obj => obj is string op ? new { op } : obj)];
        string[] ops = progress is null ? [] : [.. requests.Select(NameOf).Distinct()];
        int arrived = 0;
        foreach (string op in ops) RegistHandler(op, Count);
        var replies = await Task.WhenAll(requests.Select(request => SendAsync(request)));
        foreach (string op in ops) RemoveHandler(op, Count);
        return replies;

        void Count(JObject? body) => progress!.Report(++arrived / (float)requests.Length);
    }

    /// <summary>Sends a request and hands every message of its name to the callback until that returns true.</summary>
    [ForScripts] public void SendUntil(object obj, Func<JObject?, bool>? callback)
    {
        string op = NameOf(obj);
        if (callback is not null) RegistHandler(op, Receive);
        Send(obj);

        void Receive(JObject? body)
        {
            if (callback(body)) RemoveHandler(op, Receive);
        }
    }

    /// <summary>Whether a similar request has no reply yet: one that has the same values for all members of this object.</summary>
    public bool IsWaitingProto(object obj) => GetWaitProtos(obj).Count > 0;

    public List<object> GetWaitProtos(object obj)
    {
        var asked = Json.Request(obj);
        return _waitProtos.FindAll(waiting => Fits(Json.Request(waiting)));

        bool Fits(JObject request) => asked.Properties().All(member => Same(member.Value, request[member.Name]));

        static bool Same(JToken asked, JToken? given) =>
            JToken.DeepEquals(asked, given ?? JValue.CreateNull())
            || (asked.Type is JTokenType.Integer or JTokenType.Float && given?.Type is JTokenType.Integer or JTokenType.Float
                && (double)asked == (double)given);
    }

    // ---- pushes

    /// <summary>Calls back for every message of this name: pushes, and replies before the code that waits for them.
    /// A callback that is already registered moves to the end.</summary>
    public void RegistHandler(string op, ObjCallback callback) => _objCbs[op] = _objCbs.GetValueOrDefault(op) - callback + callback;

    public void RemoveHandler(string op, ObjCallback callback)
    {
        if (!_objCbs.TryGetValue(op, out var chain)) return;
        if (chain - callback is { } rest) _objCbs[op] = rest;
        else _objCbs.Remove(op);
    }

    // ---- inside

    void _Send(JArray ary, AryCallback? callback)
    {
        if (!_Enqueue(ary))
        {
            callback?.Invoke(null);
            return;
        }
        string op = (string)ary[0]!;
        if (callback is null)
        {
            _unawaited.Add(op);
            return;
        }
        bool first = !isWaiting;
        _aryCbs.GetOrAdd(op).Enqueue((callback, Clock.RealSeconds));
        if (first) DispatchEvent(EVENT_NET_WAITING, true);
    }

    Task<JArray?> _SendAsync(JArray ary)
    {
        var reply = new TaskCompletionSource<JArray?>();
        _Send(ary, reply.SetResult);
        return reply.Task;
    }

    void _Dispatch(JArray ary, double now)
    {
        string op = (string?)ary[0] ?? "";
        var body = BodyOf(ary);
        if (body?["sysTime"] is { } time) sysTime = (int)time;

        _aryCbs.TryGetValue(op, out var waiting);
        if (moduleMap?.curMapId == "")
            Log.Info($"<color=red>proc</color> {op} after {now - (waiting is null ? 0 : waiting.Peek().Sent)}\n");

        if (waiting is null && !_objCbs.ContainsKey(op) && !_unawaited.Contains(op)) Log.Info($"nobody watches for {op}");
        foreach (var handler in Delegate.EnumerateInvocationList(_objCbs.GetValueOrDefault(op)))
            Guard(op, () => handler(body));

        // A handler may have disconnected.
        if (waiting is null || _aryCbs.GetValueOrDefault(op) != waiting || !waiting.TryDequeue(out var request)) return;
        Guard(op, () => request.Callback(ary));
        if (waiting.Count > 0 || _aryCbs.GetValueOrDefault(op) != waiting) return; // a callback may have sent or disconnected
        _aryCbs.Remove(op);
        if (!isWaiting) DispatchEvent(EVENT_NET_WAITING, false);
    }

    bool _TimedOut(double now)
    {
        foreach (var (op, waiting) in _aryCbs)
        {
            double waited = now - waiting.Peek().Sent;
            if (waited <= (op == "gameInit" ? GAMEINIT_TIMEOUT : QMConfig.NET_RECEIVE_TIMEOUT)) continue;
            Log.Error($"wait op {op} timed out: {waited}\n");
            return true;
        }
        return false;
    }

    /// <summary>Makes all waiting requests fail. Their callbacks may send or connect again at once, so the tables are new before the
    /// first one runs.</summary>
    void _FailPending()
    {
        var failed = _aryCbs;
        _aryCbs = [];
        _waitProtos.Clear();
        if (failed.Count > 0) DispatchEvent(EVENT_NET_WAITING, false);
        foreach (var (op, waiting) in failed)
            foreach (var request in waiting) Guard(op, () => request.Callback(null));
    }

    /// <summary>Runs a callback. If it fails, that is logged, and the others still get their messages.</summary>
    static void Guard(string op, Action action) => Loop.Guard($"handling \"{op}\"", action);

    /// <summary>A request as a record of this kind, even if a script has sent it; null if it is of another kind.</summary>
    static T? RecordOf<T>(object request) where T : Request =>
        request is Request || NameOf(request) != Request.NameOf(typeof(T)) ? request as T : Json.Read<T>(Json.Request(request));

    static string NameOf(object obj) => (string?)Json.Request(obj)["op"] ?? "";

    /// <summary>Whether the server refused a request. A body that arrived as an object instead of text has no error
    /// code of its own.</summary>
    static bool IsRefused(JArray reply, JObject body) =>
        (body["err"] ?? reply[5]) is not { Type: JTokenType.Integer } code || (long)code != 0;

    static JObject? BodyOf(JArray ary) => ary.Count > 6 ? ary[6] as JObject : null;
}
