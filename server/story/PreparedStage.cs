/*
 * Prepares an account in one pass: the home map and three others lose their fog and get the same
 * actors, then the home map's unfinished buildings are completed and two more are added already
 * finished.
 */
namespace Town.Server;

/// <summary>Test accounts for stories: maps without fog, and a town in which every house stands.</summary>
static class PreparedStage
{
    [Prepared("stage")]
    static void Build(Account account)
    {
        var town = PlayerMap.Home(account);
        foreach (var map in (PlayerMap[])[town, PlayerMap.Of(account, "101"), PlayerMap.Of(account, "102"), PlayerMap.Of(account, "103")])
        {
            map.LiftFog();
            map.Info.mainActors = ["25001", "25005"];
            map.Info.followActors = ["25002"];
        }
        account.GrowTo(15);
        town.Finish(town.Objects.Where(static item => item.resourceType == QMConfig.MAPITEM_TYPE_BUILD && !item.IsFinished));
        Place("2030001", 90, 90);
        Place("2010002", 66, 90);
        account.Give(QMConfig.ITEM_MONEY, 500);

        void Place(string building, int x, int y)
        {
            // A position is one number that counts cells row by row, so on a map 100 wide, x 66
            // and y 90 give 9066.
            var house = town.New(building, x + y * town.File.Layout.width);
            house.status = Construction.FINISHED;
            town.Keep(house);
        }
    }
}
