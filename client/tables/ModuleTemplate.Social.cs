namespace Town;

public partial class ModuleTemplate
{
    public TplMsgBoard[] msgBoard => Sorted<TplMsgBoard>();
    public TplMsgBoardReward[] msgBoardReward => Sorted<TplMsgBoardReward>();

    public TplMsgBoard? GetMsgBoardTpl(object? key) => Row<TplMsgBoard>(key);
    public TplGreetingCard? GetGreetingCard(object? key) => Row<TplGreetingCard>(key);
    public TplMail? GetMailTpl(object? key) => Row<TplMail>(key);
    public TplCameraPicture? GetCameraPicturetTpl(object? key) => Row<TplCameraPicture>(key);

    /// <summary>The reward after this one. After an unknown one comes the first; the last one is followed by itself.</summary>
    /// <param name="peakReward">Whether this is already the last one.</param>
    public TplMsgBoardReward? GetMsgBoardNextRewardTpl(string key, out bool peakReward)
    {
        var rewards = msgBoardReward;
        int next = Array.FindIndex(rewards, reward => reward.id == key) + 1;
        peakReward = next > 0 && next == rewards.Length;
        return peakReward ? rewards[^1] : rewards.ElementAtOrDefault(next);
    }
}
