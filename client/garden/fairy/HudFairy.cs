namespace Town;

/// <summary>The bubble over a fairy: how often it can still set out, and how far it is with a plant.</summary>
public sealed class HudFairy : PassingHud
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
        base.OnEnabled();
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_FAIRY_UPDATE, RefreshTips);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        obj_cd.SetActive(false); // the player may have left while it was at work
    }

    protected override Node Label => obj_tips;

    public void SetData(RespGarden.FairyData? record)
    {
        if (record is not null) _curFairyData = record;
        RefreshTips();
        obj_tips.SetActive(record is not null);
    }

    public void RefreshTips()
    {
        if (_curFairyData is null) Close();
        else txt_fairy_count.Value = $"{_curFairyData.leftCost}/{Settings.FairyCollectionCount}";
    }

    /// <param name="value">From 0 to 1.</param>
    /// <param name="secondsLeft">0: it is done.</param>
    public void SetProgress(float value, float secondsLeft)
    {
        obj_cd.SetActive(secondsLeft > 0);
        cd_slider.Value = value;
    }
}
