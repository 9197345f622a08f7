using System.Collections;

namespace Town;

/// <summary>The finger that shows the player where to tap. There is only one: if it points elsewhere, it leaves its old place.</summary>
public sealed class GuideArrow : Component
{
    const int OVER_THE_MAP = 9, OVER_WINDOWS = 6000;
    const float AUTO_HIDE = 4;

    /// <summary>The finger lies beside its target, not on it: turned by this angle in degrees, and this far from the middle.</summary>
    const float LEANS = 50, BESIDE = 22;

    static readonly Vector3 _initPos = new(-72, 0, 0), AboveGoods = new(0, 56, 0);
    static readonly Color Pointed = new(1, 0.9f, 0, 0.8f);

    public Node RootTransform;
    public Animator finger;

    BaseGameObject? follow_obj;
    LayoutBase? _window;
    Vector3 world_pos;
    bool needFollowWorldPos;

    public static GuideArrow? Instance => GUIManager.Instance.guideArrow;

    /// <summary>Whether it leads to something that the player wants. A reminder of the order board doesn't count.</summary>
    public static bool IsLeading => Instance is { Node.Active: true } && !moduleMap.isShowOrderBoardGuideArrow;

    /// <summary>The thing on the map at which it points now.</summary>
    public static BaseGameObject? Target => Instance is { Node.Active: true } arrow ? arrow.follow_obj.OrNull() : null;

    /// <summary>The thing at which it points, if that lies here. A tap here is meant for it, whatever stands in front.</summary>
    public static BaseGameObject? TargetAt(Vector2 position) =>
        Target is { } thing && MapManager.IsUnder(thing, new(position, 0)) ? thing : null;

    /// <param name="needOffset">Whether the finger lies on the point itself, not beside it.</param>
    /// <param name="needMove">Whether the camera moves there.</param>
    /// <param name="needHide">Whether any touch takes it away. Otherwise it stays if a reminder of the order board is due.</param>
    public static void Show(BaseGameObject target, bool needOffset, bool needMove, bool needHide)
    {
        if (Instance is not { } arrow) return;
        arrow.Begin(OVER_THE_MAP, needOffset, needHide);
        arrow.follow_obj = target;
        arrow.Follow();
        target.SetRenderStyle(OBJ_RENDER_STYLE.HIGHLIGHTED);
        target.SetHighlightColor(Pointed);
        if (needMove) MapCameraController.instance.TweenCameraPos(target.GetCenterWorldPos(), null, ZoomType.Stay);
    }

    /// <summary>Points at a place of the interface.</summary>
    /// <param name="window">The window with that place; null for the main menu.</param>
    public static void Show(Vector3 position, bool autoHide, bool needOffset, LayoutBase? window = null)
    {
        if (Instance is not { } arrow) return;
        arrow.Begin(OVER_WINDOWS, needOffset, needHide: true);
        arrow._window = window;
        arrow.Node.LocalPosition = position;
        arrow.Lean(UIFingerAnimType.click_top, position.X > 0 ? 1 : -1); // there is room above, and towards the middle
        if (autoHide) arrow.StartRoutine(arrow.HideLater());
    }

    public static void ShowWorldPos(Vector3 worldPos, bool autoHide, bool needOffset)
    {
        if (Instance is not { } arrow) return;
        arrow.Begin(OVER_THE_MAP, needOffset, needHide: true);
        arrow.needFollowWorldPos = true;
        arrow.world_pos = worldPos;
        arrow.Follow();
        if (autoHide) arrow.StartRoutine(arrow.HideLater());
    }

    public static void Hide()
    {
        if (Instance is not { } arrow) return;
        arrow.Node.SetActive(false);
        moduleMap.isShowOrderBoardGuideArrow = false;
        moduleMap.SetLastClickTime();
        ClearCacheData();
    }

    /// <summary>Forgets what it points at.</summary>
    public static void ClearCacheData()
    {
        if (Instance is not { } arrow) return;
        if (arrow.follow_obj.Exists()) arrow.follow_obj.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        arrow.follow_obj = null;
        arrow.needFollowWorldPos = false;
        arrow.RootTransform.LocalPosition = _initPos;
    }

    void Begin(int order, bool needOffset, bool needHide)
    {
        ClearCacheData();
        RootTransform.LocalPosition = needOffset ? default : _initPos;
        _window = null;
        RootTransform.SetActive(true);
        Node.SetActive(true);
        StopAllRoutines();
        Node.Get<Canvas>()!.Order = order;
        Lean(UIFingerAnimType.click_bottom, 1);
        moduleMap.isClickHide = needHide;
    }

    /// <param name="side">1 to come from the lower right or the upper left, -1 to come from the other side.</param>
    void Lean(UIFingerAnimType gesture, int side)
    {
        finger.Play($"{gesture}", 0);
        finger.Node.LocalAngles = new(0, 0, side * LEANS);
        finger.Node.LocalPosition = new Vector3(gesture == UIFingerAnimType.click_top ? -side * BESIDE : side * BESIDE, 0, 0) - _initPos;
    }

    /// <summary>Hides it while something covers its target, or while somebody talks. If it points into a window, it goes with that.
    /// </summary>
    protected override void LateUpdate()
    {
        if (_window is { isShow: false })
        {
            Hide();
            return;
        }
        Follow();
        bool isOnMap = follow_obj.Exists() || needFollowWorldPos;
        RootTransform.SetActive(GUIManager.Instance.OverMap.FirstOrDefault() == _window
            && StoryDataManager.Instance.GetCurrentStory()?.IsTalking() != true
            && !(isOnMap && Node.LocalPosition.Y > GUIManager.CanvasHeight / 2 - HUDController.TOP_ROW));
    }

    void Follow()
    {
        if (follow_obj.Exists()) Node.LocalPosition = PlaceAt(follow_obj);
        if (needFollowWorldPos) Node.LocalPosition = GUIManager.Instance.World2UIPostion(world_pos);
    }

    /// <summary>Where its tip belongs: on the goods that wait at a building, or on the thing itself.</summary>
    static Vector3 PlaceAt(BaseGameObject thing) =>
        thing is BuildGameObject { HasGoods: true }
            ? thing.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false) + AboveGoods
            : GUIManager.Instance.World2UIPostion(thing.Tip);

    IEnumerator HideLater()
    {
        yield return Wait.Seconds(AUTO_HIDE);
        Node.SetActive(false);
        ClearCacheData();
    }
}
