namespace Town;

/// <summary>
/// Message boards, on which everybody has one note: a sentence with a word in it, both from a list. The likes that it gets are counted, and
/// pay. A board is known by its map and its object there.
/// </summary>
public sealed class ModuleMessageBoard : ModuleBase
{
    public const string MSGBOARD_LIKE_UPDATE = nameof(MSGBOARD_LIKE_UPDATE), MSGBOARD_CHANGE_CONTENT = nameof(MSGBOARD_CHANGE_CONTENT),
        MSGBOARD_LIKE_CONTENT = nameof(MSGBOARD_LIKE_CONTENT), MSGBOARD_REWARD_UPDATE = nameof(MSGBOARD_REWARD_UPDATE);

    /// <summary>Raised when the players who like a note have been loaded, with its map and board.</summary>
    public const string MSGBOARD_PLAYER_NEW = nameof(MSGBOARD_PLAYER_NEW);

    /// <summary>Everything that is known about one board.</summary>
    sealed class Board
    {
        public MsgBoardContent?[]? Notes;
        public MsgBoardLikedPlayers[]? Friends;
        public string Own = "";
        public int FetchedAt;
    }

    readonly Dictionary<string, Board> _boards = [];
    RespGetMsgBoardBaseData? _msgBoardBaseData;
    RespGetMsgBoardData? _getMsgBoardData;

    /// <summary>Which of the player's own notes show who likes them, in the order of the list.</summary>
    public List<bool> isSpread { get; } = [];

    public override void Init()
    {
        Watch<RespUpdateNewMsgBoard>(StoreLikes);
        Watch((RespCloseMsgBoard _) => SetOpen(QMConfig.COMMON_FUNC_STATUS_LOCKED));
    }

    public override void ClearUserCache()
    {
        _boards.Clear();
        isSpread.Clear();
        _msgBoardBaseData = null;
        _getMsgBoardData = null;
    }

    public override Task<bool> OnGameInit() => Load(new ReqGetMsgBoardBaseData(), reply => _msgBoardBaseData = reply);

    void StoreLikes(RespUpdateNewMsgBoard news)
    {
        if (_msgBoardBaseData is not { } own) return;
        own.likedTotal = news.likedTotal;
        own.addLiked = news.addLiked;
        if (news.addLiked <= 0) return;
        own.newSign = 1;
        DispatchEvent(MSGBOARD_LIKE_UPDATE);
    }

    void SetOpen(int status)
    {
        if (_msgBoardBaseData is not { } own || own.isOpen == status) return;
        own.isOpen = status;
        DispatchEvent(MSGBOARD_LIKE_UPDATE);
    }

    Board BoardOf(string mapId, string itemId) => _boards.GetOrAdd(ObjectKey.Of(mapId, itemId));

    // ---- what is known

    public RespGetMsgBoardBaseData? GetMsgBoardBaseData() => _msgBoardBaseData;

    /// <summary>Forgets the number of new likes, as the player has seen it.</summary>
    public void ClearMsgBoardNewCount() => _msgBoardBaseData?.addLiked = 0;

    /// <summary>The player's own notes.</summary>
    public RespGetMsgBoardData? GetMsgBoardDetailData() => _getMsgBoardData;

    /// <summary>The notes on a board by place, null where nothing hangs. Null while they aren't loaded.</summary>
    public MsgBoardContent?[]? GetMsgBoardContentList(string mapId, string itemId) => BoardOf(mapId, itemId).Notes;

    public MsgBoardLikedPlayers[]? GetMsgBoardLikedPlayersList(string mapId, string itemId) => BoardOf(mapId, itemId).Friends;

    public int GetLastGetContentTime(string mapId, string itemId) => BoardOf(mapId, itemId).FetchedAt;

    /// <param name="isEdit">Whether the note has just been hung up, which the player is told.</param>
    public void SetSelfContent(string mapId, string itemId, string msg, bool isEdit)
    {
        if (isEdit) MsgBoardPublishView.Show();
        BoardOf(mapId, itemId).Own = msg;
    }

    /// <summary>The player's own note: "sentence|word"; null when there is none.</summary>
    public string? GetSelfContent(string mapId, string itemId) =>
        BoardOf(mapId, itemId).Own.Split('|') is [var sentence, var word, ..] ? $"{sentence}|{word}" : null;

    // ---- what notes are made of

    static IEnumerable<TplMsgBoard> Offered(string mapId) => moduleTpl.msgBoard.Where(row => row.use != 0 && row.mapId == mapId);

    public TplMsgBoard[] GetSentenceList(string mapId) =>
        [.. Offered(mapId).Where(static row => row.index == QMConfig.MSGBOARD_TYPE_SENTENCE)];

    public TplMsgBoard[] GetWordListByType(string mapId, int type) =>
        [.. Offered(mapId).Where(row => row.index != QMConfig.MSGBOARD_TYPE_SENTENCE && row.type == type)];

    /// <summary>A note as it is read. What the tables don't know is left out.</summary>
    public static string TextOf(string msg) => msg.Split('|') switch
    {
        [var sentence, var word, ..] => TextOf(moduleTpl.GetMsgBoardTpl(sentence), moduleTpl.GetMsgBoardTpl(word)),
        [var sentence] => TextOf(moduleTpl.GetMsgBoardTpl(sentence), null),
        _ => ""
    };

    /// <param name="word">Null leaves a gap.</param>
    public static string TextOf(TplMsgBoard? sentence, TplMsgBoard? word) =>
        sentence is null ? "" : UtilsFunc.I18n(sentence.langId, word is null ? " _____ " : UtilsFunc.I18n(word.langId));

    // ---- requests

    public async Task<bool> GetMsgBoardData()
    {
        if (await moduleNet.SendAsync(new ReqGetMsgBoardData()) is not { } own) return false;
        _getMsgBoardData = own;
        foreach (var note in own.msgList) SetSelfContent(note.mapId, note.itemId, note.msg, isEdit: false);
        isSpread.Clear();
        isSpread.AddRange(own.msgList.Select(static _ => false));
        if (_msgBoardBaseData is not { } known) return true;
        known.likedTotal = own.likedTotal;
        known.addLiked = 0;
        DispatchEvent(MSGBOARD_LIKE_UPDATE);
        return true;
    }

    static MsgBoardContent? NoteOf(MsgBoardContent?[] notes, string playerId) => Array.Find(notes, note => note?.playerId == playerId);

    static MsgBoardContent? OwnOf(MsgBoardContent?[] notes) => NoteOf(notes, moduleUser.userId);

    MsgBoardData? OwnNote(string mapId, string itemId) =>
        _getMsgBoardData?.msgList.FirstOrDefault(note => note.mapId == mapId && note.itemId == itemId);

    public async Task<bool> GetMsgBoardLikedPlayers(string mapId, string itemId)
    {
        if (await moduleNet.SendAsync(new ReqGetMsgBoardLikedPlayers(mapId, itemId)) is not { } reply) return false;
        BoardOf(mapId, itemId).Friends = reply.data;
        OwnNote(mapId, itemId)?.newSign = 0;
        DispatchEvent(MSGBOARD_PLAYER_NEW, mapId, itemId);
        return true;
    }

    /// <param name="msgs">The ids of the sentence and of the word.</param>
    public async Task<bool> SetMsgBoardContent(string mapId, string itemId, string[] msgs)
    {
        if (await moduleNet.SendOnceAsync(new ReqSetMsgBoardContent(mapId, itemId, msgs)) is not { } reply) return false;
        SetSelfContent(mapId, itemId, reply.msg, isEdit: true);
        if (BoardOf(mapId, itemId).Notes is { } notes)
        {
            var own = OwnOf(notes)
                ?? (notes[0] = new() { playerId = moduleUser.userId, name = PlayerDataManager.Instance.Player?.UserName ?? "" });
            own.msg = reply.msg;
            own.liked = reply.liked;
            own.sign = 0;
        }
        if (OwnNote(mapId, itemId) is { } listed)
        {
            listed.msg = reply.msg;
            listed.liked = reply.liked;
        }
        DispatchEvent(MSGBOARD_CHANGE_CONTENT);
        return true;
    }

    /// <summary>Loads the notes on a board. The first one that the player reads brings the boards' button to the menu.</summary>
    public async Task<bool> GetMsgBoardContent(string mapId, string itemId)
    {
        if (await moduleNet.SendAsync(new ReqGetMsgBoardContent(mapId, itemId)) is not { } reply) return false;
        var board = BoardOf(mapId, itemId);
        board.FetchedAt = Now;
        SetOpen(QMConfig.COMMON_FUNC_STATUS_UNLOCK);
        board.Notes = new MsgBoardContent?[MsgBoardContent.PLACES];
        foreach (var note in reply.msgList.Where(static note => note.index is >= 0 and < MsgBoardContent.PLACES))
            board.Notes[note.index] = note;
        if (OwnOf(board.Notes) is { } own) SetSelfContent(mapId, itemId, own.msg, isEdit: false);
        if (reply.addLiked > 0) MsgBoardLikeView.Show(reply.addLiked, reply.name);
        return true;
    }

    public async Task<bool> SetMsgBoardliked(string mapId, string itemId, string playerId)
    {
        if (await moduleNet.SendOnceAsync(new ReqSetMsgBoardliked(mapId, itemId, playerId)) is not { } reply) return false;
        if (NoteOf(BoardOf(mapId, itemId).Notes ?? [], playerId) is { } liked)
        {
            liked.liked = reply.liked;
            liked.sign = 1;
        }
        if (playerId == moduleUser.userId)
        {
            if (_msgBoardBaseData is { } known) known.likedTotal++;
            if (_getMsgBoardData is { } own) own.likedTotal++;
        }
        DispatchEvent(MSGBOARD_LIKE_CONTENT);
        return true;
    }

    /// <summary>Claims the next reward for likes. The server knows which one that is.</summary>
    public async Task<bool> GetMsgBoardReward()
    {
        if (await moduleNet.SendOnceAsync(new ReqGetMsgBoardReward()) is not { } reply) return false;
        _getMsgBoardData?.rewardId = reply.rewardId;
        _msgBoardBaseData?.rewardId = reply.rewardId;
        BagDataManager.Instance.OnMineOutput(reply.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(MSGBOARD_REWARD_UPDATE);
        return true;
    }
}
