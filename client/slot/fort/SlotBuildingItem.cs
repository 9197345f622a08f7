/*
 * Shows one room of a fort with a model borrowed from the object pool. SetData ties it to a
 * building, Refresh works out the look from the current record, and RefreshModel swaps the model,
 * which may arrive later; last_id then tells whether it is still wanted. ShowBuildAnimation wraps
 * the server request in tools, sound and shrinking, and isAnim holds back the new look until the
 * room is too small to be seen. Leave has to be called at the end to give the model back.
 */
using System.Collections;

namespace Town;

/// <summary>A room of a fort in the slot machine's event: how it looks now, and what happens when somebody builds or attacks it.</summary>
public sealed class SlotBuildingItem : Component
{
    /// <summary>
    /// SHRINK is in seconds, as tweens take it; ShowBuildAnimation multiplies it by 1000 for Delay,
    /// so 0.3 becomes 300 ms.
    /// </summary>
    const float SCALE = 23 / 100f, SHRINK = 0.3f, TOOLS = 0.25f;
    const int WORK_MS = 700, SORT_MS = 100;

    public Node root_model, obj_damaged, btn_attack;
    public ParticleParentHelper eff_attack, eff_build;

    /// <summary>Seconds until hammer and saw hop to the next place.</summary>
    public float tool_refresh_interval = 0.6f;
    public Node obj_hammer, obj_saw;
    /// <summary>
    /// Used in pairs by one index, so hammer and saw move together. Each needs at least one place,
    /// because MoveTools reads the first even when there is no choice.
    /// </summary>
    public Node[] hammer_spots, saw_spots;

    /// <summary>Whether its tip opens above it.</summary>
    [NonSerialized] public bool tipsIsTop;

    Node? buildingObj;
    /// <summary>
    /// The name of the model wanted last, which may still be on its way; "" means an empty place.
    /// </summary>
    string last_id = "";
    float model_scale = 30, tool_refresh_remain;
    int _index, _randomIndex;
    TplSlotMachineBuilding? _tpl;

    /// <summary>Whether somebody is at work on it.</summary>
    public bool isAnim { get; private set; }

    /// <summary>
    /// Looked up at each use, because the records behind it can be replaced. At home it is the
    /// player's own building, in other views the target's.
    /// </summary>
    RespSlot.Building? Room =>
        _tpl is null ? null
        : SlotMapView.ViewType == SlotMapView.HOME ? moduleSlot.GetBuildingData(_tpl.id)
        : moduleSlot.GetTargetBuildingData(_tpl.id);

    protected override void OnCreated() => Rest();

    /// <summary>
    /// Stops all motion and puts the scales back. Tweens are killed first, or they would go on
    /// changing the scale just set. The tools end at scale zero, hidden until somebody builds.
    /// </summary>
    void Rest()
    {
        StopAllRoutines();
        StopWaiting();
        Tweens.Kill(root_model);
        root_model.LocalScale = Vector3.One;
        eff_attack.Init();
        eff_build.Init();
        eff_build.SetRateOverTimeMultiplier(0);
        foreach (var tool in (Node[])[obj_hammer, obj_saw])
        {
            Tweens.Kill(tool);
            tool.LocalScale = default;
        }
    }

    public void SetData(int index, bool isInit)
    {
        _index = index;
        _tpl = moduleSlot.GetBuildingTplByIndex(index);
        if (isInit) Rest();
        Refresh(forceRefresh: isInit);
    }

    /// <summary>Gives the model back to its pool when the window closes, so that the next visit begins with an empty place.</summary>
    public void Leave()
    {
        Rest();
        RefreshModel("");
    }

    public void Refresh(bool forceRefresh)
    {
        var room = Room;
        model_scale = (_tpl?.baseScale ?? 0) * SCALE;
        btn_attack.SetActive(room is not null && SlotMapView.ViewType == SlotMapView.ATTACK && moduleSlot.GetCurAttackResult() is null);
        // News about the building can come in while it is being built. The old model stays until
        // ShowBuildAnimation forces the change; the attack button above is brought up to date
        // regardless.
        if (isAnim && !forceRefresh) return;
        bool isDamaged = room?.damage > 0;
        RefreshModel(_tpl is null ? "" : ModuleSlot.LookOf(_tpl.resName, room?.actualStage ?? 0, _tpl.starStages.Length, isDamaged));
        obj_damaged.SetActive(isDamaged);
    }

    void RefreshModel(string resName)
    {
        // Even a forced refresh keeps a model that already has the right name.
        if (resName == last_id) return;
        last_id = resName;
        // Walks over a copy, since returning a model can change the children. Scale and layer,
        // which SetModel changed, are put back for the pool's next user, and the node's name
        // serves as the pool key.
        foreach (var old in root_model.Children.ToArray())
        {
            old.LocalScale = Vector3.One;
            old.SetActive(false);
            old.SetLayerRec(Layers.Default);
            ObjectPoolManager.Instance.ReturnObject(old.Name, old.Name, old, is_ui: true);
        }
        buildingObj = null;
        if (resName == "") return;
        ObjectPoolManager.Instance.GetObject(resName, resName, model =>
        {
            if (model is null) return;
            // Another one is wanted by now.
            if (!this.Exists() || !Node.Active || resName != last_id)
                ObjectPoolManager.Instance.ReturnObject(resName, resName, model, is_ui: true);
            else SetModel(model, resName);
        }, is_ui: true);
    }

    /// <summary>Puts a model in place. Models stand on their left corner, but here their middle counts.</summary>
    void SetModel(Node model, string name)
    {
        buildingObj = model;
        model.Name = name;
        model.SetActive(true);
        model.SetLayerRec(Layers.UI);
        model.SetParent(root_model, keepPlace: false);
        // The bubble node's X is taken as the middle, or 0 without one. With a middle at 2 and a
        // scale of 23 the model is moved to -46, which brings its middle to the root's 0.
        float middle = model.GetBelow<ObjHudNode>(inactiveToo: true)?.Node.LocalPosition.X ?? 0;
        model.LocalScale = new(model_scale);
        model.LocalPosition = new(-middle * model_scale, 0, 0);
        PutSign();
        RefreshSort();
        SortLater().Forget();

        async Task SortLater()
        {
            await Delay(SORT_MS); // some parts come a moment later
            if (this.Exists()) RefreshSort();
        }
    }

    /// <summary>Puts the cannon's mark where the model has its place for bubbles.</summary>
    void PutSign()
    {
        if (buildingObj.Exists() && buildingObj.GetBelow<ObjHudNode>(inactiveToo: true) is { } sign)
            btn_attack.Position = sign.Node.Position;
    }

    public void RefreshSort()
    {
        // With a canvas at order 10, pieces get 11, a piece with an offset of 3 gets 14, and the
        // effects are matched to 12. Without a canvas, counting starts from 0.
        int order = (Canvas.Of(Node)?.Order ?? 0) + 1;
        foreach (var piece in root_model.All<Renderer>(inactiveToo: true))
            if (piece is not Canvas) piece.Order = order + (piece.Get<RenderOrderOffset>()?.Offset ?? 0);
        foreach (var effect in (ParticleParentHelper[])[eff_attack, eff_build]) effect.MatchSorting(order + 1);
    }

    // ---- somebody builds

    public async Task ShowBuildAnimation(bool isRepair, Action? onSuccess, Action? onFail)
    {
        if (_tpl is not { } row) return;
        if (isAnim)
        {
            moduleView.ShowStaticTipsWithId("ui.slot.tips.building.inanim");
            return;
        }
        // Must be on before PlayWorkSound starts, whose loop runs only while isAnim is true. It
        // goes off again when the method is left.
        using var building = Meanwhile.On(on => isAnim = on);
        StopAllRoutines();
        StartRoutine(PlayWorkSound());
        SoundManager.Instance.PlayEffect("slot_build_start");
        MoveTools();
        foreach (var tool in (Node[])[obj_hammer, obj_saw]) tool.Scale(1, TOOLS).SetEase(Ease.OutBack);
        eff_build.SetRateOverTimeMultiplier(10);
        eff_build.Play();
        Tweens.Kill(root_model);
        root_model.LocalScale = Vector3.One;
        root_model.Scale(0, SHRINK).SetEase(Ease.InBack);
        bool isBuilt = await Here(isRepair ? moduleSlot.RepairSlotMachineBuilding(row.id) : moduleSlot.UpgradeSlotMachineBuilding(row.id));
        // Comes on top of the wait for the answer, whether it worked or not, so even a quick reply
        // leaves the 0.3 seconds for shrinking.
        await Here(Delay(WORK_MS));
        (isBuilt ? onSuccess : onFail)?.Invoke();
        // Has to be forced, as isAnim is still on. The room is at scale zero now, so nobody sees
        // the models change.
        Refresh(forceRefresh: true);
        foreach (var tool in (Node[])[obj_hammer, obj_saw]) tool.Scale(0, TOOLS).SetEase(Ease.InBack);
        Tweens.Kill(root_model);
        root_model.LocalScale = default;
        root_model.Scale(1, SHRINK).SetEase(Ease.OutBack);
        eff_build.SetRateOverTimeMultiplier(0);
        // PutSign copies a world position, which is only right once the room has grown back to
        // full size.
        await Here(Delay((int)(SHRINK * 1000)));
        PutSign();
    }

    protected override void Update()
    {
        if (isAnim && (tool_refresh_remain -= Clock.Delta) <= 0) MoveTools();
    }

    void MoveTools()
    {
        tool_refresh_remain = tool_refresh_interval;
        int places = Math.Min(hammer_spots.Length, saw_spots.Length);
        // Adds 1 to places - 1 and wraps round: from 2 of 4 places it goes to 3, 0 or 1.
        if (places > 1) _randomIndex = (_randomIndex + Luck.Dice().Next(1, places)) % places; // never the same place twice in a row
        foreach (var (tool, place) in (ReadOnlySpan<(Node, Node)>)[(obj_hammer, hammer_spots[_randomIndex]),
                (obj_saw, saw_spots[_randomIndex])])
        {
            tool.Position = place.Position;
            tool.Rotation = place.Rotation;
        }
    }

    IEnumerator PlayWorkSound()
    {
        // The next round begins only when the last sound has finished, so the sound under way
        // isn't cut off by the end of the work.
        while (isAnim)
        {
            bool hasEnded = false;
            SoundManager.Instance.PlayEffect("slot_build_loop", 100, () => hasEnded = true);
            yield return Wait.Until(() => hasEnded);
        }
    }

    // ---- others come by

    public void ShowAttackAnimation()
    {
        SoundManager.Instance.StopEffect("slot_cannon_drop");
        SoundManager.Instance.PlayEffect("slot_cannon_damage");
        eff_attack.Restart();
        root_model.PunchScale(new(0.15f), 0.2f, vibrato: 0, elasticity: 0);
        Refresh(forceRefresh: true);
    }

    public void OnClick()
    {
        if (SlotMapView.ViewType == SlotMapView.HOME && !isAnim)
            SlotBuildingTipsView.Show(root_model.Position, _index, tipsIsTop, showAs3D: false);
    }
}
