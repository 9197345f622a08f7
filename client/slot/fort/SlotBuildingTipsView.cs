/*
 * Shows a bubble over one room and keeps it current while it is open. Show opens the layout and
 * runs SetData, which stores the room's index and direction, starts the opening animation, fills
 * in the contents through Refresh and arranges the sections. OnShow wires the taps and the two
 * module events that call Refresh again. ShowAnim and HideAnim both go through Play, whose _isAnim
 * flag makes the bubble ignore taps until the animation is over.
 */
namespace Town;

/// <summary>A bubble at a room of the player's fort: its stars, what the next one costs, and the button for it.</summary>
public sealed class SlotBuildingTipsView : LayoutBase
{
    const float GROW = 0.15f;

    public Node mask;
    public AlphaGroup trans_root;

    /// <summary>The part that is placed at the room.</summary>
    public Node tips_obj;
    public Node obj_unfinished, obj_stars, obj_line, obj_stagelock, obj_totalStars, obj_finished, obj_btn;
    public Picture img_cost;
    public Text txt_cost, txt_stagelock, txt_totalStars;
    public Node[] bg_stars, active_stars;
    public Picture btn_upgrade, btn_repair;

    int _index;
    bool _isAnim, _isTop;

    /// <summary>The sections in the order in which they are read, from top to bottom.</summary>
    Node[] Sections => [obj_stars, obj_totalStars, obj_line, obj_unfinished, obj_finished, obj_stagelock];

    /// <summary>
    /// With _isTop the root is mirrored vertically, so the bubble grows the other way. Each section
    /// gets the same scale to undo the mirroring for its own contents.
    /// </summary>
    Vector3 Upright => new(1, _isTop ? -1 : 1, 1);

    /// <param name="isTop">Whether it opens upwards.</param>
    public static void Show(Vector3 pos, int index, bool isTop, bool showAs3D) =>
        Open<SlotBuildingTipsView>(view => view.SetData(pos, index, isTop), showAs3D);

    [Sample("room")]
    static void ShowInFort()
    {
        SlotMapView.Show(SlotMapView.HOME);
        Show(default, 1, isTop: false, showAs3D: false);
    }

    public override void OnShow()
    {
        mask.OnTap(() => { if (!_isAnim) HideAnim(null); });
        obj_btn.OnTap(() => { if (!_isAnim) RoomWork.Begin(_index, HideAnim); });
        Listen(moduleSlot, ModuleSlot.EVENT_BUILDING_UPDATE, Refresh);
        Listen(moduleSlot, ModuleSlot.EVENT_BASE_UPDATE, Refresh);
    }

    public void SetData(Vector3 pos, int index, bool isTop)
    {
        // Both fields have to be set first: ShowAnim reads _isTop through Upright, and Refresh
        // looks the room up by _index.
        _index = index;
        _isTop = isTop;
        ShowAnim();
        Refresh();
        tips_obj.Position = pos;
        var sections = Sections;
        foreach (var section in sections) section.LocalScale = Upright; // what is turned over twice stands upright
        // Calling SetAsLast on one section after another leaves them in the order of the loop. The
        // mirrored root turns that order round, so it is reversed beforehand and obj_stars still
        // comes out on top.
        foreach (var section in isTop ? sections.Reverse() : sections) section.SetAsLast();
    }

    public void ShowAnim() => Play(default, Upright, 0, 1, null);

    /// <param name="callback">Runs at once, while the bubble is still closing.</param>
    public void HideAnim(Action? callback)
    {
        callback?.Invoke();
        Play(Upright, default, 1, 0, Hide);
    }

    void Play(Vector3 from, Vector3 to, float alpha, float alphaEnd, Action? end)
    {
        var node = trans_root.Node;
        // The scale runs on the node and the fade on the group, so both have to be stopped before
        // new ones start.
        Tweens.Kill(node);
        Tweens.Kill(trans_root);
        _isAnim = true;
        node.LocalScale = from;
        trans_root.Alpha = alpha;
        node.Scale(to, GROW);
        trans_root.Fade(alphaEnd, GROW).OnComplete(() =>
        {
            _isAnim = false;
            end?.Invoke();
        });
    }

    public void Refresh()
    {
        if (moduleSlot.GetBuildingTplByIndex(_index) is not { } row) return;
        var room = moduleSlot.GetBuildingData(row.id);
        // A locked room never counts as complete, so it shows its stars and the lock but neither
        // obj_unfinished nor obj_finished. A special room is never locked, and when complete it
        // shows obj_unfinished along with its total.
        bool isSpecial = moduleSlot.IsSpecialBuilding(row.id), isLocked = !isSpecial && moduleSlot.IsStageLock(room.stage),
            isComplete = !isLocked && room.actualStars >= room.stageStars;
        obj_stars.SetActive(!isComplete);
        obj_line.SetActive(true);
        obj_totalStars.SetActive(isComplete);
        obj_unfinished.SetActive(!isLocked && (!isComplete || isSpecial));
        obj_finished.SetActive(isComplete && !isSpecial);
        obj_stagelock.SetActive(isLocked);
        img_cost.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
        txt_cost.Value = UtilsFunc.Number(moduleSlot.GetCost(row.id, room.damage > 0));
        txt_totalStars.Value = $"{room.totalStars - room.damage}";
        if (isLocked) txt_stagelock.Value = $"{moduleSlot.GetStageLockStarRequirement(room.stage)}";
        for (int i = 0; i < bg_stars.Length; i++)
        {
            // With stageStars 3 and actualStars 2, three places show and two are lit. active_stars
            // needs at least as many entries as bg_stars.
            bg_stars[i].SetActive(i < room.stageStars);
            active_stars[i].SetActive(i < room.actualStars);
        }
        btn_upgrade.Node.SetActive(room.damage == 0);
        btn_repair.Node.SetActive(room.damage > 0);
        foreach (var face in (Picture[])[btn_upgrade, btn_repair]) face.SetSpriteTo(moduleSlot.CanModifyBuilding(_index) ? "on" : "off");
    }
}
