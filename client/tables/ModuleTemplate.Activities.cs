/*
 * Serves the tables of events and long-running goals: sign-in gifts, achievements, albums,
 * comeback offers, adventurer levels and season passes. Plain lookups go through Row, Sorted and
 * Group, while chests and pass pages are worked out by AdventurerChests and PassPages from the
 * same _tables. Achievements are split into stages whose ids hold both the achievement and the
 * stage number, and several methods here depend on that numbering.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplGiftSign[] giftSigns => Sorted<TplGiftSign>();
    public TplAchievement[] achievementTpls => Sorted<TplAchievement>();
    public TplActivityIllustrationLib[] activityIllustrationLibTpls => Sorted<TplActivityIllustrationLib>();
    public TplAdventurerTarget[] adventurerTarget => Sorted<TplAdventurerTarget>();
    public TplAdventurerLevel[] adventurerLevel => Sorted<TplAdventurerLevel>();
    public TplComeBackGiftSign[] comeBackGiftSign => Sorted<TplComeBackGiftSign>();
    public TplComeBackGift[] comeBackGift => Sorted<TplComeBackGift>();

    public TplMarathonOrder? GetMarathonOrderTpl(object? key) => Row<TplMarathonOrder>(key);
    public TplGiftSign? GetGiftSignTpl(object? key) => Row<TplGiftSign>(key);
    public TplAchievement? GetAchievementTpl(object? key) => Row<TplAchievement>(key);
    public TplAchievementStage? GetAchievementStageTpl(object? key) => Row<TplAchievementStage>(key);
    public TplActivityIllustration? GetActivityIllustrationTpl(object? key) => Row<TplActivityIllustration>(key);
    public TplActivityIllustrationLib? GetActivityIllustrationStageTpl(object? key) => Row<TplActivityIllustrationLib>(key);
    public TplAdventurerLevel? GetAdventurerLevelTpl(object? key) => Row<TplAdventurerLevel>(key);
    public TplAdventurerReward? GetAdventurerRewardTpl(object? key) => Row<TplAdventurerReward>(key);
    public TplSeasonPass? GetSeasonPassTpl(object? key) => Row<TplSeasonPass>(key);
    public TplComeBackBase? GetComeBackBaseTpl(object? key) => Row<TplComeBackBase>(key);
    public TplComeBackTask? GetComeBackTaskTpl(object? key) => Row<TplComeBackTask>(key);

    /// <summary>
    /// An unknown group gives an empty array, so callers can loop over the result without a null
    /// check.
    /// </summary>
    public TplActivityGiftSign[] GetActGiftSignByActId(string groupId) =>
        Group<TplActivityGiftSign>(static row => row.groupId, static row => Tables.Order(row.id))[groupId] ?? [];

    /// <summary>
    /// Filters the sorted table, so the days keep its order; the list is new on each call and empty
    /// for an unknown event.
    /// </summary>
    public List<TplComeBackGiftSign> GetComeBackGiftSignTplList(string key) => [.. comeBackGiftSign.Where(day => day.comeBackId == key)];

    /// <summary>All gifts of an event, as if none had been bought yet.</summary>
    public List<TplComeBackGift> GetComeBackGiftTplList(string key)
    {
        // The filter keeps the order of the sorted table. The list is new, but it holds the row
        // objects that the table handed out.
        List<TplComeBackGift> gifts = [.. comeBackGift.Where(gift => gift.comeBackId == key)];
        // The reset acts on those row objects and not on copies made here. Bought counts have to
        // be filled in after this call, since calling it again clears them on the rows it gets.
        gifts.ForEach(static gift => gift.InitBuyTimes());
        return gifts;
    }

    /// <summary>
    /// Goes from the stage to its achId and from there to the achievement. For an unknown stage the
    /// second lookup gets a null key.
    /// </summary>
    public TplAchievement? GetAchievementTplByStageId(object? stageId) => GetAchievementTpl(GetAchievementStageTpl(stageId)?.achId);

    /// <param name="stage">Counted from 0.</param>
    public TplAchievementStage? GetAchievementStageTplById(object? tplId, int stage) =>
        Part<TplAchievementStage>(tplId, stage + 1, per: 100);

    /// <summary>
    /// Sorted by id, so the last element is the highest stage; GetAchievementStageTplByCurr relies
    /// on this when it reads the end of the array.
    /// </summary>
    public TplAchievementStage[] GetAchievementStageTplList(object? key) =>
        Group<TplAchievementStage>(static row => row.achId, static row => Tables.Order(row.id))[key] ?? [];

    /// <summary>The number of the stage that the player is working on, from 1. When all are done, it is one above the last.</summary>
    public int GetAchievementStageTplByCurr(int tplId, long curr)
    {
        // Take achievement 12 with stages 1201, 1202 and 1203 that need 10, 50 and 100. With curr
        // at 10 the first stage is done, because the comparison is strict, and the answer is 2.
        // With curr at 100 all are done and the answer is 4.
        var stages = GetAchievementStageTplList(tplId);
        // Has to come before the last stage is read, which would throw on an empty array.
        if (stages is []) return 1;
        // Undoes the numbering of the ids: stage 1203 of achievement 12 gives 1203 - 1200 = 3.
        int Number(TplAchievementStage stage) => stage.id.ToInt() - tplId * 100;
        // First can't fail here: it runs only when curr is below the count of the last stage, so
        // at least that one matches. The counts must rise with the ids, or a later stage could be
        // reported as done too early.
        return curr < stages[^1].count ? Number(stages.First(stage => curr < stage.count)) : Number(stages[^1]) + 1;
    }

    /// <summary>The entries of an album.</summary>
    public TplActivityIllustrationLib[] GetActivityIllustrationStageList(object? key) =>
        Group<TplActivityIllustrationLib>(static row => row.actId, static row => Tables.Order(row.id))[key] ?? [];

    /// <summary>The album that shows a building.</summary>
    public string? GetActIdByBuildingId(string build_id) =>
        activityIllustrationLibTpls.FirstOrDefault(entry => entry.IsTargetId(build_id))?.actId;

    public int GetCurrLevelMaxScore(int level) => AdventurerChests.Length(_tables, level);

    /// <inheritdoc cref="AdventurerChests.Next"/>
    public AdventurerChests.Chest? GetNextChest(AdventurerLevelData player, int taken) => AdventurerChests.Next(_tables, player, taken);

    public int GetSeasonPassGroupMaxLevelByGroupId(string groupId) => PassPages.Length(_tables, groupId);

    /// <summary>The prizes of the first pages: for each page the free ones, then the golden ones.</summary>
    public TplSeasonPassReward[] GetSeasonPassPages(TplSeasonPass season, int count) =>
        [.. Enumerable.Range(1, Math.Max(0, count))
            .SelectMany(page => new[] { PassPages.Free(_tables, season, page), PassPages.Golden(_tables, season, page) })];
}
