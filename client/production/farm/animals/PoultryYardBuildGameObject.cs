namespace Town;

/// <summary>The nest house, where the eggs of all birds lie in sight. Birds lay only while there is one.</summary>
[ForBuildings(BuildType.Poultryhouse)]
public sealed class PoultryYardBuildGameObject : BuildGameObject
{
    readonly PooledHud hud_eggs = new("hud_poultryyard_eggs");

    /// <summary>How many eggs were shown last.</summary>
    int _eggs = int.MaxValue;

    /// <summary>The only nest house on the map; null for none.</summary>
    public static PoultryYardBuildGameObject? Instance { get; private set; }

    /// <summary>Whether there is one, and no ruin.</summary>
    public static bool IsBuilt => Instance.OrNull() is { m_data.IsFinished: true };

    static AnimalDataManager Animals => AnimalDataManager.Instance;

    static bool Viewing => moduleOtherUser.Viewing;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        if (Viewing) return;
        Instance = this;
        Animals.RefreshPoultryYardList();
        UpdateEggsInfo();
    }

    public override void Clear()
    {
        foreach (var slot in Slots) slot.SetEgg(-1, this);
        base.Clear();
        if (Instance == this) Instance = null;
    }

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        Animals.UpdatePoultryOutputPerSecond();
    }

    public override void OnModelRecycle()
    {
        foreach (var slot in Slots) slot.SetEgg(-1, this); // they lie in the model that goes back to its pool
        base.OnModelRecycle();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        UpdateEggsInfo();
    }

    List<PoultryyardSlot> Slots => current_child_obj.OrNull()?.All<PoultryyardSlot>(inactiveToo: true) ?? [];

    public void UpdateEggsInfo()
    {
        var eggs = Animals.GetPoultryYardList();
        foreach (var slot in Slots) slot.SetEgg(slot.slot_index < eggs.Count ? eggs[slot.slot_index] : -1, this);
        if (eggs.Count > _eggs) SoundManager.Instance.PlayEffect("item_finish");
        _eggs = eggs.Count;
        if (Viewing) return;
        if (eggs.Count == 0 && hud_eggs.Piece is { } emptied) QuickTaps.IgnoreTapsBehind(emptied);
        if (eggs.Count == 0 || m_data.IsInFog()) hud_eggs.Hide();
        else if (hud_eggs.Piece is { } bubble) Fill(bubble);
        else hud_eggs.Show(this, Fill);
    }

    void Fill(Node bubble)
    {
        bubble.Get<HudPoultryyardEggs>()!.lbl_max_text.Node.SetActive(Animals.IsPoultryYardFull());
        bubble.OnTap(OnClick);
    }

    public override void OnClick()
    {
        if (Animals.GetPoultryYardList().Count == 0) PoultryyardInfoView.Show(this);
        else Collect().Forget();
    }

    async Task Collect()
    {
        UIItemAnimationManager.Instance.cache_world_position = new(MapManager.Logic2WorldPos(GetLogicPosition()), 0);
        if (await moduleProduct.PoultryGetEggs()) SoundManager.Instance.PlayEffect("poultry_yard_claim");
    }

    public override bool CanStore => Animals.GetPoultryYardList().Count == 0 && base.CanStore;
}

/// <summary>The bubble over a nest house with eggs.</summary>
public sealed class HudPoultryyardEggs : Component { public Text lbl_max_text; }

/// <summary>A place for an egg, in the model of the nest house.</summary>
public sealed class PoultryyardSlot : Component
{
    /// <summary>Which of the eggs lies here.</summary>
    public int slot_index;

    readonly PooledPiece _egg = new();

    /// <param name="id">The kind of bird; below 0 for none.</param>
    public void SetEgg(int id, BaseGameObject yard) =>
        _egg.Show(id < 0 ? "" : $"m_b_egg_{id}", () => this.Exists() && yard.Exists() ? Node : null, egg =>
        {
            foreach (var piece in egg.All<RenderOrderOffset>(inactiveToo: true))
                piece.Offset = Get<RenderOrderOffset>()?.Offset ?? slot_index + 2;
            yard.SetRenderStyle(yard.RenderStyle, forceUpdate: true);
            yard.SetHideModel(yard.IsHideModel());
            yard.SetRenderSortingOrder(yard.m_data.GetSortingOrder());
            egg.Grow();
        });
}
