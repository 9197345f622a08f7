namespace Town;

/// <summary>Opens and closes all windows, one request after the other.</summary>
public sealed partial class GUIManager
{
    public static GUIManager Instance { get; } = new();

    public readonly Queue<object> gui_request_queue = new();

    /// <summary>Windows stand below the first, those with models in them below the second.</summary>
    public Node? ugui_cache_root, m_3d_canvas;

    /// <summary>Null before the windows exist.</summary>
    public HUDController? HUDController;

    /// <summary>Sees the windows.</summary>
    public Camera? m_ui_camera;

    /// <summary>The canvas is always as high as this, however large the window.</summary>
    public const float CanvasHeight = 1080;

    /// <summary>From pixels to points of the canvas, whose origin is its middle.</summary>
    public Vector3 ScreenPosToUIPos(Vector3 screen_pos) => (screen_pos - new Vector3(Screen.Width, Screen.Height, 0) / 2) * (CanvasHeight / Screen.Height);

    public bool IsHandlingRequest() => false;

    public System.Collections.IEnumerator InitCo() { yield break; }

    public void Destroy() { }

    public void UnRegisterLayoutData() { }

    /// <summary>The menu that belongs to the present map.</summary>
    public LayoutType MainMenuType => LayoutType.MainMenuView;

    public void ShowMainMenu() { }

    public void HideAllOtherMainMenu() { }

    public void ShowLayout(LayoutType type, Action<LayoutBase>? call_back = null) { }

    /// <summary>Nothing happens when it isn't open.</summary>
    public void HideLayout(LayoutType type) { }
}
