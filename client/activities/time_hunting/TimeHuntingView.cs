/*
 * Shows the areas for one house and opens a tip for the one that is tapped. _lastSelectAreaId
 * holds the area whose tip is open, or "" for none; SelectArea and HideTip change it, and Refresh
 * and UpdatePerSecond touch the tip only while it is set. The lists areas and tipPos run in
 * parallel, and the place in them gives the area id.
 */
namespace Town;

/// <summary>A map of the hunting grounds. A tap on one shows what can be found there.</summary>
public sealed class TimeHuntingView : LayoutBase
{
    public Node bg;
    public AreaItem[] areas;

    /// <summary>Where the tip of each area is shown.</summary>
    public Node[] tipPos;
    public AreaTipItem tipItem;

    string _house = "", _lastSelectAreaId = "";

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData house) => Open<TimeHuntingView>(view => view.SetData($"{house.id}"));

    [Sample("cat-map")] static void ShowSample() => Open<TimeHuntingView>(static view =>
    {
        view.SetData(SAMPLE);
        view.SelectArea("1");
    });

    /// <summary>The hunter's house in the sample world.</summary>
    internal const string SAMPLE = "25351";

    protected override void OnCreated()
    {
        bg.OnTap(HideTip);
        foreach (var area in areas) area.OnTap(() => SelectArea(area.GetAreaId()));
    }

    public override void OnShow()
    {
        HideTip();
        Listen(moduleTimeHunting, ModuleTimeHunting.EVENT_HUNTING_AREA_UNLOCK, Refresh);
        Listen(moduleIndustry, ModuleIndustry.EVENT_INDUSTRY_LEVELUP, Refresh); // its lesson opens above the map
        Listen(moduleTimeHunting, ModuleTimeHunting.EVENT_HUNTING_QUEUE_UPDATE, () =>
        {
            // Only a finished hunt of this house closes the map; other queue changes just redraw
            // it.
            if (moduleTimeHunting.GetQueueByBuilding(_house) is { status: Hunts.FINISHED }) Hide();
            else Refresh();
        });
    }

    public override void OnHide() => MapCameraController.instance.MoveZPosRevert();

    void SetData(string house)
    {
        _house = house;
        Refresh();
    }

    void Refresh()
    {
        for (int i = 0; i < areas.Length; i++) areas[i].SetData($"{i + 1}", _house);
        if (_lastSelectAreaId != "") RefreshAreaTip();
    }

    public override void UpdatePerSecond()
    {
        foreach (var area in areas) area.Tick();
        if (_lastSelectAreaId != "") tipItem.Tick();
    }

    void SelectArea(string areaId)
    {
        // Must be read before HideTip, which clears the field. Tapping area 2 twice thus opens its
        // tip and closes it again.
        bool isSame = _lastSelectAreaId == areaId;
        HideTip();
        if (isSame) return;
        _lastSelectAreaId = areaId;
        RefreshAreaTip();
        // Grows only on a tap. Refresh calls RefreshAreaTip alone, so an update doesn't replay
        // this.
        tipItem.Node.Grow();
    }

    void RefreshAreaTip()
    {
        // Undoes the numbering in Refresh: area "3" is at index 2.
        int index = _lastSelectAreaId.ToInt() - 1;
        tipItem.Node.SetActive(true);
        tipItem.Node.Position = tipPos[index].Position;
        tipItem.SetData(_lastSelectAreaId, _house, isRight: tipPos[index].Position.X < areas[index].Node.Position.X);
    }

    void HideTip()
    {
        _lastSelectAreaId = "";
        tipItem.Node.SetActive(false);
    }
}
