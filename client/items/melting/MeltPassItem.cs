/*
 * Draws a slot and its countdown. SetData stores the values and calls Refresh, which works out
 * from them and the clock what is visible; Update repeats Refresh while the slot cools. The slider
 * also serves as memory, as its last value tells Refresh whether to start the effect, to jump or
 * to glide.
 */
namespace Town;

/// <summary>One of the three slots of a melting building: it fills, then it cools down. The player can pay to end that.</summary>
public sealed partial class MeltPassItem : Component
{
    public Slider slider;
    public Node obj_not_full, obj_full;
    public Picture tex_thumb;
    public Text lbl_points, lbl_left_time;
    public Node btn_clear, btn_clear_ad_bg;
    public Image btn_clear_ad;
    public Picture spr_clear_item;
    public Text lbl_clear_cost;

    BaseGameObjectData? building_data_;
    int index_, end_time_;
    float value_;
    bool need_update, can_speedup_, first_show = true;

    public void ResetSliderValue()
    {
        slider.Value = 0;
        first_show = true;
    }

    /// <param name="index">From 0 on.</param>
    /// <param name="value">How full it is, 0 to 1.</param>
    public void SetData(int index, float value, BaseGameObjectData data, int endTime)
    {
        index_ = index;
        value_ = value;
        building_data_ = data;
        end_time_ = endTime;
        if (moduleTpl.GetMapBuildingTpl(data.resource_id) is { } building)
        {
            can_speedup_ = building.composeItemSpeedUpRatio > 0;
            // The fill is turned back into points and rounded: 0.4 of 30 reads 12/30.
            lbl_points.Value = FormattableString.Invariant($"{value * building.meltPoint:0}/{building.meltPoint}");
            ShowPrice(building.composeItemSpeedUpRatio);
            btn_clear.OnTap(can_speedup_ ? () => Clear(building.composeItemSpeedUpRatio).Forget() : null);
            btn_clear_ad.OnTap(can_speedup_ ? WatchAdvert : null);
        }
        Refresh();
    }

    public void Refresh()
    {
        int remain = end_time_ - Now;
        need_update = remain > 0;
        obj_full.SetActive(need_update);
        obj_not_full.SetActive(!need_update);
        btn_clear.SetActive(need_update && can_speedup_);
        bool hasAdvert = need_update && can_speedup_ && moduleAd.CanWatch(QMConfig.AD_LOGIC_MELT, $"{building_data_!.id}");
        btn_clear_ad_bg.SetActive(hasAdvert);
        if (hasAdvert) btn_clear_ad.FillAmount = moduleAd.GetBarValue(QMConfig.AD_LOGIC_MELT);
        // While the slot cools, the slider stays at 1. Afterwards it jumps to the new value from 1
        // or on the first show, and otherwise glides, as from 0.4 to 0.6.
        if (need_update)
        {
            lbl_left_time.Value = UtilsFunc.formatH2M2S2Timer(remain);
            // A partly filled slider means that the slot has just become full. It is set to 1
            // below, so later calls don't start the effect again; a slider at 0 starts none.
            if (slider.Value is > 0 and < 1) ItemMeltView.s_ShowEffect(index_);
            // A glide that is still running would overwrite the 1.
            Tweens.Kill(slider);
            slider.Value = 1;
        }
        else if (first_show || slider.Value == 1) slider.Value = value_;
        else slider.MoveValue(value_, 0.1f);
        first_show = false;
    }

    protected override void Update()
    {
        // first_show stays true until the first Refresh, so a slot that has no building yet is
        // left alone.
        if (!first_show && need_update) Refresh();
    }
}
