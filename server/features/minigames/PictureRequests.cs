namespace Town.Server;

static class PictureRequests
{
    /// <summary>Torn pictures that the player has begun to put together. No place of the world gives any yet.</summary>
    [Request("getPictureData")]
    static object GetPictures() => new { list = Array.Empty<RespCommon.PictureData>() };
}
