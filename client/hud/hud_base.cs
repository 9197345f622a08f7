namespace Town;

/// <summary>
/// A piece of the interface that stands over something on the map. It takes its place when it is filled, and again in the late step of
/// every frame in which the camera or its object has moved: what is placed earlier in a frame trembles.
/// </summary>
public abstract class hud_base : ListeningComponent
{
    public enum HudFollowType { None, ByGameObject, ByWorldPos }

    const int BELOW_EDGE = 300; // how far labels of resources keep from the upper edge
    const float SHRINK = 0.1f, REST = 0.3f;

    /// <summary>Counts the calls to place everything again.</summary>
    internal static int Round;

    protected BaseGameObjectData? targetObj;
    (int, int, float, int, Node?) _seen;
    bool _isLeaving;

    /// <summary>The object that it follows, while there is one.</summary>
    public BaseGameObject? Target => followType == HudFollowType.ByGameObject ? targetObj?.mBaseGameObject : null;

    public Vector3 worldPos { get; set; }

    public HudFollowType followType { get; set; }

    public virtual void UpdatePosition()
    {
        _seen = Sight();
        if (Target is { } live)
            Node.LocalPosition = live.GetUIPosition(adjust: live.m_data.type == OBJECT_TYPE.RESOURCE, is_base: false,
                BELOW_EDGE, is_arrow: false);
        else if (followType == HudFollowType.ByWorldPos && Camera.Main.OrNull() is { } camera)
            Node.LocalPosition = GUIManager.Instance.ScreenPosToUIPos(camera.ToScreen(worldPos));
    }

    public virtual void UpdatePosition(BaseGameObjectData target_obj)
    {
        followType = HudFollowType.ByGameObject;
        targetObj = target_obj;
        UpdatePosition();
    }

    public virtual void UpdatePosition(Vector3 world_pos)
    {
        followType = HudFollowType.ByWorldPos;
        worldPos = world_pos;
        UpdatePosition();
    }

    public virtual void UpdatePosition(Vector2 logic_pos)
    {
        worldPos = new(MapManager.Logic2WorldPos(logic_pos), 0);
        UpdatePosition(worldPos);
    }

    protected override void LateUpdate()
    {
        if (followType != HudFollowType.None && Sight() != _seen) UpdatePosition();
    }

    /// <summary>Everything that its place depends on.</summary>
    (int, int, float, int, Node?) Sight()
    {
        var camera = Camera.Main.OrNull();
        return (Round, camera?.Node.PlaceVersion ?? 0, camera?.UnitsPerPixel ?? 0, Target?.Node.PlaceVersion ?? 0,
            Target?.current_child_obj);
    }

    /// <summary>
    /// Shrinks and goes back to its pool, or goes at once if nobody can see it. It uses the game's timers, because its own routines would
    /// never end if it were switched off meanwhile.
    /// </summary>
    protected void Leave(string bundle, string asset)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        if (!Node.Active) Return();
        else
        {
            Node.ScaleY(0, SHRINK);
            TimerManager.Instance.DelayCallFunc(_ => Return(), REST);
        }

        void Return()
        {
            if (!this.Exists()) return;
            _isLeaving = false;
            Tweens.Kill(Node);
            ObjectPoolManager.Instance.ReturnObject(bundle, asset, Node, is_ui: true);
        }
    }
}
