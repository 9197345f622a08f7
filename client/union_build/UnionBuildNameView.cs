using System.Globalization;

namespace Town;

/// <summary>A plaque with the names of those who built. It can be kept as a picture, or shown to others.</summary>
public sealed class UnionBuildNameView : LayoutBase
{
    const float FLASH = 1;

    public Node mask, btnCapture, btnShare;
    public Text txtTitle, txtSub, txtTime;
    public Text[] txtNames;

    /// <summary>The flash.</summary>
    public Image imageShot;

    /// <summary>Whether the names are on their way.</summary>
    bool _isWaiting;

    /// <param name="gid">The player's own copy.</param>
    public static void Show(TplItem itemTpl, string gid) =>
        Open<UnionBuildNameView>(view => view._SetData(itemTpl, gid).Forget(), about: gid);

    [Sample("plaque")] static void ShowSample() => Show(moduleTpl.GetItemTpl("2701")!, "Item-2701");

    protected override void OnCreated()
    {
        btnCapture.OnTap(() => Shoot(done => moduleSDK.ScreenShot(result =>
        {
            done();
            if (result == "ok") moduleView.ShowStaticTipsWithId("ui.card.saveshot", HUDController.NEWS);
        }, isForMap: false, isCurrentPosition: true, null)));
        btnShare.OnTap(() => Shoot(static done => moduleSDK.ScreenShotAndShareToFacebook(done, isForMap: false, isCurrentPosition: true)));
    }

    public override void OnHide()
    {
        ShowButtons(true);
        Tweens.Kill(imageShot);
        imageShot.Node.SetActive(false);
    }

    async Task _SetData(TplItem item, string gid)
    {
        if (_isWaiting) return;
        using var waiting = Meanwhile.On(on => _isWaiting = on);
        txtTitle.Value = UtilsFunc.I18n(item.nameId1);
        foreach (var text in txtNames.Append(txtSub).Append(txtTime)) text.Value = "";
        string building = item.buildId;
        if (await Here(moduleUnionBuild.GetUnionBuildNameList(building, gid)) is not { } names) return;
        txtSub.Value = UtilsFunc.I18n(item.nameId2, Share(names.rank, names.totalNum));
        txtTime.Value = UtilsFunc.I18n(item.nameId3,
            UtilsFunc.I18n(moduleTpl.GetMapBuildingTpl(building)?.nameId ?? ""),
            DateOf(names.finishTime, TimeZoneInfo.Local.BaseUtcOffset));
        foreach (var (text, name) in txtNames.Zip(names.nameList ?? [])) text.Value = name;
    }

    /// <summary>The share of the town that the player outshines: nearly all for the first of many helpers, 60 % for the last.</summary>
    public static string Share(int rank, int total) =>
        rank < 1 || total < 1 ? UtilsFunc.Percent(0, "0.0") : UtilsFunc.Percent((rank * -0.4f / total + 1) * 100, "0.00");

    public static string DateOf(int time, TimeSpan offset) =>
        (DateTime.UnixEpoch.AddSeconds(time) + offset).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    // ---- pictures

    void ShowButtons(bool isShown)
    {
        btnCapture.SetActive(isShown);
        btnShare.SetActive(isShown);
    }

    /// <summary>Takes a picture of the plaque, without the buttons.</summary>
    void Shoot(Action<Action> take)
    {
        ShowButtons(false);
        take(() =>
        {
            if (!isShow) return;
            ShowButtons(true);
            Tweens.Kill(imageShot);
            imageShot.Color = Color.White;
            imageShot.Node.SetActive(true);
            imageShot.Fade(0, FLASH).OnComplete(() => imageShot.Node.SetActive(false));
        });
    }
}
