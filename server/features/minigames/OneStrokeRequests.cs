namespace Town.Server;

/// <summary>Figures to be drawn in one stroke.</summary>
static class OneStrokeRequests
{
    /// <summary>How far the player is with them. No map has any yet.</summary>
    [Request("getOneStrokeData")]
    static object GetFigures() => new { data = Array.Empty<RespCommon.OneStrokeData>() };
}
