namespace Town.Server;

static class OneStrokeRequests
{
    /// <summary>How far the player is with the figures to be drawn in one stroke. No map has any yet.</summary>
    [Request("getOneStrokeData")]
    static object GetFigures() => new { data = Array.Empty<RespCommon.OneStrokeData>() };
}
