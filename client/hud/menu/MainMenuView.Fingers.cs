namespace Town;

// A finger at the button that leads on: to another map, or into the shop.
public partial class MainMenuView
{
    readonly PooledHud ef_finger = new("UIFingerAnim", "uifingeranim"), ef_finger_shop = new("UIFingerAnim", "uifingeranim");

    void ListenForFingers()
    {
        Listen(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI, _ => PointOut());
        Listen(EventConfig.CLEAR_FINGER_ANI, _ => CloseUIFingerAnim(true));
        Listen(EventConfig.CLEAR_FINGER, _ => CloseFingers());
    }

    /// <summary>Points at the map button if what the player wants is on another map, otherwise at the shop.</summary>
    void PointOut()
    {
        if (moduleTask.isNeedFingerAni) CloseUIFingerShopAnim();
        else
        {
            CloseUIFingerAnim(true);
            if (moduleTask.fingerAniBuildingId < 1) CloseUIFingerShopAnim();
        }
        ShowFingers();
    }

    void ShowFingers()
    {
        if (moduleTask.isNeedFingerAni) PointAt(ef_finger, btn_map);
        else if (moduleTask.fingerAniBuildingId >= 1) PointAt(ef_finger_shop, btn_shop);
    }

    void PointAt(PooledHud finger, Node button) => finger.Show(hud => isShow && button.Active ? hud.GuildPanel : null, piece =>
    {
        piece.GetOrAdd<StaysAt>().Follow(button, default); // after a talk the button is still sliding in
        piece.Get<UIFingerAnim>()!.SetShowFinger(UIFingerAnimType.click_top);
    });

    /// <summary>Keeps the finger out of sight while a window lies over its button.</summary>
    protected override void LateUpdate()
    {
        base.LateUpdate();
        (ef_finger.Piece ?? ef_finger_shop.Piece)?.SetActive(!GUIManager.Instance.IsWindowOpen);
    }

    void HideFingers()
    {
        ef_finger.Hide();
        ef_finger_shop.Hide();
        // Either the chapter window points on from here, or there was nothing to point at.
        if (moduleTask.isNeedChapterAni
                || (!moduleTask.isNeedFingerAni && moduleTask.fingerAniBuildingId < 1 && moduleMap.buildData is null))
            return;
        moduleMap.buildData = null;
        moduleTask.ClearNeedFingerAni();
    }

    protected override void CloseFingers()
    {
        CloseUIFingerAnim(true);
        CloseUIFingerShopAnim();
    }

    /// <param name="isNull">Whether to forget the building site that it was about, too.</param>
    void CloseUIFingerAnim(bool isNull)
    {
        if (isNull) moduleMap.buildData = null;
        if (ef_finger.Piece is not null) moduleTask.SetHasNeedFingerAni(false);
        ef_finger.Hide();
    }

    void CloseUIFingerShopAnim()
    {
        if (ef_finger_shop.Piece is not null) moduleTask.fingerAniBuildingId = 0;
        ef_finger_shop.Hide();
    }

    /// <summary>Opens the shop at the building that the finger was about.</summary>
    void OpenShop()
    {
        EventClickScene([]);
        int building = moduleTask.fingerAniBuildingId;
        CloseFingers();
        MarketView.Show(building);
    }

    /// <summary>Opens the chapter window, which goes on pointing out the way.</summary>
    void OpenMaps()
    {
        if (!MapManager.Instance.MayLeave()) return;
        EventClickScene([]);
        CloseUIFingerShopAnim();
        ChapterView.Show(window =>
        {
            if (!moduleTask.isNeedFingerAni) return;
            moduleTask.SetHasNeedChapterAni(true);
            CloseUIFingerAnim(false);
            string map = moduleMap.buildData?.mapId ?? moduleTpl.GetHomeMapId();
            string? chapter = Array.Find(moduleTpl.chapters, row => row.mapIds.Contains(map))?.id;
            window.GotoMap(chapter?.ToInt() ?? MapChapterDataManager.Instance.GetCurChapterID(), map.ToInt(), autoHide: false);
        });
    }
}
