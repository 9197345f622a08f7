namespace Town;

/// <summary>A box that is opened with a tap.</summary>
[ForBuildings(BuildType.Box)]
public class BuildBoxGameObject : BuildGameObject
{
    const int READY = -1;
    const float SQUEEZED = 0.9f, SPRING_TIME = 0.3f;

    bool _is_click;

    public override void OnClick()
    {
        if (_is_click) return;
        if (m_data.status != READY)
        {
            base.OnClick();
            return;
        }
        if (Node.GetBelow<SpriteRenderer>()?.Node is not { } model) return;
        _is_click = true;
        var flights = UIItemAnimationManager.Instance;
        (flights.cache_world_position, flights.cache_chest_id) = (GetHUDWorldPosition(false), GetConfigID());
        SoundManager.Instance.PlayEffect("click_chest");
        var scale = model.LocalScale;
        model.LocalScale = scale * SQUEEZED;
        model.Scale(scale, SPRING_TIME).SetEase(Ease.OutBack).OnComplete(() => Open().Forget());
    }

    async Task Open()
    {
        await ZOZire.moduleMap.OpenBuildingBox(GetID());
        _is_click = false;
    }
}
