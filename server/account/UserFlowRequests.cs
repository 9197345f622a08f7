namespace Town.Server;

static class UserFlowRequests
{
    /// <summary>Invitations to other games of the house. There are none.</summary>
    [Request("inputUserGetData")]
    static object GetInvitation() => new { data = new RespInputUserGetData() };
}
