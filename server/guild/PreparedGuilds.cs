namespace Town.Server;

/// <summary>Test accounts for guilds.</summary>
static class PreparedGuilds
{
    /// <summary>A player with the level and the gold for a guild, who isn't in one.</summary>
    [Prepared("circle")]
    static void Ready(Account account)
    {
        account.GrowTo(14);
        account.Give(QMConfig.ITEM_MONEY, 5000);
        account.Give(Goods.CARROTS, 12);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.BuildingsOf(QMConfig.LOGIC_TYPE_GUILD_ENTRY));
    }

    /// <summary>Has some of everything that members may ask for.</summary>
    [Prepared("talk")]
    static void Stock(Account account)
    {
        foreach (var row in account.Tables.Sorted<TplGuildResRequest>()) account.Give(row.id, 3);
    }

    /// <summary>Seats the player among the Warm Windows, or in a new guild if all their chairs are taken.</summary>
    internal static Guild Join(Account account)
    {
        Neighbourhood.Settle(account.World);
        var guild = Townspeople.Neighbour(account.World, Townspeople.POSY).Guild ?? account.World.Guilds.First();
        if (guild.Members.Count < account.Settings.GuildMaxPlayerTotal) guild.Add(account, QMConfig.GUILD_ROLE_VICE);
        else
            GuildRequests.Found(account, "Light Sleepers", sign =>
            {
                sign.badge = guild.Sign.badge;
                sign.status = guild.Sign.status;
                sign.lang = guild.Sign.lang;
                sign.applyLevel = guild.Sign.applyLevel;
                sign.retainRole = guild.Sign.retainRole;
            });
        return account.Guild!;
    }

    /// <summary>Makes the player a right hand of the Warm Windows, where people need things and have much to say.</summary>
    [Prepared("gallery")]
    [Prepared("talk")]
    [Prepared("regatta")]
    internal static void Sit(Account account)
    {
        Ready(account);
        var guild = Join(account);
        var posy = Of(Townspeople.POSY);
        var deng = Of(Townspeople.DENG);
        var fern = Of(Townspeople.FERN);
        var man = Of(Townspeople.MAN);
        var pip = Of(Townspeople.PIP);
        // They have already said it all to another player.
        if (guild != posy.Guild || guild.Members.Any(member => member != account && !Townspeople.IsOne(member))) return;
        deng.AskIfPossible(new ReqGuildChat(QMConfig.GUILD_CHAT_TYPE_TEXT, account.Text("server.circle.talk.01")));
        posy.AskIfPossible(new ReqGuildChat(QMConfig.GUILD_CHAT_TYPE_TEXT, account.Text("server.circle.talk.02")));
        man.AskIfPossible(new ReqGuildChat(QMConfig.GUILD_CHAT_TYPE_EMOJ, "2643"));
        fern.AskIfPossible(new ReqGuildSetResRequest(Goods.CARROTS));
        posy.AskIfPossible(new ReqGuildMsg(account.Text("server.circle.glass")));
        pip.Record.level = 10;
        pip.Membership.isOpen = true;
        if (!pip.Membership.applications.ContainsKey(guild.Id)) pip.AskIfPossible(new ReqGuildApply(guild.Id));

        Account Of(int who) => Townspeople.Neighbour(account.World, who);
    }
}
