namespace Town;

/// <summary>Achievements and adventure levels.</summary>
public sealed partial class ModuleAchievement : ModuleBase
{
    /// <summary>Its windows may come by themselves.</summary>
    public void SetWindowPopStatus(bool allowed) { }

    public void CheckAchievementDone() { }
}
