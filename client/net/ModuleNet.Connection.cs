using System.Net;
using System.Net.Sockets;

namespace Town;

public sealed partial class ModuleNet
{
    const int NET_CACHE_SIZE = 1 << 20;

    /// <summary>Tells the two workers of a connection when it is no longer wanted.</summary>
    sealed class ValidFlag
    {
        public volatile bool valid = true;
    }

    public int serverId = 1;
    public string sessionId = "";

    // The workers and the game's thread exchange data through three queues. Each queue is its own lock.
    readonly Queue<JArray> _sendQueue = new();
    readonly Queue<(JArray Message, int Frame)> _recvQueue = new();
    readonly Queue<Exception> _exceptions = new();

    int _sent, _received;

    TcpClient? _tcp;
    ValidFlag? _tcpFlag;
    Task? _sendTask, _recvTask;
    bool _connecting;

    public bool isConnected => _tcp is not null;

    /// <summary>How many messages this connection has carried, and whether it has ended; null without one.
    /// Tests use it to see whether any message is on its way.</summary>
    public (int Received, int Sent, bool Ended)? Traffic =>
        _recvTask is null ? null : (Volatile.Read(ref _received), Volatile.Read(ref _sent), _recvTask.IsCompleted);

    /// <summary>Opens the connection and introduces the client. Tries several times if need be.</summary>
    [OnlyPatched]
    public async Task<bool> Connect(string server, int port)
    {
        if (_connecting)
        {
            Log.Error("connecting to server now\n");
            return false;
        }
        _connecting = true;
        try
        {
            for (int i = 0; i < QMConfig.NET_MAX_CONN_RETRY && !_destroyed; i++)
            {
                if (!await _Conn(server, port) || await _SendAsync(["connect", serverId, -1, "Client", "1.0.0"]) is not { } reply) continue;
                sessionId = (string?)reply[3] ?? "";
                return true;
            }
        }
        catch (Exception failure)
        {
            Log.Warning(failure.Message);
        }
        finally
        {
            _connecting = false;
        }
        Disconnect();
        if (_destroyed) throw new OperationCanceledException();
        Log.Error($"connect failed after retry, server {server}, port {port}\n");
        return false;
    }

    /// <summary>Closes the connection, which makes all waiting requests fail. False if there was none.</summary>
    public bool Disconnect()
    {
        if (_tcp is null) return false;
        Log.Info("disconnect from game server\n");
        _tcpFlag?.valid = false;
        _tcp.Close();
        _tcp = null;
        _tcpFlag = null;
        _sendTask = _recvTask = null;
        lock (_sendQueue)
        {
            _sendQueue.Clear();
            Monitor.PulseAll(_sendQueue);
        }
        lock (_recvQueue) _recvQueue.Clear();
        lock (_exceptions) _exceptions.Clear();
        _FailPending();
        return true;
    }

    async Task<bool> _Conn(string server, int port)
    {
        Disconnect();
        var family = Socket.OSSupportsIPv4 ? AddressFamily.InterNetwork : AddressFamily.InterNetworkV6;
        var tcp = _tcp = new TcpClient(family) { NoDelay = true };
        Log.Warning($"create tcpclient with {family}\n");
        Log.Info($"connect to {server}:{port}...\n");
        double start = Clock.RealSeconds;

        var addresses = await Background.Count(Dns.GetHostAddressesAsync(server));
        if (addresses.Length == 0)
        {
            Log.Error($"dns resolve failed for: {server}\n");
            return false;
        }
        Log.Warning($"dns resolve result is: {string.Join(", ", (object[])addresses)}\n");
        if (Array.Find(addresses, found => found.AddressFamily == family) is not { } address)
        {
            Log.Error($"find ip address failed for {server}\n");
            return false;
        }
        Log.Warning($"connect to address: {address}\n");
        try
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(QMConfig.NET_CONNECT_TIMEOUT), Clock.Source);
            var stream = await Background.Run(() => Open(tcp, address, port, limit.Token));
            if (_tcp != tcp) return false; // somebody disconnected meanwhile
            _sent = 0;
            _received = 0;
            var flag = _tcpFlag = new ValidFlag();
            _recvTask = Task.Run(() => _RecvTask(stream, flag));
            _sendTask = Task.Factory.StartNew(() => _SendTask(stream, flag), TaskCreationOptions.LongRunning);
            return true;
        }
        catch (Exception) when (_tcp != tcp) { } // closed while it was being opened: nobody waits for it
        catch (OperationCanceledException)
        {
            Log.Error($"connect timed out: {Clock.RealSeconds - start}\n");
        }
        catch (Exception failure)
        {
            Log.Error(failure.Message + "\n");
        }
        if (_tcp == tcp) Disconnect();
        return false;
    }

    static async Task<Stream> Open(TcpClient tcp, IPAddress address, int port, CancellationToken cancel)
    {
        await tcp.ConnectAsync(address, port, cancel);
        return tcp.GetStream();
    }

    // ---- the workers

    async Task _RecvTask(Stream stream, ValidFlag flag)
    {
        var codec = new FrameCodec(NET_CACHE_SIZE);
        try
        {
            while (flag.valid)
                try
                {
                    string[] lines = await codec.Read(stream);
                    var messages = _Decodes(lines);
                    lock (_recvQueue)
                        if (flag.valid)
                            foreach (var ary in messages) _recvQueue.Enqueue((ary, Clock.Frame));
                    Interlocked.Add(ref _received, lines.Length);
                }
                catch (InvalidDataException damage)
                {
                    Log.Warning($"unreadable frame: {damage.Message}\n");
                }
        }
        catch (EndOfStreamException)
        {
            _PushException(new IOException("connection closed by remote\n"), flag);
        }
        catch (Exception failure)
        {
            _PushException(failure, flag);
        }
    }

    void _SendTask(Stream stream, ValidFlag flag)
    {
        var codec = new FrameCodec(NET_CACHE_SIZE);
        while (_TakeToSend(flag) is { } messages)
            try { stream.Write(_Encodes(codec, messages).Span); }
            catch (InvalidDataException tooLong) { Log.Warning(tooLong.Message + "\n"); }
            catch (Exception failure)
            {
                _PushException(failure, flag);
                return;
            }
    }

    /// <summary>Waits for something to send and takes all there is; null when the connection is over.</summary>
    JArray[]? _TakeToSend(ValidFlag flag)
    {
        lock (_sendQueue)
        {
            while (flag.valid && _sendQueue.Count == 0) Monitor.Wait(_sendQueue);
            if (!flag.valid) return null;
            JArray[] messages = [.. _sendQueue];
            _sendQueue.Clear();
            return messages;
        }
    }

    void _PushException(Exception failure, ValidFlag flag)
    {
        if (!flag.valid) return;
        Log.Warning(failure.Message);
        lock (_exceptions)
            if (flag.valid) _exceptions.Enqueue(failure);
    }

    // ---- the game's thread

    /// <summary>Queues a message for sending; false without a connection. The worker that receives answers pings with this, too.</summary>
    bool _Enqueue(JArray ary)
    {
        if (_tcp is not { Connected: true }) return false;
        lock (_sendQueue)
        {
            _sent++;
            _sendQueue.Enqueue(ary);
            Monitor.Pulse(_sendQueue);
        }
        return true;
    }

    /// <summary>The next message that arrived before this frame began, so that a frame does the same however fast the server is.</summary>
    JArray? _TakeReceived()
    {
        lock (_recvQueue) return _recvQueue.TryPeek(out var first) && first.Frame < Clock.Frame ? _recvQueue.Dequeue().Message : null;
    }

    bool _HasReceived()
    {
        lock (_recvQueue) return _recvQueue.Count > 0;
    }

    bool _HaveException()
    {
        lock (_exceptions)
            if (_exceptions.Count > 0) return true;
        if (_recvTask is not { IsCompleted: true } && _sendTask is not { IsCompleted: true }) return false;
        Log.Error("network thread exit abnormally\n");
        return true;
    }

    void _HandleError()
    {
        if (Disconnect()) DispatchEvent(EVENT_NET_FAILED);
    }
}
