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
    public TplAccountShowAttr? GetAccountShowAttrTpl(object? key) => Row<TplAccountShowAttr>(key);
    public TplPushSwitch? GetPushSwitchTpl(object? key) => Row<TplPushSwitch>(key);
    public TplAccountCostume? GetAccountCostumeTpl(object? key) => Row<TplAccountCostume>(key);
    public TplInputUserTaskShow? GetInputUserTaskShowTpl(object? key) => Row<TplInputUserTaskShow>(key);
    public TplGiftOnline? GetGiftOnlineTpl(object? key) => Row<TplGiftOnline>(key);
    public TplAccountBuff? GetAccountBuffTpl(object? key) => Row<TplAccountBuff>(key);
    public TplRealNameConfirm? GetRealNameConfirmTpl(object? key) => Row<TplRealNameConfirm>(key);
}
