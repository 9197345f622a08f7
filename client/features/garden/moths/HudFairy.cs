/*
 * Shows how many trips a moth has left as a label, and its progress with a plant as a bar. SetData
 * stores the record and opens the label; a tap on the scene or outside the node closes it. Garden
 * news only rewrites the count, so a closed label stays closed. What OnEnabled registers,
 * OnDisabled takes back, so the two must stay in step.
 */
namespace Town;

/// <summary>Over a moth: how often it can still set out, and how far it is with a plant.</summary>
public sealed class HudFairy : hud_base
{
    public Node obj_tips, obj_cd;
    public Slider cd_slider;
    public Text txt_fairy_count;

    RespGarden.FairyData? _curFairyData;

    protected override void OnCreated()
    {
        obj_tips.SetActive(false);
        obj_cd.SetActive(false);
    }

    protected override void OnEnabled()
    {
        HUDController.ClosesOutside(Node, Close);
        EventManager.Instance.RegisterEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, OnTouch);
        ZOZire.moduleGarden.RegistListener(ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, OnNews);
    }

    protected override void OnDisabled()
    {
        HUDController.Forget(Node);
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, OnTouch);
        ZOZire.moduleGarden.RemoveListener(ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, OnNews);
    }

    void OnTouch(object?[] all_params) => Close();

    void OnNews(string name, params object?[] news) => RefreshTips();

    void Close() => obj_tips.SetActive(false);

    public void SetData(RespGarden.FairyData? record)
    {
        // Null closes the label but keeps the last record, so later news still has one to count
        // from.
        if (record is not null) _curFairyData = record;
        RefreshTips();
        obj_tips.SetActive(record is not null);
    }

    public void RefreshTips()
    {
        if (_curFairyData is null) Close();
        else txt_fairy_count.Value = $"{_curFairyData.leftCost}/{ModuleTemplate.GetConfigValue("garden.FairyCollectionCount", 0)}";
    }

    /// <param name="value">From 0 to 1.</param>
    /// <param name="endTime">Seconds left; 0: it is done.</param>
    public void SetProgress(float value, float endTime)
    {
        // With 0 seconds left the bar is hidden, though its value is still set.
        obj_cd.SetActive(endTime > 0);
        cd_slider.Value = value;
    }
}
