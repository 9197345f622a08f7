/*
 * Keeps the notes of each board in the state that the world shares, and what they brought their
 * author in the author's own Fame. Look shows a board, HangUp replaces the player's note, and Like
 * writes both to the note and to the Fame of its author, which GetFame, GetOwn and Claim then
 * read. There are two kinds of news: addLiked is a number that Look and GetOwn clear, while newOn
 * marks single boards until GetFriends or HangUp clears the mark. Requests that show or change a
 * board's notes go through Need first.
 */
namespace Town.Server;

/// <summary>Boards that all players share. Everybody can have one note on each, and like each note once.</summary>
static partial class MessageBoard
{
    /// <summary>The notes by board, as "map_object", the oldest first.</summary>
    [Kept("Town.Server.MessageBoard+Boards")]
    sealed class Boards
    {
        public Dictionary<string, List<Note>> notes = [];
    }

    sealed class Note
    {
        /// <summary>
        /// The message is two row ids, "sentence|word", and not the text itself.
        /// </summary>
        public string playerId = "", msg = "";
        public int time;
        /// <summary>
        /// In the order in which they liked it, which GetFriends turns around.
        /// </summary>
        public List<string> likedBy = [];
    }

    /// <summary>What a player's notes have brought, and who liked them while the player wasn't looking.</summary>
    [Kept("Town.Server.MessageBoard+Fame")]
    sealed class Fame
    {
        /// <summary>
        /// The total decides about rewards and isn't lowered when a note is replaced; addLiked
        /// leaves out the author's own likes.
        /// </summary>
        public int likedTotal, addLiked, isOpen;
        /// <summary>
        /// The id of the last reward step that was claimed, from which Claim finds the next.
        /// </summary>
        public string rewardId = "", lastName = "";

        /// <summary>The boards with likes that the player hasn't seen.</summary>
        public HashSet<string> newOn = [];
        /// <summary>
        /// From when the player may hang up a note again, by board.
        /// </summary>
        public Dictionary<string, int> nextTimes = [];
    }

    /// <summary>
    /// Adds a list for a key that has none, so check the place with Need before. Callers change the
    /// kept list through what this returns.
    /// </summary>
    static List<Note> NotesOn(World world, string key) => world.Shared.Get<Boards>().notes.GetOrAdd(key);

    /// <summary>Returns the key of a board, or refuses. Boards are on the maps from the start, in the same place for everybody.</summary>
    static string Need(Account account, string mapId, string itemId) =>
        account.World.Maps.Find(mapId)?.Objects.GetValueOrDefault(itemId) is { } board && IsBoard(account, board)
            ? ObjectKey.Of(mapId, itemId)
            : throw new RefusedException(ErrorCodes.IMPOSSIBLE);

    static bool IsBoard(Account account, MapObject thing) =>
        account.Tables.Row<TplMapBuilding>(thing.resource_id) is { logic: QMConfig.LOGIC_TYPE_MSGBOARD };

    [Request<ReqGetMsgBoardBaseData>]
    static RespGetMsgBoardBaseData GetFame(Account account)
    {
        var fame = account.Get<Fame>();
        return new()
        {
            likedTotal = fame.likedTotal, rewardId = fame.rewardId, addLiked = fame.addLiked, newSign = Math.Min(1, fame.newOn.Count),
            isOpen = fame.isOpen
        };
    }

    /// <summary>
    /// False also for the town's note, as its writer has no account.
    /// </summary>
    static bool IsByPlayer(World world, Note note) => world.Find(note.playerId) is { } author && !Townspeople.IsOne(author);

    /// <summary>Returns the player's own note, the one of the town, and the latest of others. Those of players come first: neighbours write
    /// so often that nobody who comes later would find them. Neighbours begin, so that nobody finds a bare tree.</summary>
    [Request<ReqGetMsgBoardContent>]
    static RespMsgBoardContent Look(Account account, string mapId, string itemId)
    {
        string key = Need(account, mapId, itemId);
        var notes = NotesOn(account.World, key);
        var fame = account.Get<Fame>();
        if (notes.Count == 0) Begin(account, mapId, itemId);
        Note?[] shown = [notes.Find(note => note.playerId == account.Id), notes.Find(static note => note.playerId == QMConfig.ACCOUNT_NPC)];
        // The sort keeps the order of equals, so after the two special notes come those of players
        // and then those of neighbours, the latest first in both. From old to new, N1, P1, N2, P2
        // become P2, P1, N2, N1.
        shown =
        [
            .. shown.OfType<Note>(),
            .. notes.Except(shown.OfType<Note>()).Reverse().OrderByDescending(note => IsByPlayer(account.World, note!))
        ];
        // Taken before the reset, as the reply still has to tell the news. The marks in newOn
        // stay.
        int news = fame.addLiked;
        string name = fame.lastName;
        fame.isOpen = 1;
        fame.addLiked = 0;
        return new()
        {
            msgList = [.. shown.Take(MsgBoardContent.PLACES).Select((note, index) => Show(account, note!, index))],
            addLiked = news, name = name
        };
    }

    static MsgBoardContent Show(Account account, Note note, int index) => new()
    {
        index = index, playerId = note.playerId, name = account.World.Find(note.playerId)?.Record.name ?? "", msg = note.msg,
        liked = note.likedBy.Count, sign = note.likedBy.Contains(account.Id) ? 1 : 0
    };

    /// <summary>Hangs up a new note. It begins without likes; those of the old one still count.</summary>
    [Request<ReqSetMsgBoardContent>]
    static RespSetMsgBoardContent HangUp(Account account, string mapId, string itemId, string[] msgs)
    {
        string key = Need(account, mapId, itemId);
        // Exactly two ids, the sentence before the word, both in use and made for this map.
        if (msgs is not [var sentence, var word] || !Is(sentence, isWord: false) || !Is(word, isWord: true))
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var fame = account.Get<Fame>();
        // A board that the player hasn't written on yet has no entry, which counts as 0 and never
        // makes anybody wait.
        if (account.Now < fame.nextTimes.GetValueOrDefault(key)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        fame.nextTimes[key] = account.Now + account.Settings.MsgBoardSetCd;
        // The likes that this mark stood for go away with the old note.
        fame.newOn.Remove(key);
        var notes = NotesOn(account.World, key);
        // Removing and then adding at the end keeps one note for each player and the oldest first,
        // on which Look relies.
        notes.RemoveAll(note => note.playerId == account.Id);
        notes.Add(new() { playerId = account.Id, msg = $"{sentence}|{word}", time = account.Now });
        return new() { msg = notes[^1].msg, liked = 0 };

        bool Is(string id, bool isWord) =>
            account.Tables.Row<TplMsgBoard>(id) is { use: not 0 } row && row.mapId == mapId
            && isWord == (row.index != QMConfig.MSGBOARD_TYPE_SENTENCE);
    }

    [Request<ReqSetMsgBoardliked>]
    static RespSetMsgBoardliked Like(Account account, string mapId, string itemId, string playerId)
    {
        string key = Need(account, mapId, itemId);
        // The author is enough to find a note, since nobody has two on one board.
        if (NotesOn(account.World, key).Find(note => note.playerId == playerId) is not { } note)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (note.likedBy.Contains(account.Id)) throw new RefusedException(ErrorCodes.NO_MORE);
        note.likedBy.Add(account.Id);
        // The town's note keeps its likes, but there is no Fame to add them to.
        if (account.World.Find(playerId) is not { } author) return new() { liked = note.likedBy.Count };
        var fame = author.Get<Fame>();
        fame.likedTotal++;
        // Authors can like their own note. From a total of 5 without news, that makes 6 and still
        // no news; a like by somebody else then makes 7 and one new.
        if (author == account) return new() { liked = note.likedBy.Count }; // the author knows
        fame.addLiked++;
        fame.lastName = account.Record.name;
        fame.newOn.Add(key);
        author.Push(new RespUpdateNewMsgBoard { addLiked = fame.addLiked, likedTotal = fame.likedTotal });
        return new() { liked = note.likedBy.Count };
    }

    /// <summary>
    /// Goes through all boards, as no list by author is kept.
    /// </summary>
    static IEnumerable<(string Map, string Item, Note Note)> OwnNotes(Account account) =>
        from board in account.World.Shared.Get<Boards>().notes
        from note in board.Value
        where note.playerId == account.Id
        let place = board.Key.Split('_')
        select (place[0], place[1], note);

    [Request<ReqGetMsgBoardData>]
    static RespGetMsgBoardData GetOwn(Account account)
    {
        var fame = account.Get<Fame>();
        // Only the number is cleared. The boards keep their marks, so that the list below can show
        // where the likes are.
        fame.addLiked = 0;
        return new()
        {
            rewardId = fame.rewardId, likedTotal = fame.likedTotal,
            msgList =
            [
                .. from own in OwnNotes(account)
                   let isNew = fame.newOn.Contains(ObjectKey.Of(own.Map, own.Item))
                   select new MsgBoardData
                   {
                       mapId = own.Map, itemId = own.Item, msg = own.Note.msg, liked = own.Note.likedBy.Count, newSign = isNew ? 1 : 0
                   }
            ]
        };
    }

    /// <summary>Returns who has liked the player's note on a board, the latest first.</summary>
    [Request<ReqGetMsgBoardLikedPlayers>]
    static RespMsgBoardLikedPlayers GetFriends(Account account, string mapId, string itemId)
    {
        account.Get<Fame>().newOn.Remove(ObjectKey.Of(mapId, itemId));
        // When nothing matches, the default tuple has no note, and the reply is an empty list.
        var note = OwnNotes(account).FirstOrDefault(own => own.Map == mapId && own.Item == itemId).Note;
        // Likers whose account isn't found are left out, so there can be fewer here than the note
        // counts.
        var friends = (note?.likedBy ?? []).AsEnumerable().Reverse().Select(account.World.Find).OfType<Account>();
        return new()
        {
            data = [.. friends.Select(static friend =>
                new MsgBoardLikedPlayers { playerId = friend.Id, icon = friend.Record.icon, name = friend.Record.name })]
        };
    }

    [Request<ReqGetMsgBoardReward>]
    static RespGetMsgBoardReward Claim(Account account)
    {
        var fame = account.Get<Fame>();
        var steps = account.Tables.Sorted<TplMsgBoardReward>();
        // Steps are claimed one by one in the order of the table. After the step at index 2 comes
        // index 3; an id that isn't found gives -1 and so the first step. Past the last there is
        // none.
        var next = steps.ElementAtOrDefault(Array.FindIndex(steps, step => step.id == fame.rewardId) + 1);
        // Without a next step the comparison with null is false as well.
        Claiming.RefuseUnless(next is not null, fame.likedTotal >= next?.liked);
        fame.rewardId = next!.id;
        return new() { rewardId = next.id, rewards = account.Give(next, Causes.GetMsgBoardReward) };
    }
}
