using Town.Server;

namespace Town.Tests;

/// <summary>Base of tests that begin in a town where every animal can be bought.</summary>
public abstract class FarmTest : GameTest
{
    protected const int FIELD = 2000101;

    /// <param name="prepare">What happened to the account before this visit.</param>
    protected FarmTest(Action<Account>? prepare = null) : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        prepare?.Invoke(Server.World.Open("farm"));
        Enter("farm");
        LoadMap(1);
        GUIManager.Instance.ShowMainMenu();
        Opened<MainMenuView>();
        Step(60);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
    }

    protected PlayerMap Town => PlayerMap.Home(Account);

    protected static PlantBuildGameObject[] Fields =>
        [.. MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.resource_id == FIELD).OrderBy(static data => data.id)
            .Select(static data => (PlantBuildGameObject)data.mBaseGameObject!)];

    protected static CropsData? CropOn(BuildGameObject field) => CropsDataManager.Instance.GetCropsData(field.GetID());

    /// <summary>Draws a tool in one stroke over fields that lie side by side on the screen.</summary>
    protected void Draw(FieldToolItem tool, params BuildGameObject[] fields)
    {
        MapCameraController.instance.MoveToScreenPosLerp(
            MapCameraController.instance.GetCameraPositionByWorldPos(fields[0].GetCenterWorldPos()).xy(), open_building: false);
        Step(100);
        var it = new PointerEvent { Position = Hand.PlaceOf(tool.Node)!.Value };
        tool.OnBeginDrag(it);
        foreach (var field in fields)
        {
            var next = Camera.Main!.ToScreen(field.GetCenterWorldPos()).xy();
            it.Movement = next - it.Position;
            it.Position = next;
            tool.OnDrag(it);
            Step();
        }
        tool.OnEndDrag(it);
    }
}
