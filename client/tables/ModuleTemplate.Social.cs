namespace Town;

public partial class ModuleTemplate
{
    public TplMsgBoard[] msgBoard => Sorted<TplMsgBoard>();
    public TplMsgBoardReward[] msgBoardReward => Sorted<TplMsgBoardReward>();

    public TplMsgBoard? GetMsgBoardTpl(object? key) => Row<TplMsgBoard>(key);
    public TplMsgBoardSystem? GetMsgBoardSystemTpl(object? key) => Row<TplMsgBoardSystem>(key);
    public TplMsgBoardReward? GetMsgBoardRewardTpl(object? key) => Row<TplMsgBoardReward>(key);
    public TplGreetingCard? GetGreetingCard(object? key) => Row<TplGreetingCard>(key);
    public TplMail? GetMailTpl(object? key) => Row<TplMail>(key);
    public TplCameraPicture? GetCameraPicturetTpl(object? key) => Row<TplCameraPicture>(key);
}
