namespace Town;

/// <summary>A hunting ground on the map: its picture, or a lock, and the time until the hunter is back from there.</summary>
public sealed class AreaItem : Component
{
    public Picture icon;
    public Node imageLock;
    public Text lbTime;

    string _areaId = "", _id = "";

    public string GetAreaId() => _areaId;

    /// <param name="id">The hunter's house.</param>
    public void SetData(string areaId, string id)
    {
        _areaId = areaId;
        _id = id;
        bool isOpen = moduleTimeHunting.IsAreaUnlock(areaId);
        imageLock.SetActive(!isOpen);
        icon.SetTexture(moduleTpl.GetHuntingAreaTpl(areaId)?.icon);
        icon.SetGreyColor(!isOpen);
        Tick();
    }

    public void Tick()
    {
        int left = moduleTimeHunting.HuntIn(_areaId, _id) is { } hunt ? TimeManager.Instance.GetRemainTime(hunt.endTime) : 0;
        lbTime.Node.SetActive(left > 0);
        if (left > 0) lbTime.Value = UtilsFunc.formatH2M2S2Timer(left);
    }
}
