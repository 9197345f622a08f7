/*
 * Keeps two streams of messages: a chat log that belongs to the guild, and letters that lie with
 * each player's seat. Talk checks a line and hands it to Say, which logs it and tells the members;
 * Announce signs a note and sends it to each member through Write. Unread counts, chatNum and
 * msgNum, rise unless the player has that window open, which is known from a topic on the
 * connection. Opening a window adds the topic and clears the count; closing it removes the topic,
 * so counting begins again.
 */
namespace Town.Server;

/// <summary>The chat of a guild, and the letters that players get from guilds.</summary>
static class GuildTalk
{
    /// <summary>
    /// Beyond these the oldest are dropped, per guild for lines and per player for letters.
    /// </summary>
    const int KEPT_LINES = 100, KEPT_LETTERS = 50;

    /// <summary>The topics for players who have these windows open: what comes there counts as read.</summary>
    public const string TALK = "guild.talk", LETTERS = "guild.letters";

    /// <summary>What was said, the newest last.</summary>
    [Kept("Town.Server.CircleTalk+Log")]
    public sealed class Log
    {
        public List<RespCommon.GuildChatItem> said = [];
    }

    /// <summary>
    /// A player without a connection gives null, which isn't true, so whatever comes counts as
    /// unread.
    /// </summary>
    public static bool Reads(this Account account, string window) => account.Connection?.Topics.Contains(window) == true;

    /// <param name="except">A member who has only just come in and doesn't hear it.</param>
    public static void Say(this Guild guild, int type, RespCommon.GuildChatData data, Account? except = null)
    {
        var item = new RespCommon.GuildChatItem { time = guild.World.Now, type = type, data = data };
        var said = guild.Get<Log>().said;
        said.Add(item);
        // Cuts from the front, where the oldest are: at 101 lines, one goes.
        if (said.Count > KEPT_LINES) said.RemoveRange(0, said.Count - KEPT_LINES);
        foreach (var member in guild.Members)
        {
            // The line is still in the log; this member just gets no push and no unread mark.
            if (member == except) continue;
            var seat = member.Membership;
            // Must come before the push, which carries the new count. Those who hear the guild get
            // the line itself, but it still counts as unread while their chat window is closed.
            if (!member.Reads(TALK)) seat.chatNum++;
            if (member.HearsGuild) member.Push(item, "guildChatUpdate");
            else member.Push(new RespGuildSignUpdate { chatNum = seat.chatNum });
        }
    }

    /// <summary>Sends a player a letter, whether they are in a guild or not.</summary>
    public static void Write(this Account account, int type, RespCommon.GuildChatData data)
    {
        // Uses only the seat and never asks for a guild, so it also reaches somebody who has just
        // been put out of one.
        var seat = account.Membership;
        var item = new RespCommon.GuildChatItem { time = account.Now, type = type, data = data };
        seat.letters.Add(item);
        if (seat.letters.Count > KEPT_LETTERS) seat.letters.RemoveRange(0, seat.letters.Count - KEPT_LETTERS);
        if (!account.Reads(LETTERS)) seat.msgNum++;
        // A player who is put out gets this letter in full even if they aren't listening to a
        // guild. Other letters then only send the new count.
        bool isUrgent = type == QMConfig.GUILD_CHAT_TYPE_KICKOUT_SELF;
        if (isUrgent || account.HearsGuild) account.Push(item, "guildMsgUpdate");
        else account.Push(new RespGuildSignUpdate { msgNum = seat.msgNum });
    }

    [Request<ReqGuildStartChat>]
    static void Open(Account account)
    {
        account.Connection?.Topics.Add(TALK);
        account.Membership.chatNum = 0;
        // Opening the chat also clears the count of applications, which has no window of its own
        // here.
        account.Membership.applyNum = 0;
    }

    [Request<ReqGuildCloseChat>]
    static void Close(Account account) => account.Connection?.Topics.Remove(TALK);

    [Request<ReqGuildStartMsg>]
    static void OpenLetters(Account account)
    {
        account.Connection?.Topics.Add(LETTERS);
        account.Membership.msgNum = 0;
    }

    [Request<ReqGuildCloseMsg>]
    static void CloseLetters(Account account) => account.Connection?.Topics.Remove(LETTERS);

    [Request<ReqGuildChat>]
    public static void Talk(Account account, int type, string @params)
    {
        var guild = account.NeedGuild();
        int now = account.Now;
        // Counts the player's own lines in the log from the last minute; one that is exactly a
        // MINUTE old no longer counts. With a limit of 5, the sixth line within that time is
        // refused.
        int own = guild.Get<Log>().said.Count(item => item.time > now - MINUTE && SpeakerOf(item) == account.Id);
        var rules = account.Settings;
        var record = account.Record;
        int role = account.Membership.role;
        if (own >= rules.GuildChatNumLimit) throw new RefusedException(ErrorCodes.TOO_EARLY);
        // The client names the type, so only text and emoj are let through; any other type is
        // refused, as is a text that Fitting leaves empty or an unknown emoj. The data is made
        // before Say runs, so a refusal leaves nothing in the log.
        guild.Say(type, type switch
        {
            QMConfig.GUILD_CHAT_TYPE_TEXT when Typed.Fitting(@params, rules.GuildChatLimit, hasLines: true) is { Length: > 0 } line =>
                new RespCommon.GuildChatDataText
                {
                    playerId = account.Id, name = record.name, icon = record.icon, role = role, content = line
                },
            QMConfig.GUILD_CHAT_TYPE_EMOJ when account.Tables.Row<TplGuildChatEmoj>(@params) is not null =>
                new RespCommon.GuildChatDataEmoj { playerId = account.Id, name = record.name, content = @params },
            _ => throw new RefusedException(ErrorCodes.INCOMPLETE)
        });

        // Other kinds of lines give null, which equals no account id, so they don't use up
        // anybody's limit.
        static string? SpeakerOf(RespCommon.GuildChatItem item) =>
            item.IsText ? item.text!.playerId
            : item.IsEmoj ? item.emoj!.playerId
            : item.IsSharedChest ? item.sharedChest!.playerId
            : null;
    }

    /// <summary>Sends a note to all members, the writer included.</summary>
    [Request<ReqGuildMsg>]
    public static void Announce(Account account, string content)
    {
        var guild = account.NeedGuild();
        var seat = account.Membership;
        if (!GuildRoles.MayManage(seat.role)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        content = Typed.Fitting(content, account.Settings.GuildMsgLimit, hasLines: true);
        if (content == "") throw new RefusedException(ErrorCodes.INCOMPLETE);
        // The wait belongs to the writer's seat, not to the guild, so two managers don't hold each
        // other up. Zero means no note yet and no wait. With a note at 1000 and a wait of 300,
        // 1299 is refused and 1300 is allowed.
        if (seat.noteTime > 0 && account.Now < seat.noteTime + account.Settings.GuildMsgCD)
            throw new RefusedException(ErrorCodes.TOO_EARLY);
        seat.noteTime = account.Now;
        var note = account.Signed<RespCommon.GuildChatDataNote>();
        note.content = content;
        // All these letters share one note object, so changing it later would change it for every
        // member.
        foreach (var member in guild.Members) member.Write(QMConfig.GUILD_CHAT_TYPE_NOTE, note);
    }

    /// <summary>Begins a letter that says who writes it, and from which guild.</summary>
    public static T Signed<T>(this Account account) where T : RespCommon.GuildChatDataOfBoth, new()
    {
        // The writer must still be in the guild when this is called. Names, role and level are
        // taken as they are now, so a kept letter doesn't follow later changes.
        var guild = account.NeedGuild();
        var sign = guild.Sign;
        return new()
        {
            playerId = account.Id, name = account.Record.name, role = account.Membership.role,
            guildId = guild.Id, guildName = sign.name, guildLevel = sign.level, badge = sign.badge
        };
    }
}
