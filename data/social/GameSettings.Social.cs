namespace Town;

// Friends, Granny (whom everybody has as a friend), the post, message boards and shared chests.
public partial class GameSettings
{
    /// <summary>The level from which on players can have friends.</summary>
    public int FriendOpenLevel => Number("account.friendOpenLevel") ?? int.MaxValue;

    /// <summary>How many friends a player can have.</summary>
    public int MaxFriendNum => Number("account.MaxFriendNum") ?? 0;

    /// <summary>How many others a player can be asking to be friends, and how many can be asking that player.</summary>
    public int FriendApplyMaxNum => Number("account.friendApplyMaxNum") ?? 0;

    /// <summary>How many friends a player can give a present each day.</summary>
    public int FriendGiftGivingNum => Number("account.friendGiftGivingNum") ?? 0;

    /// <summary>How many presents from friends a player can open each day.</summary>
    public int FriendGiftAccept => Number("account.friendGiftAccept") ?? 0;

    /// <summary>What can be in a present from a friend, from RewardLibTemplate.</summary>
    public string[] FriendGiftRewardIds => Texts("account.friendGiftRewardIds") ?? [];

    /// <summary>How many places for badges there are on the card of a town that is being visited.</summary>
    public int OtherBadgeMaxCount => Number("account.otherBadgeMaxCount") ?? 0;

    // ---- Granny, the friend whom everybody has

    /// <summary>Granny's name (the key of a text), level, experience, town (a map), face, garden (a map) and the garden's level.</summary>
    public string[] NpcFriendInfo => Texts("account.npcFriendInfo") ?? [];

    /// <summary>The badges that Granny wears.</summary>
    public string[] NpcBadgeIds => Texts("account.npcBadgeIds") ?? [];

    /// <summary>The item that Granny sends to players who have helped her.</summary>
    public string NpcThanksItemId => Text("account.npcThanksItemId") ?? "";

    /// <summary>Any text. When it changes, players hear that there is something new in Granny's town.</summary>
    public string NPCHomeMapVersion => Text("account.NPCHomeMapVersion") ?? "";

    // ---- the post and message boards

    /// <summary>The level from which on players get post.</summary>
    public int MailMinLevel => Number("account.mailMinLevel") ?? int.MaxValue;

    /// <summary>For how many seconds the client doesn't ask the server again what hangs on a message board.</summary>
    public int MsgBoardContentCd => Number("account.MsgBoardContentCd") ?? 0;

    /// <summary>Seconds until a player can hang another note on the same message board.</summary>
    public int MsgBoardSetCd => Number("account.MsgBoardSetCd") ?? 0;

    /// <summary>The names of the kinds of words for notes, as keys of texts, in the order of their numbers in MsgBoardTemplate.</summary>
    public string[] MsgBoardWordTypeList => Texts("account.MsgBoardWordTypeList") ?? [];

    // ---- shared chests

    /// <summary>How many parts of shared chests a player can have each day.</summary>
    public int CommonSharedChestReceiveLimit => Number("account.CommonSharedChestReceiveLimit") ?? 3;

    /// <summary>How many parts of shared chests in events a player can have each day.</summary>
    public int ActivitySharedChestReceiveLimit => Number("account.ActivitySharedChestReceiveLimit") ?? 3;

    /// <summary>For how many seconds an arrow at the edge of the screen points at a new pot or chest.</summary>
    public int ChestIndicatorShowDuration => Number("account.ChestIndicatorShowDuration") ?? 30;
}
