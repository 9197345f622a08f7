namespace Town;

/// <summary>What it costs to light a bomb that lies on the map, or that it is free.</summary>
public sealed class hud_bomb_cost_info : hud_base
{
    const float GROW = 0.1f;

    public Node costPart, freePart;
    public Text lbl_cost;

    /// <param name="select_obj">Not used: there is only one bomb.</param>
    public void SetData(BaseGameObjectData? target_obj, BaseGameObjectData? select_obj)
    {
        Node.SetActive(target_obj is not null);
        if (target_obj is null) return;
        HUDController.CloseOnPressOutside(Node, () =>
        {
            if (targetObj?.mBaseGameObject is BuildBombStaticGameObject bomb) bomb.IsSelectObj = false;
        });
        Node.OnTap(() => MapManager.Instance.OnClickSceneObj(target_obj.mBaseGameObject, show_nearby: true, ignore_story: false));
        int cost = BuildBombStaticGameObject.BombOf(target_obj.resource_id)?.costNum ?? 0;
        costPart.SetActive(cost > 0);
        freePart.SetActive(cost <= 0);
        lbl_cost.Value = $"{cost}";
        UpdatePosition(target_obj);
        Tweens.Kill(Node);
        Node.LocalScale = new(1, 0, 1);
        Node.ScaleY(1, GROW);
    }

    public void Hide()
    {
        HUDController.Forget(Node);
        Leave("layout", "hud_bomb_info");
    }
}
