namespace Town.Server;

/// <summary>Goods of the sample world that prepared accounts have. The game itself finds what it needs in its tables.</summary>
static class Goods
{
    public const string STONE = "1002", APPLES = "1007", CARROTS = "1102", SOIL = "2004", CLOTHES_PEG = "2300", ROPE = "2301",
        DREAM_FLUFF = "2511", LOST_MINUTE = "2512", PLAQUE = "2701", SLEEP_SAND = "2800", SMALL_SAW = "4502", ODD_BUTTON = "5011",
        QUILT_PATCH = "5012";
}
