/*
 * Gives typed access to the account tables, such as levels, badges, costumes, push switches and
 * online gifts. Whole tables come from Sorted, single rows from Row by their key, and rows that
 * share a field from Group, indexed by the shared value. Single rows and groups can be null, so
 * callers have to check before they use them.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplAccountLevel[] accountlevels => Sorted<TplAccountLevel>();
    public TplAccountBadge[] accountBadges => Sorted<TplAccountBadge>();
    public TplAccountIcon[] accountIcons => Sorted<TplAccountIcon>();
    public TplAccountShowAttr[] accountShowAttrs => Sorted<TplAccountShowAttr>();
    public TplPushSwitch[] pushSwitches => Sorted<TplPushSwitch>();
    public TplAccountCostume[] accountCostume => Sorted<TplAccountCostume>();
    public TplRealNameConfirmHoliday[] realNameConfirmHoliday => Sorted<TplRealNameConfirmHoliday>();

    public TplAccountLevel? GetAccountLevelTpl(object? key) => Row<TplAccountLevel>(key);
    public TplAccountBadge? GetAccountBadgeTpl(object? key) => Row<TplAccountBadge>(key);
    public TplAccountIcon? GetAccountIconTpl(object? key) => Row<TplAccountIcon>(key);
    public TplPushSwitch? GetPushSwitchTpl(object? key) => Row<TplPushSwitch>(key);
    public TplAccountCostume? GetAccountCostumeTpl(object? key) => Row<TplAccountCostume>(key);
    public TplAccountBuff? GetAccountBuffTpl(object? key) => Row<TplAccountBuff>(key);
    public TplRealNameConfirm? GetRealNameConfirmTpl(object? key) => Row<TplRealNameConfirm>(key);

    /// <summary>The level that opens a place for a badge; 0 when none does.</summary>
    public int GetUnlockBadgeSlotLevel(int index) => accountlevels.FirstOrDefault(level => level.showBadgeNum == index + 1)?.level ?? 0;

    /// <summary>
    /// The appended 0 is the answer for an empty table, where Max alone would throw.
    /// </summary>
    public int GetMaxBadgeShowNum() => accountlevels.Select(static level => level.showBadgeNum).Append(0).Max();

    /// <summary>
    /// Null, not an empty array, when no costume belongs to the role.
    /// </summary>
    public TplAccountCostume[]? GetCostumeListByRoleId(string roleId) =>
        Group<TplAccountCostume>(static row => row.roleId, static row => Tables.Order(row.id))[roleId];

    /// <summary>All gifts in the order in which they open. They are sorted by their ids as text,
    /// so these should be of equal length.</summary>
    public List<TplGiftOnline> GetAllGiftOnlineTpls() =>
        [.. Rows<TplGiftOnline>().Values.OrderBy(static gift => gift.id, StringComparer.Ordinal)];

    /// <summary>
    /// The tasks of one game, sorted by taskId; null when the game has none.
    /// </summary>
    public TplInputUserTaskShow[]? GetInputUserTaskShowTplsByGameId(string gameId) =>
        Group<TplInputUserTaskShow>(static row => row.gameId, static row => row.taskId)[gameId];

    /// <summary>
    /// A value of 0 means that the event has no variants and its key is the bare logic. Otherwise
    /// the number is glued on without a separator: logic "level" with value 5 looks for the row
    /// "level5".
    /// </summary>
    public TplAdjustCustomEvent? GetAdjustCustomEventTpl(string logic, int value) =>
        Row<TplAdjustCustomEvent>(value == 0 ? logic : $"{logic}{value}");
}
