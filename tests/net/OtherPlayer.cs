using System.Reflection;
using System.Runtime.Loader;

namespace Town.Tests;

/// <summary>
/// Somebody else with a real client of his own. The game keeps its state in statics, so he has the game's programs a second time, in a
/// context of their own: <see cref="Load"/> gives one of there, and whoever plays with him calls it by name, with plain values.
/// </summary>
public sealed class OtherPlayer : ClientTest
{
    sealed class Elsewhere() : AssemblyLoadContext("other player", isCollectible: false)
    {
        /// <summary>What isn't ours is shared.</summary>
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
        var user = ZOZire.moduleUser;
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

    /// <summary>The reply, as text.</summary>
    public Task<string> Ask(string request) =>
        Here(async () => $"{await ZOZire.moduleNet.SendAsync(JObject.Parse(request), skipErr: false)}");

    public string[] Told => Books.Told;

    /// <summary>Nothing of his is under way, but for what <see cref="Traffic"/> says.</summary>
    public bool IsQuiet => Background.Running == 0;

    public (int Received, int Sent, bool Ended)? Traffic => ZOZire.moduleNet?.Traffic;

    /// <summary>What he awaits comes back to his thread of the game, not to that of whoever calls.</summary>
    static T Here<T>(Func<T> act)
    {
        var before = SynchronizationContext.Current;
        MainThread.Enter();
        try { return act(); }
        finally { SynchronizationContext.SetSynchronizationContext(before); }
    }
}
