/*
 * Lays a bird's eggs into the list that all birds share in AnimalDataManager, so retain_num isn't
 * raised here. The nest house's tick reaches UpdateOutputPerSecond through the manager, bird by
 * bird in order of gId. An earlier bird can thus take the last place.
 */
namespace Town;

/// <summary>A bird. It lays into the nest house as long as there is room. The nest house updates all birds once a second.</summary>
[ForBuildings(BuildType.Poultry)]
public sealed class PoultryBuildGameObject : LivestockBuildGameObject
{
    /// <summary>
    /// Stays empty because the inherited version would count the same egg into retain_num.
    /// </summary>
    public override void UpdatePerSecond() { }

    public void UpdateOutputPerSecond()
    {
        if (animal_data is not { } bird || IsPaused) return;
        CheckGoldModel();
        CheckFindFeed();
        // While the nest house is full the start time stays, so a finished egg is laid once there
        // is room.
        if (bird.GetRemainTime() != 0 || bird.output_start_time < 1 || AnimalDataManager.Instance.IsPoultryYardFull()) return;
        bird.total_output_num++;
        bird.output_start_time = 0;
        SoundManager.Instance.PlayEffect("egg");
        AnimalDataManager.Instance.AddPoultryYard(bird.resource_id);
        // Without feed, or when worn out, the start time stays 0 and the bird rests.
        if (bird.GetRemainDurability() >= 1) bird.EatAndBegin(Now);
    }

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) => [.. base.GetOtherModels(row), $"m_b_egg_{row.id}"];

    public override void OnClick()
    {
        if (animal_data is { } bird)
        {
            if (bird.output_start_time > 0 && bird.GetRemainTime() > 0)
            {
                GUIManager.Instance.HideLayout(LayoutType.PoultryyardFullView);
                AnimalInfoView.Show(bird, this);
            }
            else if (bird.output_start_time > 0 && !PoultryYardBuildGameObject.IsBuilt)
                Tell(UtilsFunc.I18n("ui.poultryyard.ruin"), "ui.poultryyard.ruin");
            else if (bird.output_start_time > 0) PoultryyardFullView.Show(this);
            else if (IsGoldChest()) Collect(static id => moduleProduct.PoultryGetGold(id));
            else AskForFeed();
        }
        Speak();
    }
}
