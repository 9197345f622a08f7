/*
 * Connects a melting building on the map with ItemMeltView and with its advert bubble. Init and
 * the advert events show or hide the bubble as moduleAd.CanWatch decides, and a tap on it does the
 * same as a tap on the building. IsWorking reports the cooling and also ends an outdated advert
 * offer.
 */
namespace Town;

/// <summary>A building that melts things into others.</summary>
[ForBuildings(BuildType.Melt)]
public sealed class BuildMeltGameObject : BuildGameObject
{
    /// <summary>The bubble that offers an advert to cool it down.</summary>
    readonly PooledHud hud_ad = new("hud_ad");

    string Id => $"{m_data.id}";

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (moduleOtherUser.Viewing) return;
        Listen(moduleAd, ModuleAd.EVENT_AD_STATUS_UPDATE, EventAdUpdate);
        TryInitAdHud();
    }

    void EventAdUpdate(string name, object?[] param)
    {
        // Without arguments the bubble is hidden unchecked; adverts for other purposes are
        // ignored.
        if (param.Length == 0) hud_ad.Hide();
        else if (param[0] is QMConfig.AD_LOGIC_MELT) TryInitAdHud();
    }

    void TryInitAdHud()
    {
        if (!moduleAd.CanWatch(QMConfig.AD_LOGIC_MELT, Id)) hud_ad.Hide();
        else hud_ad.Show(this, bubble =>
        {
            bubble.Get<HudAd>()!.Refresh(HudAd.ShowType.ComposeTime);
            bubble.OnTap(OnClick);
        });
    }

    public override void OnClick()
    {
        MapCameraController.instance.MoveToTarget(m_data, ZoomType.In);
        ItemMeltView.Show(m_data);
    }

    /// <summary>True only while all its slots are cooling down.</summary>
    public override bool IsWorking()
    {
        var melting = MeltDataManager.Instance.GetMeltInfoById(m_data.id);
        // Resets the advert only if it belongs to this building and the latest slot is over: with
        // ends at 100 and 160, from 160 on.
        if (melting.EndTimes.Max() <= Now && moduleAd.GetShowingAdParam(QMConfig.AD_LOGIC_MELT) is [_, var building, ..] && building == Id)
            moduleAd.ResetAdFunction(QMConfig.AD_LOGIC_MELT);
        return melting.IsCooling;
    }
}
