namespace Town;

public partial class ModuleTemplate
{
    public TplGiftSign[] giftSigns => Sorted<TplGiftSign>();
    public TplAchievement[] achievementTpls => Sorted<TplAchievement>();
    public TplAchievementStage[] achievementStageTpls => Sorted<TplAchievementStage>();
    public TplActivityIllustration[] activityIllustrationTpls => Sorted<TplActivityIllustration>();
    public TplActivityIllustrationLib[] activityIllustrationLibTpls => Sorted<TplActivityIllustrationLib>();
    public TplAdventurerTarget[] adventurerTarget => Sorted<TplAdventurerTarget>();
    public TplAdventurerLevel[] adventurerLevel => Sorted<TplAdventurerLevel>();
    public TplSeasonPassReward[] seasonPassReward => Sorted<TplSeasonPassReward>();
    public TplActivityGiftSign[] activityGiftSign => Sorted<TplActivityGiftSign>();
    public TplComeBackGiftSign[] comeBackGiftSign => Sorted<TplComeBackGiftSign>();
    public TplComeBackGift[] comeBackGift => Sorted<TplComeBackGift>();

    public TplMarathonOrder? GetMarathonOrderTpl(object? key) => Row<TplMarathonOrder>(key);
    public TplActivityGiftSign? GetActivityGiftSignTpl(object? key) => Row<TplActivityGiftSign>(key);
    public TplGiftSign? GetGiftSignTpl(object? key) => Row<TplGiftSign>(key);
    public TplAchievement? GetAchievementTpl(object? key) => Row<TplAchievement>(key);
    public TplAchievementStage? GetAchievementStageTpl(object? key) => Row<TplAchievementStage>(key);
    public TplActivityIllustration? GetActivityIllustrationTpl(object? key) => Row<TplActivityIllustration>(key);
    public TplActivityIllustrationLib? GetActivityIllustrationStageTpl(object? key) => Row<TplActivityIllustrationLib>(key);
    public TplAdventurerLevel? GetAdventurerLevelTpl(object? key) => Row<TplAdventurerLevel>(key);
    public TplAdventurerReward? GetAdventurerRewardTpl(object? key) => Row<TplAdventurerReward>(key);
    public TplAdventurerTarget? GetAdventurerTargetTpl(object? key) => Row<TplAdventurerTarget>(key);
    public TplSeasonPass? GetSeasonPassTpl(object? key) => Row<TplSeasonPass>(key);
    public TplComeBackBase? GetComeBackBaseTpl(object? key) => Row<TplComeBackBase>(key);
    public TplComeBackTask? GetComeBackTaskTpl(object? key) => Row<TplComeBackTask>(key);
}
