/*
 * Decides what a tap or a long press on a bed does, and runs the time during which its plant is in
 * the player's hand. OnClick checks the bed's state and opens a panel, opens the tea view or sends
 * a fairy. OnHold leads to OnEdit, which gives an idle plant to TakePlant; that sets isPreview,
 * hands the plant to the map camera and opens the console with its choices. The console's buttons
 * act through the camera, and OnEditEnd clears isPreview and reads the bed's data again.
 */
namespace Town;

// Taps, and the plant in hand.
public partial class BuildPlantCultivationGameObject
{
    const float BAR = 0.3f;

    readonly PooledHud _holdBar = new("MoveBuild");

    static MapCameraController MapCamera => MapCameraController.instance;

    static void Say(string key) => moduleView.ShowStaticTipsWithId(key);

    public override bool AnswersVisitors => true;

    /// <summary>
    /// The order of the checks matters. A plant that a fairy is coming for only gives a tip, and
    /// brambles come before the plant because a bed can have both. An ungrown plant whose stage
    /// time is over needs tea, so it opens GardenBuildView; one still within its time gets the
    /// panel for hurrying.
    /// </summary>
    public override void OnClick()
    {
        // Visitors only get to look: a grown plant shows its panel, and otherwise a name appears,
        // which is the bed's own if no plant row is found.
        if (Viewing)
        {
            if (plant_data is { IsGrown: true }) ShowPanel(HudCField.ShowType.Finished);
            else
                Tell(moduleTpl.GetGardenPlantTpl(plant_data?.plantId) is { } plantRow
                        ? UtilsFunc.I18n(plantRow.nameId)
                        : m_data.DisplayName,
                    $"visit{m_data.id}");
        }
        else if (!m_data.IsFinished) base.OnClick();
        else if (isWaitingCollect) Say("ui.garden.tips.waitcollect");
        else if (hasBramble()) GardenBuildView.Show($"{GetID()}");
        else if (plant_data is not { } plant) ShowPanel(HudCField.ShowType.Empty);
        else if (!plant.IsGrown && Gardening.IsOver(plant.endTime, Now)) GardenBuildView.Show($"{GetID()}");
        else if (!plant.IsGrown) ShowPanel(HudCField.ShowType.Cultivate);
        else if (hasPollen()) CallFairy(plant);
        else ShowPanel(HudCField.ShowType.Finished);
    }

    void CallFairy(RespGarden.PlantData plant)
    {
        // An index of 0 or less counts as no free fairy and ends in the last tip.
        if (!moduleGarden.IsFairyNestUnlocked()) Say("ui.garden.tips.fairy.locked");
        else if (moduleGarden.GetAvailableFairyIndex() is > 0 and var fairy)
        {
            moduleGarden.SendFairyToPollen(plant.gId, fairy, GetLogicPosition() + new Vector2i(3, 0));
            // Updates the bubble at once instead of at the next UpdatePerSecond; it stays hidden
            // while the plant is awaited.
            RefreshPollen();
        }
        else Say("ui.garden.tips.nofairy");
    }

    /// <summary>Picks up the plant or, if there is none, the bed itself.</summary>
    public override void OnHold()
    {
        if (Viewing) return;
        if (field_data is null || plant_data is null) base.OnHold();
        else if (m_data.IsFinished && hasPlant)
        {
            // Has to be set before OnEdit, because TakePlant reads it to decide whether the hold
            // bar appears.
            isFirst = true;
            OnEdit();
        }
    }

    public override void OnEdit()
    {
        if (isWaitingCollect) Say("ui.garden.tips.waitcollect");
        else if (hasBramble()) Say("ui.garden.tips.hasbramble");
        else if (field_data is null || plant_data is null) base.OnEdit();
        else if (m_data.IsFinished && !isPreview)
        {
            // An ungrown plant with an endTime stays put even when that time has passed. One with
            // endTime 0 can be picked up, but the console then refuses to plant it elsewhere, as
            // ok needs a grown plant.
            if (plant_data is { IsGrown: false, endTime: not 0 }) Say("ui.garden.tips.immature");
            else if (MapCamera.InputStatus is not (MapInputStatus.Creating or MapInputStatus.Bomb)) TakePlant(plant_data);
        }
    }

    void TakePlant(RespGarden.PlantData plant)
    {
        string model = moduleGarden.GetPlantResName(plant.gId);
        ShowPanel(HudCField.ShowType.None);
        MapCamera.EditGardenPlant(m_data, plant.gId, model);
        // Set before the next two calls because both read it: ShowPlant then empties the bed and
        // RefreshPollen hides the bubble.
        isPreview = true;
        ShowPlant();
        RefreshPollen();
        if (isFirst) ShowHoldBar();
        // These two are fixed at pick-up, while the console's conditions ask for the bed below and
        // the pollen anew whenever they are evaluated. OnBedChanged still reloads the data during
        // the move, so the plant can vanish or brambles appear; force_quit_condition covers that.
        bool isGrown = plant.IsGrown, isStray = moduleGarden.IsRandomSeed(plant);
        ConsoleView.Show(
            ok: () => MapCamera.RequestMovePlant(false).Forget(),
            cancel: MapCamera.CancelMovePlant,
            store: () => Store(plant),
            ok_condition: () => isGrown && MapCamera.HasBed(),
            ok_unable_tips: isGrown ? "ui.garden.tips.needvalidfield" : "ui.garden.tips.immature",
            store_condition: () => !isStray && !hasPollen(),
            store_unable_tips: isStray ? "ui.garden.tips.randomseed" : "ui.garden.tips.collectpollenfirst",
            sell: () =>
            {
                // The move is cancelled before the sale opens, so the sale doesn't start with the
                // plant still in hand.
                MapCamera.CancelMovePlant();
                GardenSellView.Show(QMConfig.GARDEN_TYPE_PLANT, plant.gId, ShowCoin);
            },
            force_quit_condition: () => MapCamera.InputStatus != MapInputStatus.MovingPlant || plant_data is null
                || moduleGarden.InStorage(plant.gId) || hasBramble());
    }

    void ShowHoldBar()
    {
        _holdBar.Show(this, static bar => bar.Get<MoveBuild>()?.SetProgressBar(), whileEditing: true);
        TimerManager.Instance.DelayCallFunc(_ => _holdBar.Hide(), BAR);
    }

    void ShowCoin() =>
        UIItemAnimationManager.Instance.PlayClaimItemAnim(new BagItemData(ModulePlantTrading.RiftGoldItemId.ToInt()),
            GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false));

    /// <summary>Puts the plant into the storage. If anything would be lost by that, the player is asked first.</summary>
    static void Store(RespGarden.PlantData plant)
    {
        // Past this check an ungrown plant has endTime 0. Without a seed row it just goes back,
        // and with one the player is asked first, with the seed's picture. A grown plant with an
        // endTime still has pollen to give, hence the second question; with endTime 0 it is packed
        // up directly.
        if (!plant.IsGrown && plant.endTime != 0) Refuse("ui.garden.tips.immature");
        else if (!plant.IsGrown && moduleTpl.GetGardenSeedTpl(plant.seedId) is null) MapCamera.CancelMovePlant();
        else if (moduleGarden.IsRandomSeed(plant)) Refuse("ui.garden.tips.randomseed");
        else if (!plant.IsGrown) Ask("immature", moduleTpl.GetGardenSeedTpl(plant.seedId)?.icon);
        else if (plant.endTime != 0) Ask("pollen", moduleTpl.GetGardenPlantTpl(plant.plantId)?.icon);
        else MapCamera.RequestPackUpPlant().Forget();

        static void Refuse(string tip)
        {
            Say(tip);
            MapCamera.CancelMovePlant();
        }

        static void Ask(string what, string[]? picture) =>
            ConfirmView.Show(UtilsFunc.I18n($"ui.garden.{what}.confirm.title"), UtilsFunc.I18n($"ui.garden.{what}.confirm.desc"),
                tex_info: picture, funcOK: () => MapCamera.RequestPackUpPlant().Forget(), funcCancel: MapCamera.CancelMovePlant);
    }

    public override void OnEditEnd(bool cancel)
    {
        // Without a plant in hand it was the bed itself that was being edited.
        if (!isPreview)
        {
            base.OnEditEnd(cancel);
            return;
        }
        // Cleared before SetData, as setting plant_data draws the plant and ShowPlant draws none
        // during a preview. SetData also catches up on plant news that OnPlantChanged ignored
        // meanwhile.
        isPreview = false;
        SetData();
        ShowPlant();
        RefreshPollen();
    }
}
