namespace Town.Server;

/// <summary>Test accounts that begin on the maps of later levels, strong enough for everything there and without fog.</summary>
static class PreparedMaps
{
    /// <summary>What triggers the stories in which somebody only says a word about it.</summary>
    static readonly HashSet<string> FirstWords =
    [
        QMConfig.STORY_TRIGGER_TYPE_BUILDALLBUILDINGS, QMConfig.STORY_TRIGGER_TYPE_ENTERMAP_FINISHSTORY,
        QMConfig.STORY_TRIGGER_TYPE_ENTERMAP_FINISHTASK, QMConfig.STORY_TRIGGER_TYPE_FINISHQUESTION,
        QMConfig.STORY_TRIGGER_TYPE_FINISH_BUILDING_QUESTION, QMConfig.STORY_TRIGGER_TYPE_FINISHSCORESUBTASK,
        QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_OPENFOG, QMConfig.STORY_TRIGGER_TYPE_GUILDMINE_STORY,
        QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH, QMConfig.STORY_TRIGGER_TYPE_HUNTFINISHBYID, QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH_ALLID,
        QMConfig.STORY_TRIGGER_TYPE_HUNTFINISH_ALLRESOURCE, QMConfig.STORY_TRIGGER_TYPE_ICEFLOESPASS,
        QMConfig.STORY_TRIGGER_TYPE_ITEMHUNTING_FINISH, QMConfig.STORY_TRIGGER_TYPE_MINEBYID, QMConfig.STORY_TRIGGER_TYPE_OPENCHESTBYID,
        QMConfig.STORY_TRIGGER_TYPE_RECEIVE_ITEM, QMConfig.STORY_TRIGGER_TYPE_SUBMITITEMTONPC
    ];

    [Prepared("gallery")]
    [Prepared("lashwood")]
    static void Lashwood(Account account) => Begin(account, "101");

    [Prepared("cove")]
    static void Cove(Account account) => Begin(account, "102");

    [Prepared("hollow")]
    static void Hollow(Account account) => Begin(account, "103");

    [Prepared("lanterns")]
    [Prepared("kites")]
    static void LanternNight(Account account) => Begin(account, "301");

    [Prepared("moles")]
    static void Moles(Account account) => Begin(account, "302");

    /// <summary>Begins in the attic, which closes after a minute. What is left of its things then waits at home.</summary>
    [Prepared("attic")]
    static void Attic(Account account)
    {
        Begin(account, "201");
        account.Give(Goods.ODD_BUTTON, 14);
        account.Give(Goods.QUILT_PATCH, 9);
        var map = PlayerMap.Of(account, "201");
        map.Info.isEnter = 1;
        map.Info.endTime = account.Now + 60;
    }

    /// <summary>Nobody has said a word yet about what the player does for the first time.</summary>
    /// <param name="mapId">The map on which the account begins.</param>
    [Prepared("voices")]
    static void Voices(Account account, int mapId)
    {
        Begin(account, $"{mapId}");
        (PlayerMap.Home(account).Info.mainActors, PlayerMap.Home(account).Info.followActors) = (["25001", "25005"], ["25002"]);
        var told = account.Get<ToldStories>().status;
        foreach (var row in account.Tables.Sorted<TplStory>().Where(static row => FirstWords.Contains(row.logic) || row.endLogic != ""))
            told.Remove(row.id);
    }

    /// <summary>Lets the player begin on a map that is open and without fog, with full stamina.</summary>
    public static void GoTo(Account account, string mapId)
    {
        account.Record.stamina = account.Record.maxStamina;
        account.Record.currentMapId = mapId;
        var map = PlayerMap.Of(account, mapId);
        map.Info.status = QMConfig.MAP_STATUS_UNLOCK;
        map.LiftFog();
    }

    static void Begin(Account account, string mapId)
    {
        account.GrowTo(15);
        account.Record.currentMapId = mapId;
        account.Record.stamina = 500;
        foreach (string item in new[] { "1002", "1003", "5001", "5301", "5320", "10099" }) account.Give(item, 20);
        account.Give(QMConfig.ITEM_MONEY, 1000);
        Bombs.AirshipComesIn(account, 0);
        var map = PlayerMap.Of(account, mapId);
        map.LiftFog();
    }
}
