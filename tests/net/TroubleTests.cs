/*
 * Signs in, lets a seeded number of frames pass, then has the server spoil an exchange and plays
 * on for 3600 frames. Meanwhile the test confirms boxes and taps on resources, as a player would,
 * so the client has a chance to recover or return to the title. It must end in one of the two
 * states that IsOnMap and IsAtTitle describe, with no window left hanging.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Something breaks at any moment between the title and the map, or while the player is clearing things there.</summary>
public sealed class TroubleTests : GameTest
{
    const int TITLE_TO_MAP = 500; // frames

    public TroubleTests() : base(sampleWorld: true) => Start();

    static bool IsOpen(LayoutType type) => ZOZire.moduleView.GetLayout(type) is { isShow: true };

    static bool IsOnMap => ZOZire.moduleMap.hasEntered && !MapManager.Instance.isCreateObjs && GUIManager.Instance is { IsBusy: false }
        && !IsOpen(LayoutType.SwitchSceneView) && !IsOpen(LayoutType.ReconnectView) && !IsOpen(LayoutType.LoginView) && MapManager.Instance.CurPlayerGameobject.Exists();

    static bool IsAtTitle => ZOZire.moduleView.GetLayout(LayoutType.LoginView) is LoginView { isShow: true } title && title.objSDK.Active && !GUIManager.Instance.IsBusy;

    /// <summary>Reads what boxes say and goes on.</summary>
    static void Answer()
    {
        if (ZOZire.moduleView.GetLayout(LayoutType.ConfirmView) is ConfirmView { isShow: true } box && !GUIManager.Instance.IsBusy) EventListener.Get(box.btn_ok).onClick?.Invoke(box.btn_ok);
    }

    static void ClearSomething()
    {
        // Things in the fog are passed over. When nothing is left to clear, the tap is made with
        // null.
        var tree = MapManager.Instance.GetGameObjectDict().Values.FirstOrDefault(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog());
        for (int tap = 0; tap < 2; tap++) MapManager.Instance.OnClickSceneObj(tree?.mBaseGameObject);
    }

    [Theory]
    [MemberData(nameof(Moments))]
    public void The_player_ends_on_a_map_or_at_the_title(int seed)
    {
        var random = new Random(seed);
        Fault[] faults = [Fault.Close, Fault.Half, Fault.Drop, Fault.Refuse(-7), Fault.Garbage];
        LoginView.s_SetBtnsActive(true, static () => LoginView.s_SDKLogin("new", "", ""));
        // Moment and fault come from the same Random, so a seed repeats both. The moment lies
        // between 0 and 499, as the upper bound is excluded.
        int moment = random.Next(TITLE_TO_MAP);
        for (int frame = 0; frame < moment; frame++) Step();
        var fault = random.GetItems(faults, 1)[0];
        Server.Faults.Next("", fault);
        for (int frame = 0; frame < 60 * 60; frame++)
        {
            Answer();
            // Taps once in 60 frames, at frames 59, 119 and so on, and only while the map is free
            // of the windows that IsOnMap checks.
            if (frame % 60 == 59 && IsOnMap) ClearSomething();
            Step();
        }
        Assert.True(IsOnMap || IsAtTitle, $"{fault} after {moment} frames: {string.Join(", ", Enum.GetValues<LayoutType>().Where(IsOpen))}");
        // A lost reply rightly leads to such lines. Other errors stay in the list.
        Errors.RemoveAll(static line => line.Contains("timed out", StringComparison.Ordinal)); // the log says which reply never came
    }

    public static TheoryData<int> Moments => [.. Enumerable.Range(1, 8)];
}
