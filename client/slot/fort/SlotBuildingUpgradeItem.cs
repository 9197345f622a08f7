/*
 * Draws one room of a list and animates what has changed since it was last drawn. SetData is the
 * way in: with isInit it drops a running star animation and draws everything at once, otherwise
 * Change compares the new data with the copies in the private fields and picks the animations.
 * Write then sets texts and buttons in both cases. Stars go through RefreshStarItems and Earn,
 * pictures through SetBuildIcon, and Turn hides a panel while its contents are swapped.
 */
namespace Town;

/// <summary>A room in the list: what it is, what it will be, its stars, and the button that adds one.</summary>
public sealed class SlotBuildingUpgradeItem : Component
{
    const float SHRINK = 0.2f;
    const int CHANGE_MS = 500;

    public Node objLeft, objUnfinished, arrow, objFinished, objStarCount, objStageLock, objStarAndLine, lblKeepBuilding,
        objCost, objFinish, objMask;
    public Picture icon, nextIcon, finishedIcon, imgCost, btnUpgrade;
    public Text lblName, lblStarCount, txtStageLock, lblUpgrade, lblUpgradeCost;
    public Node[] imgLines, imgStars;
    public Picture[] imgActiveStars;

    int _index, _stage, _actualStars, _totalStageStar, _totalStars, _damage;
    TplSlotMachineBuilding? _tpl;
    /// <summary>
    /// Set only while a new star is falling. Until it is null again, the button ignores taps and
    /// RefreshStarItems leaves the stars alone.
    /// </summary>
    Sequence? seq_star;

    bool IsSpecial => moduleSlot.IsSpecialBuilding(_tpl!.id);

    bool IsComplete => _actualStars >= _totalStageStar;

    int Stages => _tpl!.starStages.Length;

    protected override void OnCreated()
    {
        btnUpgrade.OnTap(() => { if (seq_star is null) RoomWork.Begin(_index); });
        objMask.OnTap(static () => RoomWork.Say("ui.slot.tips.upgradeotherfirst"));
    }

    public void SetData(int index, bool isInit)
    {
        _index = index;
        _tpl = moduleSlot.GetBuildingTplByIndex(index);
        if (_tpl is null) return;
        var room = moduleSlot.GetBuildingData(_tpl.id);
        if (isInit)
        {
            // Has to be cleared before RefreshStarItems below, which returns at once while
            // seq_star is set.
            seq_star?.Kill();
            seq_star = null;
            lblName.Value = UtilsFunc.I18n(_tpl.nameId);
            imgCost.SetTexture(moduleSlot.GetSymbolIcon(QMConfig.SLOT_SYMBOL_MONEY));
            SetRoom(room);
            Tweens.Kill(objLeft);
            objLeft.LocalScale = Vector3.One;
            RefreshStarItems(isAnim: false);
            RefreshBuildIcons(isAnim: false);
        }
        else Change(room);
        Write(room);
    }

    void SetRoom(RespSlot.Building room)
    {
        _stage = room.actualStage;
        _actualStars = room.actualStars;
        _totalStars = room.totalStars;
        _damage = room.damage;
        _totalStageStar = room.stageStars;
    }

    /// <summary>Shows how the room has changed since it was shown last.</summary>
    void Change(RespSlot.Building room)
    {
        // Worked out before SetRoom overwrites the old values, which IsComplete reads too.
        // hasGrown compares stars less damage: 4 stars with damage 1, then repaired, is 3 against
        // 4 and counts as growth. isMended is true for any change of the damage, up or down.
        bool wasComplete = IsComplete, hasGrown = _totalStars - _damage < room.totalStars - room.damage,
            hasNewStage = _stage != room.actualStage, isMended = _damage != room.damage;
        SetRoom(room);
        // A room that has just become complete, or is complete in a new stage, turns the whole
        // left panel. SwitchLeftPanel redraws stars and pictures itself, hence the return.
        if (!isMended && IsComplete && (hasNewStage || !wasComplete))
        {
            SwitchLeftPanel().Forget();
            return;
        }
        if (isMended || (hasNewStage && (!IsSpecial || hasGrown))) RefreshBuildIcons(isAnim: true);
        RefreshStarItems(hasGrown);
    }

    void Write(RespSlot.Building room)
    {
        // Exactly one of lock, button and finish mark shows. A special room is never locked and
        // stays open even when complete.
        bool isLocked = !IsSpecial && moduleSlot.IsStageLock(room.stage), isOpen = !isLocked && (!IsComplete || IsSpecial);
        lblUpgradeCost.Value = UtilsFunc.Number(moduleSlot.GetCost(_tpl!.id, _damage > 0));
        lblStarCount.Value = $"{_totalStars - _damage}";
        lblUpgrade.Value = UtilsFunc.I18n(_damage > 0 ? "ui.slot.building.repair" : "ui.slot.building.upgrade");
        objStageLock.SetActive(isLocked);
        if (isLocked) txtStageLock.Value = $"{moduleSlot.GetStageLockStarRequirement(room.stage)}";
        btnUpgrade.Node.SetActive(isOpen);
        objCost.SetActive(isOpen);
        objFinish.SetActive(!isLocked && !isOpen);
        objMask.SetActive(RoomWork.IsShut(_tpl));
        RefreshBtnColor();
    }

    public void RefreshBtnColor() =>
        btnUpgrade.SetSpriteTo(!moduleSlot.CanModifyBuilding(_index) ? "unavailable" : _damage > 0 ? "fix" : "upgrade");

    // ---- stars

    void RefreshStarItems(bool isAnim)
    {
        if (seq_star is not null) return;
        objStarAndLine.SetActive(!IsComplete);
        lblKeepBuilding.SetActive(IsComplete && IsSpecial);
        for (int i = 0; i < imgActiveStars.Length; i++)
        {
            var star = imgActiveStars[i];
            var place = imgStars[i];
            Tweens.Kill(star);
            Tweens.Kill(star.Node);
            Tweens.Kill(place);
            place.SetActive(i < _totalStageStar);
            // Line i - 1 leads to star i, so the first star has none: index -1 gives null and is
            // skipped.
            imgLines.ElementAtOrDefault(i - 1)?.SetActive(i < _totalStageStar);
            star.Node.SetActive(i < _actualStars);
            place.LocalScale = star.Node.LocalScale = Vector3.One;
            star.Color = star.Color with { A = 1 };
            // The newest star has index _actualStars - 1, so with 2 stars it is i = 1. When the
            // stage is complete no star falls, because objStarAndLine is hidden.
            if (isAnim && i + 1 == _actualStars && !IsComplete) Earn(star, place);
        }
    }

    /// <summary>Lets a new star fall into its place, which gives a little.</summary>
    void Earn(Picture star, Node place)
    {
        star.Node.LocalScale = new(10);
        star.Color = star.Color with { A = 0 };
        seq_star = Tweens.Sequence(place);
        // The star shrinks from ten times its size within 0.2 seconds, and its place starts to
        // give at that moment.
        seq_star.Insert(0, star.Node.Scale(1, 0.2f).SetEase(Ease.InSine));
        seq_star.Insert(0, star.Fade(1, 0.4f));
        seq_star.Insert(0.2f, place.PunchScale(new(-0.6f), 0.2f));
        seq_star.OnEnd(() => seq_star = null);
    }

    // ---- pictures

    string[] Picture(int stage, bool isDamaged) => [_tpl!.icon[0], ModuleSlot.LookOf(_tpl.icon[1], stage, Stages, isDamaged)];

    /// <summary>The picture of the next stage; for a damaged room, of the one that the repair brings back.</summary>
    string[] Next => Picture(_damage > 0 ? moduleSlot.GetBuildStageByStar(_tpl!.id, _totalStars) : _stage + 1, isDamaged: false);

    void SetBuildIcon()
    {
        // SetData may have set _tpl to null while Turn was waiting.
        if (_tpl is null) return;
        // A damaged room in its last stage still has a next picture, the repaired one. Without
        // damage, Next is used only below the last stage: with 5 stages, stage 3 leads to 4, while
        // stage 4 shows just its own picture.
        bool isLast = _stage >= Stages - 1 && _damage == 0;
        objUnfinished.SetActive(!IsComplete);
        icon.Node.SetActive(!isLast);
        arrow.SetActive(!isLast);
        objFinished.SetActive(IsComplete);
        objStarCount.SetActive(IsComplete);
        icon.SetTexture(Picture(_stage, _damage > 0));
        nextIcon.SetTexture(isLast ? Picture(_stage, isDamaged: false) : Next);
        finishedIcon.SetTexture(Picture(_stage, _damage > 0));
    }

    void RefreshBuildIcons(bool isAnim)
    {
        Tweens.Kill(objUnfinished);
        objUnfinished.LocalScale = Vector3.One;
        if (isAnim) Turn(objUnfinished, SetBuildIcon).Forget();
        else SetBuildIcon();
    }

    Task SwitchLeftPanel() => Turn(objLeft, () =>
    {
        RefreshStarItems(isAnim: false);
        SetBuildIcon();
    });

    /// <summary>Lets a panel shrink, changes it, and lets it grow back.</summary>
    async Task Turn(Node panel, Action change)
    {
        Tweens.Kill(panel);
        await panel.Scale(0, SHRINK).Task;
        // The item may be gone after a wait, so this is checked before it is touched again. The
        // change is made at size 0, where the swap cannot be seen.
        if (!this.Exists()) return;
        change();
        await Delay(CHANGE_MS);
        if (this.Exists()) panel.Scale(1, SHRINK).SetEase(Ease.OutBack);
    }
}
