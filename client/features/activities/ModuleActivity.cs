namespace Town;

/// <summary>When which event runs.</summary>
public sealed partial class ModuleActivity : ModuleBase
{
    public bool CheckScoreActivityReward(bool isClick, bool isUpdate) => false;

    public bool CheckScoreActivityStart() => false;

    public bool CheckActivityOpenStory() => false;

    public bool CheckShowPayPreferential() => false;

    public bool CheckActivityRewardShow() => false;
}
