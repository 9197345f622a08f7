namespace Town;

/// <summary>What every reply says: which request it answers, and whether that went well.</summary>
/// <remarks>In all messages times are Unix time, and numbers for yes and no are 1 and 0, unless a comment says otherwise. A gId belongs to
/// one thing, a tplId to a row of a table. An itemId beside a mapId is an object on that map, any other one is an item.</remarks>
public class RespBase
{
    public string op = "";
    /// <summary>0: it went well; otherwise one of ErrorCodes.</summary>
    public int err;
}

/// <summary>A reply that is a list.</summary>
public class RespCommonGetData<T> : RespBase
{
    public T[]? data;
}

/// <summary>A reply that is a list, for the requests that call it so.</summary>
public class RespCommonGetList<T> : RespBase
{
    public T[]? list;
}

/// <summary>A reply or push that brings one record.</summary>
public class RespCommonUpdate<T> : RespBase
{
    public T? data;
}

/// <summary>One row of any list of ranks.</summary>
public class UserRankData
{
    /// <summary>The account.</summary>
    public string gId = "";
    public string icon = "", guildId = "", name = "";
    public int rank, score;
}

/// <summary>Holds the records that several replies have in common.</summary>
public partial class RespCommon;
