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

    public bool IsHandlingRequest() => false;

    public System.Collections.IEnumerator InitCo() { yield break; }

    public void Destroy() { }

    public void UnRegisterLayoutData() { }
}
