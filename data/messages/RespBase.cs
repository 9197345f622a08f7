namespace Town;

/// <summary>What every reply says: which request it answers, and whether that went well.</summary>
public class RespBase
{
    public string op = "";
    public int err;
}

/// <summary>A reply that is a list.</summary>
public class RespCommonGetData<T> : RespBase
{
    public T[]? data;
}

/// <summary>A reply or push that brings one record.</summary>
public class RespCommonUpdate<T> : RespBase
{
    public T? data;
}

/// <summary>One row of any list of ranks.</summary>
public class UserRankData
{
    public string gId = "", icon = "", guildId = "", name = "";
    public int rank, score;
}

/// <summary>Holds the records that several replies have in common.</summary>
public partial class RespCommon;
