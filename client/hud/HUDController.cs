namespace Town;

/// <summary>
/// Everything that hangs over the map: prices, waiting times, tips, arrows. Switching its node off hides what belongs to map objects;
/// tips, guide fingers and the tools of placing stand beside it and stay.
/// </summary>
public sealed partial class HUDController : Component
{
    const string LAYOUT = "layout", LAYOUT_INIT = "layout_init";

    /// <summary>Prices and waiting times, tips, talk, guide fingers and the tools of placing.</summary>
    public Node CostPanel, FrontPanel, TalkPanel, GuildPanel;

    hud_worker_info? worker_hud;
    hud_res_hold_info? res_info_hud;
    hud_res_cd_info? hud_res_cd_info;

    public void Init()
    {
        // They belong to the root of the interface, so that they can be seen even while the labels of the map are hidden.
        foreach (var panel in (Node[])[TalkPanel, GuildPanel, FrontPanel]) panel.SetParent(Node.Parent, keepPlace: false);
        FrontPanel.SiblingIndex = Node.SiblingIndex + 1;
        GuildPanel.SiblingIndex = Node.SiblingIndex + 1;
        TalkPanel.SiblingIndex = (Node.Parent?.Find("story_mask") ?? GuildPanel).SiblingIndex + 1; // talk stays bright in a darkened town

        Bring<hud_worker_info>(LAYOUT_INIT, "hud_worker_info", CostPanel, static () => true, piece => worker_hud = piece);
        Bring<hud_res_hold_info>(LAYOUT_INIT, "hud_hold_info", CostPanel, static () => true, piece => res_info_hud = piece);
        Bring<hud_res_cd_info>(LAYOUT_INIT, "hud_res_cd_info", CostPanel, static () => true, piece => hud_res_cd_info = piece);
        foreach (string asset in (string[])["hud_cost_info", "hud_bomb_info", "hud_tips_info"]) // the first tap must not wait for them
            Bring<hud_base>(LAYOUT, asset, CostPanel, static () => false, static _ => { });
    }

    /// <summary>Gets a piece from its pool, switched off. It goes straight back if it is no longer wanted when it arrives.</summary>
    void Bring<T>(string bundle, string asset, Node parent, Func<bool> isWanted, Action<T> ready) where T : Component =>
        ObjectPoolManager.Instance.GetObject(bundle, asset, piece =>
        {
            if (piece is null) return;
            if (!this.Exists() || !isWanted() || piece.Get<T>() is not { } found)
            {
                ObjectPoolManager.Instance.ReturnObject(bundle, asset, piece, is_ui: true);
                return;
            }
            piece.SetParent(parent, keepPlace: false);
            piece.ResetPlace();
            piece.SetActive(false);
            ready(found);
        }, is_ui: true);

    /// <summary>Makes every label take its place again, in the late step of this frame.</summary>
    public void UpdateAllHUD() => hud_base.Round++;

    /// <summary>The height of the menu's counters at the top of the screen, alone and with the discounts that run below them.</summary>
    public const float TOP_ROW = 112, TOP_ROWS = 196;

    /// <summary>Fades a bubble that comes under the counters at the top of the screen: both at once can't be read.</summary>
    public static void FadeUnderCounters(Node bubble)
    {
        const float PLATES = 80, BUBBLE = 110, FADES = 50; // height of the counters, height of the bubble, and how far it fades
        float left = GUIManager.CanvasHeight / 2 - PLATES - BUBBLE + FADES - bubble.LocalPosition.Y;
        bubble.GetOrAdd<AlphaGroup>().Alpha = Math.Clamp(left / FADES, 0, 1);
    }

    /// <summary>Hides everything, because the map is about to go.</summary>
    public void HideAllHUD()
    {
        HideWorkerInfo();
        HideResHoldInfo();
        SetResearchCostInfo(null);
        SetBombCostInfo(null);
        HideResCostInfo(true);
        HideResCDInfo();
        foreach (var piece in hud_float_objects.ToArray().Reverse()) RemoveFloatObj(piece);
        foreach (var target in _dict_offscreen_indicator.Keys.ToArray()) RemoveOffScreenIndicator(target);
    }

    // ---- pieces of which there is only one: they are made once and never given back

    public void SetWorkerInfo(BaseGameObjectData? building_data)
    {
        worker_hud?.SetData(building_data);
    }

    public void HideWorkerInfo() => worker_hud.OrNull()?.SetData(null);

    public void SetResHoldInfo(BaseGameObjectData? res_data) => res_info_hud?.SetData(res_data);

    public void HideResHoldInfo() => res_info_hud.OrNull()?.SetData(null);

    public void SetResCDInfo(BaseGameObjectData res_data)
    {
        HideResCDInfo();
        HideResCostInfo(true);
        hud_res_cd_info?.SetData(res_data);
    }

    /// <summary>Moves the map until all of the card over something that still has to grow back can be seen.</summary>
    public void MakeRoomForResCDInfo(BaseGameObject thing)
    {
        if (hud_res_cd_info.OrNull() is { Node.ActiveSelf: true } card) MapCameraController.instance.MakeRoomFor(thing, card.Room);
    }

    public void HideResCDInfo() => hud_res_cd_info.OrNull()?.Hide();

    /// <summary>The root of what hangs over one building.</summary>
    public Node GetBuildingHudRootByName(string name) => Node.Find(name) ?? MakeRoot(name);

    Node MakeRoot(string name)
    {
        var root = new Node(name, Node) { Layer = Layers.UI };
        root.Rect.Size = Vector2.Zero;
        return root;
    }
}
