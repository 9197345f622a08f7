namespace Town;

/// <summary>Lets players choose which notices they want, among those that the server offers.</summary>
public sealed class PushNoticeSettingView : LayoutBase
{
    public Node mask, btnClose;
    public GridView gvItems;

    /// <summary>The notices that can be chosen; empty if nothing can send any.</summary>
    public static string[] switchIds => [.. moduleTpl.pushSwitches.Select(static tpl => tpl.id).Where(moduleUser.IsPushFeatureOpen)];

    public static void Show() => Open<PushNoticeSettingView>();

    public override void OnShow()
    {
        string[] ids = switchIds;
        gvItems.Show<PushNoticeItem>(ids.Length, (cell, index) => cell.SetData(ids[index]));
    }

    /// <summary>Marks all notices as seen.</summary>
    public override void OnHide()
    {
        moduleUser.SetPushFeatureChecked();
        moduleUser.DispatchEvent(ModuleUser.EVENT_PUSH_CONFIG_UPDATE);
    }
}

/// <summary>One kind of notice.</summary>
public sealed class PushNoticeItem : Component
{
    public Node btnSwitch, imgOn, isNew;
    public Text lblName;

    public void SetData(string id)
    {
        lblName.Value = UtilsFunc.I18n(moduleTpl.GetPushSwitchTpl(id)?.nameId ?? id);
        imgOn.SetActive(moduleUser.IsPushSwitchOn(id));
        isNew.SetActive(moduleUser.IsNewPushFeature(id));
        btnSwitch.OnTap(() => Switch(id));
    }

    async Task Switch(string id)
    {
        await moduleUser.SetPushSwitch(id, !imgOn.Active);
        if (this.Exists()) imgOn.SetActive(moduleUser.IsPushSwitchOn(id));
    }
}
