namespace Town.Server;

/// <summary>Players who come from, or go to, another game of the house.</summary>
static class UserFlowRequests
{
    /// <summary>Invitations to other games of the house. There are none.</summary>
    [Request("inputUserGetData")]
    static object GetInvitation() => new { data = new RespInputUserGetData() };
}
