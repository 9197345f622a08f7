namespace Town.Player;

public sealed class Player
{
    public int UserId { get; set; }
    public int Exp { get; set; }
    public int Level { get; set; }
    public int GoldNum { get; set; }
    public int GemNum { get; set; }
    public int PowerNum { get; set; }
    public int PowerRefreshTime { get; set; }
    public int CurrentMap { get; set; }
    public string UserName { get; set; } = "";

    /// <summary>How much stamina came or went, to be shown; 0 for nothing.</summary>
    public int ChangePower { get; set; }

    public int Code { get; set; }
}

public sealed class SingleUse
{
    public int BuyPowerCount { get; set; }
    public int BombUnlock { get; set; }
}

public sealed class PackageItem
{
    public int ItemId { get; set; }

    /// <summary>0 when the item is gone.</summary>
    public int Count { get; set; }

    public int CreatedAt { get; set; }
}

public sealed class Package
{
    public List<PackageItem> PackageItemLists { get; set; } = [];
}

/// <summary>An amount of an item or a building, or of a seed or a plant, whose ids are below zero.</summary>
public sealed class StructIDNum
{
    public int ItemId { get; set; }
    public int ItemNum { get; set; }

    /// <summary>Empty or null unless the reward is a buff of the guild mine.</summary>
    public string? GMineBuffId { get; set; }

    /// <summary>Whether a buff of the guild mine added this reward.</summary>
    public bool GMineBuffDrop { get; set; }
}

/// <summary>What flies out when something was earned.</summary>
public sealed class DropOut
{
    public List<StructIDNum> ItemDrops { get; set; } = [];
    public int Type { get; set; }
}

public sealed class FeedbackMessage
{
    public int Id { get; set; }
    public int FromId { get; set; }

    /// <summary>1 when the support wrote it, 0 when the player did.</summary>
    public int ToId { get; set; }

    public string Content { get; set; } = "";
    public int Timestamp { get; set; }
}

public sealed class FeedbackList
{
    public int TotalCount { get; set; }
    public List<FeedbackMessage> FeedbackMessages { get; set; } = [];
}

[ForScripts]
public sealed class NewFeedbackMessage
{
    public int NewMessageCount { get; set; }
}

public sealed class Prize
{
    public int Id { get; set; }
    public int ResourceId { get; set; }
    public int Count { get; set; }
}

[ForScripts]
public sealed class PrizeList
{
    public List<Prize> Prizes { get; set; } = [];
}

[ForScripts]
public sealed class SignInInfo
{
    public int TotalDays { get; set; }
    public int SignStatus { get; set; }
    public int LoopId { get; set; }
    public int NextSignTime { get; set; }
}

[ForScripts]
public sealed class SocketResponse
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
}

[ForScripts]
public sealed class LoginProToBuf
{
    public int UserId { get; set; }
}

[ForScripts]
public sealed class Tick
{
    public int tick { get; set; }
}
