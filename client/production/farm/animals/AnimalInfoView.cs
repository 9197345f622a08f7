/*
 * Fits the shared countdown window to one animal: its speed-up item, its research bonus and the
 * call that hurries it.
 */
namespace Town;

/// <summary>What an animal is making now.</summary>
public sealed class AnimalInfoView : AnimalCountdownView
{
    public static void Show(AnimalData data, BuildGameObject animal) => Open<AnimalInfoView>(view =>
    {
        // The animal may be gone when this callback runs; the view then gets no data.
        if (animal.Exists()) view.SetAnimalData(data, animal);
    });

    protected override string HurryItem => $"{AnimalDataManager.SPEED_UP_ITEM_ID}";

    protected override int Bonus =>
        animal_data!.IsSkipResearchCenterBuff()
            ? 0
            : moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_LIVESTOCK);

    protected override Task Hurry(int costType) => moduleProduct.PoultrySpeedup(animal_data!.id, costType);
}
