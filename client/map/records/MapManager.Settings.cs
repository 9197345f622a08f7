namespace Town;

// What the layout says about light and pillars, and how simply the map is drawn.
public partial class MapManager
{
    Color _DefaultBgColor = Color.Clear;
    Camera? _bgCamera;
    bool is_simple_show_model;

    [ForScripts] public float BgBrightness { get => map_data.bg_brightness; set => map_data.bg_brightness = value; }

    [ForScripts] public float MaxBrightness { get => map_data.max_brightness; set => map_data.max_brightness = value; }

    [ForScripts] public TriggerInfo[] TriggerData { get => map_data.trigger_data; set => map_data.trigger_data = value; }

    public PillarGroupInfo[] StonePillarData { get => map_data.stone_pillar_data; set => map_data.stone_pillar_data = value; }

    /// <summary>All pillars by the number of their object; the groups are put together again when this is set.</summary>
    public Dictionary<int, PillarInfo> StonePillars
    {
        get
        {
            var pillars = new Dictionary<int, PillarInfo>();
            foreach (var pillar in StonePillarData.SelectMany(static group => group.pillars)) pillars[pillar.id] = pillar;
            return pillars;
        }
        set => StonePillarData = [.. value.Values.GroupBy(static pillar => pillar.groupId).Select(static group => new PillarGroupInfo
        {
            groupId = group.Key, pillars = [.. group.DistinctBy(static pillar => pillar.id)]
        })];
    }

    public static int AirShipBuildingID => Settings.AirshipResourceId.ToInt();

    /// <summary>The colour that the scene gave the camera behind the map.</summary>
    public Color DefaultBgColor =>
        _DefaultBgColor == Color.Clear && BgCamera is { } camera ? _DefaultBgColor = camera.Background : _DefaultBgColor;

    Camera? BgCamera => _bgCamera.OrNull() ?? (_bgCamera = Scene.Find("Main Camera/MapBgCamera")?.Get<Camera>());

    public void SetBgCameraColor(Color color)
    {
        if (BgCamera is { } camera) camera.Background = color;
    }

    public bool IsSimpleShowModel() => is_simple_show_model;

    /// <summary>Shows everything on the map in its plainest form, without the labels above it, or as usual.</summary>
    public void SetSimpleShowModel(bool simple)
    {
        if (GUIManager.Instance.HUDController is { } hud)
            hud.Node.SetActive(!simple && MapCameraController.instance.Exists()
                && MapCameraController.instance.InputStatus == MapInputStatus.Normal);
        if (simple == is_simple_show_model) return;
        is_simple_show_model = simple;
        foreach (var data in m_dict_scene_obj_datas.Values.ToArray()) data.SetSimpleShow(simple);
    }
}
