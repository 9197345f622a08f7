/*
 * Gives an empty board its first notes, and lets townspeople renew their own notes and like those
 * of players. Look calls Begin when it finds no notes; later, ComeBy goes over the shared boards
 * for one person at a time. It changes no note itself but asks with the requests that HangUp and
 * Like answer, so their checks apply.
 */
namespace Town.Server;

// What neighbours write, and when they come by to read.
static partial class MessageBoard
{
    const int FIRST_LOOK = 120, LOOKS_AGAIN = 1800, NEW_NOTE = 6 * HOUR;

    static void Begin(Account account, string mapId, string itemId)
    {
        var world = account.World;
        var notes = NotesOn(world, ObjectKey.Of(mapId, itemId));
        foreach (var row in account.Tables.Sorted<TplMsgBoardSystem>().Where(row => row.mapId == mapId && row.itemId == itemId).Take(1))
            notes.Add(new() { playerId = QMConfig.ACCOUNT_NPC, msg = row.msg, time = account.Now, likedBy = [.. Townsfolk(world, 3)] });
        // Invent reads the list that grows here, so each neighbour avoids the sentences of those
        // before. Neighbour 0 starts with one like, neighbour 1 with two.
        for (int who = 0; who < MsgBoardContent.PLACES - 1; who++)
            notes.Add(new()
            {
                playerId = Townspeople.Neighbour(world, who).Id, msg = Invent(account, mapId, notes), time = account.Now,
                likedBy = [.. Townsfolk(world, 1 + who)]
            });
    }

    static IEnumerable<string> Townsfolk(World world, int count) => Enumerable.Range(0, count).Select(who => Townspeople.Of(world, who).Id);

    /// <summary>Makes up a note: a sentence that nobody has used yet, as long as there are any, with any word.</summary>
    static string Invent(Account account, string mapId, IEnumerable<Note> others)
    {
        HashSet<string> used = [.. others.Select(static note => note.msg.Split('|')[0])];
        TplMsgBoard[] rows = [.. account.Tables.Sorted<TplMsgBoard>().Where(row => row.use != 0 && row.mapId == mapId)];
        return $"{Pick(static row => row.index == QMConfig.MSGBOARD_TYPE_SENTENCE)}|{Pick(static row => row.index != QMConfig.MSGBOARD_TYPE_SENTENCE)}";

        // False sorts before true, so unused rows win, and used ones are drawn from only when no
        // others are left. Without rows of a kind there is no heap, and the id is empty.
        string Pick(Func<TplMsgBoard, bool> kind) =>
            rows.Where(kind).GroupBy(row => used.Contains(row.id)).MinBy(static heap => heap.Key)?.ToArray() is { } some
                ? some[account.World.Dice().Next(some.Length)].id
                : "";
    }

    /// <summary>Neighbours hang up new notes now and then, and like those of players, or send somebody who hasn't done so yet.</summary>
    [Habit]
    static void ComeBy(Account person)
    {
        var world = person.World;
        var boards = world.Shared.Get<Boards>().notes;
        foreach (var (key, notes) in boards)
        {
            string[] place = key.Split('_');
            if (notes.Find(note => note.playerId == person.Id) is { } own && own.time + NEW_NOTE < person.Now)
                person.Ask(new ReqSetMsgBoardContent(place[0], place[1], Invent(person, place[0], notes).Split('|')));
            foreach (var note in notes.Where(note => IsByPlayer(world, note) && IsTime(note)).ToArray())
            {
                var fan = note.likedBy.Contains(person.Id) ? Townspeople.Of(world, world.Dice().Next(Townspeople.Count)) : person;
                // If the one drawn has liked it too, the next note gets its turn. One like ends
                // the visit.
                if (note.likedBy.Contains(fan.Id)) continue;
                fan.Ask(new ReqSetMsgBoardliked(place[0], place[1], note.playerId));
                return;
            }
        }

        // Counts from the time of the note, not from the last like: with up to two likes it must
        // be 120 old, with three 1920, with four 3720.
        bool IsTime(Note note) => person.Now - note.time >= FIRST_LOOK + Math.Max(0, note.likedBy.Count - 2) * LOOKS_AGAIN;
    }

    /// <summary>The player's note hangs there, and three neighbours like it.</summary>
    [Prepared("gallery")]
    [Prepared("post")]
    static void HaveNote(Account account)
    {
        var board = account.World.Maps.Find("1")?.Objects.FirstOrDefault(one => IsBoard(account, one.Value));
        if (board is not { Key: { } itemId }) return;
        // Look must come first: it begins a board only while that is empty, and it clears
        // addLiked, which the likes below are to raise.
        Look(account, "1", itemId);
        HangUp(account, "1", itemId, Invent(account, "1", NotesOn(account.World, $"1_{itemId}")).Split('|'));
        account.Get<Fame>().nextTimes.Clear();
        for (int who = 1; who < 4; who++) Like(Townspeople.Neighbour(account.World, who), "1", itemId, account.Id);
    }
}
