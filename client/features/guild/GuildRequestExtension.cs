namespace Town;

/// <summary>How far a member's request for goods is.</summary>
public static class GuildRequestExtension
{
    /// <summary>Null for what nobody can ask for any more.</summary>
    public static TplGuildResRequest? GetTpl(this RespCommon.GuildResReqInfo request) =>
        ZOZire.moduleTpl.GetGuildResRequestTpl(request.resRequestId);

    public static bool IsOpen(this RespCommon.GuildResReqInfo request) => request.GetTpl() is { } row && request.resRequestNum < row.count;
}
