using Town.Server;

namespace Town.Tests;

/// <summary>Everything outside the fog says or does something when it is tapped, even mere decoration.</summary>
public sealed class EveryThingTests : MenuTest
{
    static HUDController Hud => Windows.HUDController!;

    [Fact]
    public void Whatever_is_seen_in_town_answers()
    {
        for (int x = 2; x < 112; x += Fog.BLOCK)
            for (int y = 2; y < 112; y += Fog.BLOCK) PlayerMap.Of(Account, "1").ForceOpen(Account, new(x, y));
        Step(200);
        var kinds = MapManager.Instance.GetGameObjectDict().Values
            .Where(static data => !data.IsInFog() && data.mBaseGameObject.Exists()
                && data.resource_id != MapManager.Instance.CurPlayerGameobject!.GetConfigID())
            .GroupBy(static data => (data.type, data.resource_id)).Select(static kind => kind.First()).ToArray();
        Assert.True(kinds.Length > 100);
        Assert.Empty(kinds.Where(thing => !Answers(thing)).Select(static thing => $"{thing.resource_id} {thing.DisplayName}"));
    }

    /// <summary>Whether a tap on a thing has an effect. What is hidden by something else, or gone by now, counts, too.</summary>
    bool Answers(BaseGameObjectData thing)
    {
        if (thing.mBaseGameObject is not { } live || !live.Exists()
                || live is BuildPortalGameObject or BuildMapEntryGameObject // they lead elsewhere
                or BuildEternalSpringGameObject) // it gives what its bubble shows
            return true;
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Windows.ShowMainMenu();
        Until(static () => !Windows.IsBusy, 20);
        MapCameraController.instance.MoveToTarget(thing, ZoomType.Stay);
        Step(60);
        MapManager.Instance.SelectResObject(null, show_nearby: true);
        Hud.HideUITips();
        Hud.Hide3DTips();
        Step(20);
        if (!live.Exists()) return true;
        var at = Hand.PlaceOf(live);
        if (MapManager.Instance.GetObjectByScreenPos(new(at, 0)) != live || PointerEvents.Hit(at) is not null) return true;
        string before = Seen();
        ClickAt(at, 30, holds: 3);
        return !live.Exists() || Seen() != before
            || Hud.TalkPanel.All<NpcTalkHudEx>().Exists(said => said.npc_obj == live); // whoever is speaking has answered already
    }

    static string Seen() =>
        string.Join(' ', Enum.GetValues<LayoutType>().Where(static type => Windows.GetLayoutData(type)?.LayoutIntance is not null)
            .Select(static type => $"{type}")
            .Concat(Hud.Node.All<Text>().Concat(Hud.FrontPanel.All<Text>()).Where(static text => text.Node.Active)
                .Select(static text => text.Value)));
}
