namespace Town.Server;

/// <summary>Torn pictures to be put together.</summary>
static class PictureRequests
{
    /// <summary>Those that the player has begun. No place of the world gives any yet.</summary>
    [Request("getPictureData")]
    static object GetPictures() => new { list = Array.Empty<RespCommon.PictureData>() };
}
