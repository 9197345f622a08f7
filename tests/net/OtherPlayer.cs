using System.Reflection;
using System.Runtime.Loader;

namespace Town.Tests;

/// <summary>
/// A second player with a real client. The game keeps its state in statics, so its assemblies are loaded a second time, in a context of
/// their own: <see cref="Load"/> returns a player from there. Tests call its members by name, with plain values.
/// </summary>
public sealed class OtherPlayer : ClientTest
{
    sealed class Elsewhere() : AssemblyLoadContext("other player", isCollectible: false)
    {
        /// <summary>Loads the game's own assemblies once more. All others are shared.</summary>
        protected override Assembly? Load(AssemblyName name) =>
            Path.Combine(AppContext.BaseDirectory, $"{name.Name}.dll") is var file
            && name.Name!.StartsWith("Town", StringComparison.Ordinal) && File.Exists(file)
                ? LoadFromAssemblyPath(file)
                : null;
    }

    static readonly Lazy<Type> There = new(static () => new Elsewhere().LoadFromAssemblyName(typeof(OtherPlayer).Assembly.GetName())
        .GetType(typeof(OtherPlayer).FullName!)!);

    public static dynamic Load(TimeProvider clock) => Activator.CreateInstance(There.Value, clock)!;

    public OtherPlayer(TimeProvider clock) : base(sampleWorld: true)
    {
        Start();
        Clock.Source = clock;
        SynchronizationContext.SetSynchronizationContext(null);
    }

    public Task Enter(string ticket) => Here(async () =>
    {
        var user = moduleUser;
        await user.GetAuthPlatformUrlList();
        Assert.Equal(0, await user.Auth(ticket, 0));
        Assert.Equal(0, await user.Login());
        Assert.True(await ZOZire.GameInit(null));
    });

    public new void Frame() => Here(() =>
    {
        Step(frames: 1);
        return true;
    });

    new static void Step(int frames) => EngineTest.Step(frames);

    /// <summary>Sends a request, and returns the reply as text.</summary>
    public Task<string> Ask(string request) => Here(async () => $"{await moduleNet.SendAsync(JObject.Parse(request), skipErr: false)}");

    public string[] Told => Books.Told;

    /// <summary>Whether nothing is under way in this client, except messages, which <see cref="Traffic"/> counts.</summary>
    public bool IsQuiet => Background.Running == 0;

    public (int Received, int Sent, bool Ended)? Traffic => moduleNet?.Traffic;

    /// <summary>Runs something on this client's own game thread, so that its awaits continue there and not on the caller's.</summary>
    static T Here<T>(Func<T> act)
    {
        var before = SynchronizationContext.Current;
        MainThread.Enter();
        try { return act(); }
        finally { SynchronizationContext.SetSynchronizationContext(before); }
    }
}
