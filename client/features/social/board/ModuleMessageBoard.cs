namespace Town;

/// <summary>Messages between towns.</summary>
public sealed class ModuleMessageBoard : ModuleBase
{
    public const string MSGBOARD_LIKE_UPDATE = nameof(MSGBOARD_LIKE_UPDATE), MSGBOARD_LIKE_CONTENT = nameof(MSGBOARD_LIKE_CONTENT), MSGBOARD_REWARD_UPDATE = nameof(MSGBOARD_REWARD_UPDATE);

    [Unbuilt] public RespGetMsgBoardBaseData? GetMsgBoardBaseData() => null;

    /// <summary>The player has seen how many new likes there are.</summary>
    public void ClearMsgBoardNewCount() => GetMsgBoardBaseData()?.addLiked = 0;
}
