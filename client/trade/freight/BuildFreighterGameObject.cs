using System.Collections;

namespace Town;

/// <summary>The freight pier with up to three ships. Each has a model of its own, which lies at its dock, sails out,
/// and faces the other way when it comes home.</summary>
[ForBuildings(BuildType.Freighter)]
public sealed class BuildFreighterGameObject : BuildGameObject
{
    const int DOCKS = 3, ARRIVAL = 4, TURNS = 3; // ARRIVAL: seconds after its return in which a ship is still shown coming in
    const float SAILS = 3, FADES = 1;

    readonly PooledHud hud_shiphelp_tips = new("hud_shiphelp_tips"), hud_shipreward_tips = new("hud_shipreward_tips");
    readonly Dock[] _docks = [new(), new(), new()];

    enum ShipAnimation { none, stayIn, stayOut, outSide, inbound, outbound }

    /// <summary>A ship, where it lies, and where it sails to.</summary>
    sealed class Dock
    {
        public Node? place, terminus;
        public readonly PooledPiece ship = new();
        public ShipAnimation state;
        public Routine? sailing;
    }

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        OnShip(ModuleFreighter.EVENT_SHIP_REFRESH, index => SetResModel(index));
        OnShip(ModuleFreighter.EVENT_SHIP_UNLOCK, index => SetResModel(index));
        OnShip(ModuleFreighter.EVENT_ORDER_REFRESH, ShowCrates);
        OnShip(ModuleFreighter.EVENT_ORDER_DONE, index => PlayShipAnimation(ShipAnimation.outbound, index));
        OnShip(ModuleFreighter.EVENT_SHIP_BACK, index => SetResModel(index, arrives: true));
        Listen(EventConfig.EVEMT_SHIPHELP_TIP_UPDATE, RefreshBubbles);
        Listen(EventConfig.EVENT_SHIPREWARE_TIP_UPDATE, RefreshBubbles);
        Listen(EventConfig.EVENT_CRANE_PLAYANIM, _OnCranePlayAnim);
        Listen(EventConfig.BAG_INFO_UPDATE, () =>
        {
            if (MapManager.Instance.IsSimpleShowModel()) return;
            for (int i = 0; i < DOCKS; i++) ShowCrates(i);
        });
        foreach (var bubble in (PooledHud[])[hud_shiphelp_tips, hud_shipreward_tips])
            bubble.Show(this, piece =>
            {
                piece.OnTap(OnClick);
                RefreshBubbles();
            });
    }

    void OnShip(string name, Action<int> heard) => Listen(moduleFreighter, name, (_, args) =>
    {
        if (args is [int index, ..] && index is >= 0 and < DOCKS) heard(index);
    });

    /// <summary>Shows at most one bubble: at home for rewards or for thanks to send, on a visit for help that the host needs.</summary>
    void RefreshBubbles()
    {
        bool hasReward = !moduleOtherUser.Viewing && moduleFreighter.GetHasReward();
        hud_shipreward_tips.Piece?.SetActive(hasReward);
        Crates.ShowReason(hud_shiphelp_tips.Piece);
        hud_shiphelp_tips.Piece?.SetActive(!hasReward
            && (moduleOtherUser.Viewing ? moduleOtherUser.GetFreighterNeedHelp() : moduleFreighter.GetIsSendAllThanksLetter()));
    }

    public override bool AnswersVisitors => true;

    public override void OnClick()
    {
        string? refusal = !moduleOtherUser.Viewing ? null
            : !moduleFreighter.GetFreighterIsOpen() ? "ui.freighter.needopen"
            : !moduleOtherUser.GetIsShowOtherFreighterView() ? "ui.help.noneed"
            : null;
        if (refusal is not null) Tell(UtilsFunc.I18n(refusal), "default", GetHUDWorldPosition(false));
        else FreighterOrderView.Show();
    }

    /// <summary>Does nothing: the pier can't be moved.</summary>
    public override void OnEdit() { }

    // ---- ships come and go with their models

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        foreach (var place in current_child_obj!.All<ObjFreighterNode>(inactiveToo: true)) _docks[place.dock].place = place.Node;
        foreach (var end in current_child_obj!.All<ObjShipTerminusNode>(inactiveToo: true)) _docks[end.dock].terminus = end.Node;
        for (int i = 0; i < DOCKS; i++) SetResModel(i);
    }

    public override void OnModelRecycle()
    {
        base.OnModelRecycle();
        ReturnShips();
    }

    public override void Clear()
    {
        ReturnShips(); // they hang in the model that goes back to its pool
        base.Clear();
    }

    void ReturnShips()
    {
        foreach (var dock in _docks) Return(dock);
    }

    static void Return(Dock dock)
    {
        dock.sailing?.Stop();
        if (dock.ship.Piece is { } ship)
        {
            Tweens.Kill(ship);
            foreach (var sprite in ship.All<SpriteRenderer>(inactiveToo: true)) SetAlpha(sprite, 1);
        }
        dock.ship.Hide();
        dock.state = ShipAnimation.none;
        dock.sailing = null;
    }

    void SetResModel(int index, bool arrives = false)
    {
        var dock = _docks[index];
        Return(dock);
        if (dock.place.Exists()) dock.ship.Show(moduleFreighter.GetModelName(index), () => dock.place, _ =>
        {
            if (arrives) PlayShipAnimation(ShipAnimation.inbound, index);
            else RefreshShipAnimationState(index);
            ShowCrates(index);
        });
    }

    void RefreshShipAnimationState(int index)
    {
        if (moduleFreighter.GetFreighterDataByIdx(index) is not { } ship) return;
        int now = Now;
        PlayShipAnimation(ship.status == FreighterData.RETURNED && now < ship.cdTime + ARRIVAL
            ? ShipAnimation.inbound
            : ship.status switch
            {
                FreighterData.LOADING => ShipAnimation.stayIn,
                FreighterData.AWAY => ShipAnimation.outSide,
                _ => ShipAnimation.stayOut
            }, index);
    }

    void PlayShipAnimation(ShipAnimation state, int index)
    {
        var dock = _docks[index];
        if (dock.ship.Piece is not { } ship || dock.state == state) return;
        dock.state = state;
        dock.sailing?.Stop();
        Tweens.Kill(ship);
        ship.SetActive(state != ShipAnimation.outSide);
        bool sails = state is ShipAnimation.inbound or ShipAnimation.outbound;
        ship.GetBelow<ObjFreighterEffectNode>(inactiveToo: true)?.ShowEffect(stop: !sails);
        dock.sailing = sails ? StartRoutine(Sail(dock, ship, index, isHomeward: state == ShipAnimation.inbound)) : null;
        if (!sails) ship.LocalPosition = default;
        SetRenderSortingOrder(render_order);
    }

    /// <summary>Moves a ship out to sea or back home. Far out it fades into the haze.</summary>
    IEnumerator Sail(Dock dock, Node ship, int index, bool isHomeward)
    {
        var far = (dock.terminus?.LocalPosition ?? default) - dock.place!.LocalPosition;
        var sprites = ship.All<SpriteRenderer>(inactiveToo: true);
        ship.LocalPosition = isHomeward ? far : default;
        ship.LocalMove(isHomeward ? default : far, SAILS).SetEase(isHomeward ? Ease.OutSine : Ease.InSine);
        SoundManager.Instance.PlayEffect("ferry_horn");
        foreach (var sprite in sprites) SetAlpha(sprite, isHomeward ? 0 : 1);
        if (!isHomeward) yield return Wait.Seconds(SAILS - FADES);
        for (float passed = 0; passed < FADES; passed += Clock.Delta)
        {
            foreach (var sprite in sprites) SetAlpha(sprite, isHomeward ? passed / FADES : 1 - passed / FADES);
            yield return null;
        }
        foreach (var sprite in sprites) SetAlpha(sprite, isHomeward ? 1 : 0);
        if (isHomeward) yield return Wait.Seconds(SAILS - FADES);
        ship.GetBelow<ObjFreighterEffectNode>(inactiveToo: true)?.ShowEffect(stop: true);
        ship.SetActive(isHomeward);
        if (isHomeward) ShowCrates(index);
    }

    static void SetAlpha(SpriteRenderer sprite, float alpha) => sprite.Color = sprite.Color with { A = alpha };

    // ---- crates on deck

    /// <summary>Shows the crates that are loaded, those that could be, and those that came home and are still full.</summary>
    void ShowCrates(int index)
    {
        if (_docks[index].ship.Piece is not { } ship || moduleFreighter.GetFreighterDataByIdx(index) is not { } data) return;
        int help = moduleOtherUser.Viewing ? moduleOtherUser.GetHelpIdxByFreighterIdx(index) : -1;
        bool isLoading = data.status == FreighterData.LOADING, isBack = data.status == FreighterData.RETURNED;
        foreach (var box in ship.All<ObjFreighterBoxNode>(inactiveToo: true))
        {
            int i = box.place;
            bool isFilled = data.progress.Contains(i),
                isThere = data.order?.ElementAtOrDefault(i) is { } crate && moduleItem.GetItemCount(crate.itemId) >= crate.num;
            box.whole_box.SetActive(isLoading && help == -1 && isFilled);
            box.half_box.SetActive(isBack && !isFilled);
            box.tick.SetActive(isLoading && (moduleOtherUser.Viewing ? help == i : !isFilled && isThere));
        }
        SetRenderSortingOrder(render_order);
    }

    /// <summary>Sets the cranes working. Both are driven by the same wheel.</summary>
    void _OnCranePlayAnim()
    {
        if (moduleFreighter.GetCraneStatus().Count > 0) PlayAnimation("work", TURNS).Forget();
        moduleFreighter.ClearCraneStatus();
    }
}

/// <summary>The place where a ship lies.</summary>
public sealed class ObjFreighterNode : Component { public int dock; }

/// <summary>The point out at sea where a ship sails to, and where it comes back from.</summary>
public sealed class ObjShipTerminusNode : Component { public int dock; }

/// <summary>The place of a crate on a ship: loaded, come home, or marked because its goods are at hand.</summary>
public sealed class ObjFreighterBoxNode : Component
{
    /// <summary>The number of the place, counted from the far end.</summary>
    public int place;
    public Node whole_box, half_box, tick;
}

/// <summary>The water around a ship.</summary>
public sealed class ObjFreighterEffectNode : Component
{
    public Node ripple_effect, wave_effect;

    /// <param name="stop">Whether the ship lies still.</param>
    public void ShowEffect(bool stop)
    {
        ripple_effect.SetActive(stop);
        wave_effect.SetActive(!stop);
    }
}
