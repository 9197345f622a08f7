/*
 * Remembers which remarks and scenes of companions a player has unlocked and seen, and which
 * things were found on which map. The client reports what it has shown, other code calls Find and
 * UnlockForLevel, and GetMinionData returns all the lists together. Every addition goes through
 * Keep, which leaves out what is already there, so repeated reports and calls do no harm.
 */
namespace Town.Server;

/// <summary>What is saved about companions: the remarks and scenes that the player has seen, and what they have found.</summary>
[Kept("Town.Server.Chatter")]
sealed class Chatter
{
    /// <summary>
    /// Kept per pair: the same remark from another companion is a separate entry.
    /// </summary>
    public List<(string Npc, string Gossip)> said = [];
    public List<(string Map, string Scene)> shown = [];
    public List<(string Map, string Item)> found = [];
    public List<string> gossips = [], scenes = []; // unlocked
}

/// <summary>Remarks and little scenes of companions. Each is shown once.</summary>
static class MinionRequests
{
    [Request<ReqGetMinionData>]
    static RespMinion.MinionInfo GetMinionData(Account account)
    {
        var chatter = account.Get<Chatter>();
        return new()
        {
            gossipInfo = new()
            {
                triggered = [.. chatter.said.Select(static one =>
                    new RespMinion.TriggeredGossip { npcId = one.Npc, gossipId = one.Gossip })],
                unlocked = [.. chatter.gossips.Select(static id => new RespMinion.UnlockedGossip { gossipId = id })]
            },
            interactiveInfo = new()
            {
                triggered = [.. chatter.shown.Select(static one =>
                    new RespMinion.TriggeredInteractive { mapId = one.Map, interactiveId = one.Scene })],
                unlocked = [.. chatter.scenes.Select(static id => new RespMinion.UnlockedInteractive { interactiveId = id })],
                finded = [.. chatter.found.Select(static one => new RespMinion.FindedInteractive { mapId = one.Map, itemId = one.Item })]
            }
        };
    }

    [Request<ReqMinionGossip>]
    static void MinionGossip(Account account, string npcId, string gossipId)
    {
        // Both ids are looked up before anything is stored, so that made-up ones don't end up in
        // the saved list.
        account.Need<TplMinionGossip>(gossipId);
        account.Need<TplNPC>(npcId);
        Keep(account.Get<Chatter>().said, (npcId, gossipId));
    }

    [Request<ReqMinionInteractive>]
    static void MinionInteractive(Account account, string mapId, string interactiveId)
    {
        account.Need<TplMinionInteractive>(interactiveId);
        account.Need<TplMap>(mapId);
        Keep(account.Get<Chatter>().shown, (mapId, interactiveId));
    }

    /// <summary>Notes things that have come out of the fog and that a companion may be curious about.</summary>
    public static void Find(Account account, string mapId, IEnumerable<string> itemIds)
    {
        foreach (string item in itemIds) Keep(account.Get<Chatter>().found, (mapId, item));
    }

    /// <summary>Unlocks the remarks and scenes for which the player's level is now high enough.</summary>
    public static void UnlockForLevel(Account account)
    {
        var chatter = account.Get<Chatter>();
        int level = account.Record.level;
        // Keep has to stand last in the condition, because it adds the id as well as testing it.
        // At level 5 a row with "5" is unlocked and one with "6" waits. As old ids make Keep
        // return false, a second call at the same level pushes nothing, and a jump over several
        // levels catches up on all rows in between.
        foreach (var row in account.Tables.Rows<TplMinionGossip>().Values)
            if (row.unlockLogic == "level" && row.unlockParam.ToInt() <= level && Keep(chatter.gossips, row.id))
                account.Push(new RespMinion.UnlockedGossip { gossipId = row.id });
        foreach (var row in account.Tables.Rows<TplMinionInteractive>().Values)
            if (row.unlockLogic == "level" && row.unlockParam.ToInt() <= level && Keep(chatter.scenes, row.id))
                account.Push(new RespMinion.UnlockedInteractive { interactiveId = row.id });
    }

    /// <summary>
    /// Adds an entry if it is new and returns whether it did. Tuples compare by their values, so an
    /// equal pair counts as the same entry. The list is searched from the start each time and keeps
    /// the order in which things were added.
    /// </summary>
    static bool Keep<T>(List<T> list, T one)
    {
        if (list.Contains(one)) return false;
        list.Add(one);
        return true;
    }
}
