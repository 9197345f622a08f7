namespace Town;

/// <summary>What a member's request for goods asks for, and whether it is still open.</summary>
public static class GuildRequestExtension
{
    /// <summary>The row of the requested goods; null if they can't be requested any more.</summary>
    public static TplGuildResRequest? GetTpl(this RespCommon.GuildResReqInfo request) =>
        moduleTpl.GetGuildResRequestTpl(request.resRequestId);

    public static bool IsOpen(this RespCommon.GuildResReqInfo request) => request.GetTpl() is { } row && request.resRequestNum < row.count;
}
