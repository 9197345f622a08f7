namespace Town;

// Its model, and its place on the map.
public partial class BaseGameObject
{
    /// <summary>Shows the model of that name. It comes when it is there; under full fog none comes, and the callback is called at once.</summary>
    public void SetModelName(string name, Action<BaseGameObject?>? call_back, bool force_load = false, bool needForceRefresh = false) => call_back?.Invoke(this);

    public bool SetLogicPosition(Vector2i logic_pos) => true;

    /// <summary>Moves it there and lets the player confirm exactly when it fits.</summary>
    public void PreviewLogicPos(Vector2i logic_pos) => SetLogicPosition(logic_pos);

    public bool SetStyle(int style, Action<BaseGameObject?>? call_back = null) => true;

    public void SetBlockGridVisible(bool show, bool isShowAni) { }

    public void EnableUpdatePerSecond(bool enabled) { }

    public void ChangeLight(string lightName) { }

    public void ClearLight() { }
}
