/*
 * Keeps the clock of a building that eats no feed. Each tick counts a finished piece and begins
 * the next. The counts live in the AnimalData that AnimalDataManager also holds and catches up, so
 * both work on the same numbers.
 */
namespace Town;

/// <summary>A building that works by itself, such as a hive. What it makes waits there.</summary>
[ForBuildings(BuildType.Stamina)]
public sealed class AutoOutputBuilding : BuildGameObject
{
    AnimalData? animal_data;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        SetAnimalData(AnimalDataManager.Instance.GetAnimalData(GetID()));
        animal_data?.ShowOutputs();
    }

    public void SetAnimalData(AnimalData? data) => animal_data = data;

    public override void UpdatePerSecond()
    {
        if (animal_data is not { } work) return;
        if (OutputHuds.Count != work.retain_num) work.ShowOutputs(); // a window hid them
        // The remaining time is 0 for idle work too, so only the start time tells idle from
        // finished.
        if (work.output_start_time < 1 || work.GetRemainTime() > 0) return;
        work.total_output_num++;
        work.retain_num++;
        work.ShowOutputs();
        bool goesOn = work.GetRemainDurability() >= 1 && work.retain_num < work.GetMaxRetainNum();
        // With room for 3 and 2 waiting, this piece fills it, and 0 marks the work as idle.
        work.output_start_time = goesOn ? Now : 0;
    }

    public override void OnClick()
    {
        if (animal_data is { retain_num: > 0 } work)
        {
            if (work.retain_num == work.GetMaxRetainNum()) SoundManager.Instance.PlayEffect("general_confirm");
            UIItemAnimationManager.Instance.cache_world_position = GetHUDWorldPosition(false);
            moduleProduct.PoultryGetOutput(GetID()).Forget();
        }
        else if (animal_data is { output_start_time: >= 1 } busy) ProductInfoView.Show(busy, this);
        else base.OnClick();
    }
}
