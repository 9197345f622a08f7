using System.Security.Cryptography;
using System.Threading.Channels;
using Microsoft.AspNetCore.Connections;
using Newtonsoft.Json;

namespace Town.Server;

/// <summary>One client at the game's port: reads its requests one after the other and sends what there is to say.</summary>
public sealed partial class GameConnection(World world, Faults faults, ConnectionContext transport)
{
    const int PING_SECONDS = 30, LONGEST_NAME = 40;

    /// <summary>How many characters may wait for a client. No frame is that long; a client that never reads is gone or malicious.</summary>
    const int MOST_WAITING = FrameCodec.LONGEST_BODY;

    readonly Channel<string[]> _outgoing = Channel.CreateUnbounded<string[]>();
    readonly string _session = RandomNumberGenerator.GetHexString(32);
    int _pings, _copies, _nextPing;
    int _handled, _sent, _waiting;

    public World World => world;

    public Account? Account { get; private set; }

    /// <summary>What the client wants to be kept up to date about, as long as it plays this account.</summary>
    public HashSet<string> Topics { get; } = [];

    /// <summary>How many messages were handled, and how many were sent. Tests see from this whether any are on their way.</summary>
    public (int Handled, int Sent) Traffic => (Volatile.Read(ref _handled), Volatile.Read(ref _sent));

    /// <summary>Whether nothing more will be sent. The client hears of that now.</summary>
    public bool IsOver { get; private set; }

    public bool IsClosed { get; private set; }

    /// <summary>Sends a message. The body is a record or JSON; the server's time is always added.</summary>
    public void Send(string op, int err = 0, object? body = null) => SendLines(Line(op, err, body));

    /// <summary>Sends messages in one frame, as they are.</summary>
    public void SendLines(params string[] lines) => world.Tell(() =>
    {
        if (!_outgoing.Writer.TryWrite(lines)) return;
        Interlocked.Add(ref _sent, lines.Length);
        if (Interlocked.Add(ref _waiting, lines.Sum(static line => line.Length)) <= MOST_WAITING) return;
        world.Log("disconnected a client that doesn't read what it is sent");
        _outgoing.Writer.TryComplete();
        IsOver = true;
        transport.Abort();
    });

    public string Line(string op, int err = 0, object? body = null)
    {
        var json = body as JObject ?? Wire.Body(body);
        json["sysTime"] = world.Now;
        return new JArray(op, "", "", "", "", err, json.ToString(Formatting.None)).ToString(Formatting.None);
    }

    /// <summary>Ends the connection after everything that was sent before.</summary>
    public void Close() => world.Tell(() => IsOver |= _outgoing.Writer.TryComplete());

    internal async Task Run()
    {
        world.Add(this);
        var writing = Write();
        try
        {
            var codec = new FrameCodec();
            var stream = transport.Transport.Input.AsStream();
            while (true)
                foreach (string line in await codec.Read(stream, transport.ConnectionClosed))
                {
                    lock (world.Lock) Handle(Json.ParseList(line));
                    Interlocked.Increment(ref _handled);
                }
        }
        catch (Exception end) when (end is IOException or OperationCanceledException or ConnectionAbortedException) { }
        catch (Exception failure)
        {
            world.Log($"connection lost: {failure}");
        }
        Close();
        await writing;
        lock (world.Lock)
        {
            if (Account?.Connection == this) Leave(Account);
            IsClosed = true;
        }
    }

    /// <summary>Called once a second. A client that sent no copy of the last ping is gone.</summary>
    internal void Beat()
    {
        if (IsClosed || world.Now < _nextPing) return;
        if (_copies < _pings) Close();
        _nextPing = world.Now + PING_SECONDS;
        SendLines(new JArray("ping", ++_pings).ToString(Formatting.None));
    }

    /// <summary>Lets this client play an account. Another client that was playing it is logged out.</summary>
    internal void Enter(Account account)
    {
        if (account.Connection is { } other && other != this)
        {
            account.Push(new RespLogout());
            other.Close();
        }
        if (Account is { } before && before != account) Leave(before); // one client plays one account at a time
        Topics.Clear();
        Account = account;
        account.Connection = this;
    }

    static void Leave(Account account)
    {
        account.Record.lastLogoutTime = account.Now;
        account.Connection = null;
    }

    void Handle(JArray message)
    {
        string op = (string?)message[0] ?? "";
        if (op == "ping")
        {
            _copies = (int)message[1];
            return;
        }
        if (op == "connect")
        {
            Answer(op, () => new JArray(op, "", "", _session).ToString(Formatting.None));
            return;
        }
        if ((string?)message[1] != _session)
        {
            world.Log($"{Short(op)} came from an unknown session");
            Close();
            return;
        }
        Answer(op, () => Reply(op, message));
    }

    /// <summary>A request's name for the log. Clients may send anything, of any length.</summary>
    static string Short(string op) => $"\"{op[..Math.Min(op.Length, LONGEST_NAME)]}\"";

    /// <summary>Answers a request. What it changes goes out before its reply. If it fails, only the reason does.</summary>
    string Reply(string op, JArray message)
    {
        try
        {
            var body = Json.Parse((string)message[6]!);
            return world.Ledger.Attempt(() => Line(op, 0, Handlers.Answer(this, op, body)), keeps: true);
        }
        catch (RefusedException refusal)
        {
            world.Log($"{Short(op)} {refusal.Message}");
            return Line(op, refusal.Code);
        }
        catch (Exception failure)
        {
            world.Log($"\"{op}\" failed: {failure}");
            return Line(op, ErrorCodes.SERVER);
        }
    }

    void Answer(string op, Func<string> reply)
    {
        if (!Spoil(op, reply)) SendLines(reply());
    }

    async Task Write()
    {
        try
        {
            var codec = new FrameCodec();
            var output = transport.Transport.Output;
            while (await _outgoing.Reader.WaitToReadAsync())
            {
                var lines = new List<string>();
                while (_outgoing.Reader.TryRead(out string[]? more)) lines.AddRange(more);
                bool breaksOff = lines.Remove(BREAK);
                var frame = codec.Encode(lines, faults.Compress);
                await output.WriteAsync(breaksOff ? frame[..(frame.Length / 2)] : frame);
                Interlocked.Add(ref _waiting, -lines.Sum(static line => line.Length));
                if (breaksOff) break;
            }
            await output.CompleteAsync();
        }
        catch (Exception end) when (end is IOException or OperationCanceledException or ConnectionAbortedException
            or InvalidDataException) { }
        finally
        {
            transport.Transport.Input.CancelPendingRead(); // nobody needs to wait for the client's next message
        }
    }
}
