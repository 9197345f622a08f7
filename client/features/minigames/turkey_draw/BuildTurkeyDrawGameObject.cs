namespace Town;

/// <summary>The building of the painting game, an easel with a blank kite.
/// Once the player has handed one in, a tap shows that kite until the event comes again.</summary>
[ForBuildings(BuildType.TurkeyDraw)]
public sealed class BuildTurkeyDrawGameObject() : BuildWithBubble("hud_turkeydraw_tips", BubbleRule.All,
    (moduleTurkeyDraw, ModuleTurkeyDraw.EVENT_DATA_UPDATE))
{
    protected override bool HasSomethingToDo => moduleTurkeyDraw.CanSubmit(moduleTurkeyDraw.GetTplIdByBuildingId(m_data.resource_id));

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) => [.. base.GetOtherModels(row), .. Paintings.ModelsOf(row)];

    public override void OnClick()
    {
        if (HasSomethingToDo && !moduleOtherUser.Viewing) TurkeyDrawView.Show(m_data.resource_id);
        else if (!m_data.ShowPainting()) base.OnClick();
    }
}

/// <summary>A kite in the air, as the player painted it. A tap shows it close up.</summary>
[ForBuildings(BuildType.TurkeyDrawReward)]
public sealed class BuildTurkeyDrawRewardGameObject : BuildGameObject
{
    /// <summary>The outline of the part that can be tapped, in world units.</summary>
    static readonly Vector2[] Outline = [new(0, 1.7f), new(1, 0.6f), new(0, -1.6f), new(-1, 0.6f)];

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(moduleTurkeyDraw, ModuleTurkeyDraw.EVENT_DATA_UPDATE, HangUp);
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        HangUp();
    }

    /// <summary>Hangs the painted kite on the model, which is only its string.</summary>
    void HangUp()
    {
        if (current_child_obj.OrNull()?.GetBelow<TurkeyDrawRootItem>(inactiveToo: true) is not { } painting
                || moduleTurkeyDraw.GetTplIdByBuildingId(m_data.resource_id) is not { } id)
            return;
        painting.Node.GetOrAdd<Canvas>();
        painting.Node.GetOrAdd<RenderOrderOffset>().Offset = 1;
        painting.Node.GetOrAdd<Shape>().Polygons = [Outline];
        painting.SetData(id, moduleTurkeyDraw.GetContent(id));
        if (render_order != 0) SetRenderSortingOrder(render_order);
    }

    public override bool AnswersVisitors => true;

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) => [.. base.GetOtherModels(row), .. Paintings.ModelsOf(row)];

    public override void OnClick()
    {
        if (!m_data.ShowPainting()) base.OnClick();
    }
}

static class Paintings
{
    public static IEnumerable<string> ModelsOf(TplMapBuilding row)
    {
        if (moduleTpl.GetTurkeyDrawTpl(moduleTpl.GetMapBuildingParamTpl(row.id)?.turkeyDrawId) is { } draw)
            yield return draw.resName;
    }

    /// <returns>Whether there is a painted kite to show.</returns>
    public static bool ShowPainting(this BaseGameObjectData building)
    {
        if (moduleTurkeyDraw.GetTplIdByBuildingId(building.resource_id) is not { } id
                || moduleTurkeyDraw.GetContent(id) is not { Length: > 0 } content)
            return false;
        TurkeyDrawConfirmView.Show(content, id, isConfirm: false);
        return true;
    }
}
