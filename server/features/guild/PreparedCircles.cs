/*
 * Brings test accounts into a state in which Circles can be tried out, depending on the names in
 * the Prepared attributes. Ready makes the account fit to join and leaves it outside, Stock adds
 * goods to give away, and Sit puts it into posy's Circle and lets the neighbours talk, ask and
 * knock there.
 */
namespace Town.Server;

/// <summary>Accounts for testers of Circles.</summary>
static class PreparedCircles
{
    /// <summary>Old enough, rich enough, and in none.</summary>
    [Prepared("gallery")]
    [Prepared("circle")]
    [Prepared("talk")]
    [Prepared("regatta")]
    [Prepared("quay")]
    static void Ready(Account account)
    {
        account.GrowTo(14);
        account.Give(QMConfig.ITEM_MONEY, 5000);
        // The same resource that fern asks for in Sit, so the account has some to give.
        account.Give("1102", 12);
        var town = PlayerMap.Home(account);
        town.LiftFog();
        town.Finish(town.BuildingsOf(QMConfig.LOGIC_TYPE_GUILD_ENTRY));
    }

    /// <summary>Whatever somebody asks for in the meantime.</summary>
    [Prepared("talk")]
    static void Stock(Account account)
    {
        foreach (var row in account.Tables.Sorted<TplGuildResRequest>()) account.Give(row.id, 3);
    }

    /// <summary>A right hand of the Warm Windows, where people need things and have much to say.</summary>
    [Prepared("gallery")]
    [Prepared("talk")]
    [Prepared("regatta")]
    [Prepared("quay")]
    static void Sit(Account account)
    {
        // Has to come first: the lines below count on posy already having a Circle.
        Neighbourhood.Settle(account.World);
        var (posy, deng, fern, man, pip) = (Of(Townspeople.POSY), Of(Townspeople.DENG), Of(Townspeople.FERN), Of(Townspeople.MAN), Of(Townspeople.PIP));
        var circle = posy.NeedCircle();
        // Circle.Add is called directly here, without the check that Knock and Accept make, so the
        // limit is tested first.
        if (circle.Members.Count >= account.Tables.Setting("guild.GuildMaxPlayerTotal", 0)) return;
        // Has to be found out before Add, because afterwards the account itself would be among the
        // members.
        bool isQuiet = circle.Members.All(Townspeople.IsOne);
        circle.Add(account, QMConfig.GUILD_ROLE_VICE);
        if (!isQuiet) return; // they have said it all to somebody else
        deng.Ask("guildChat", new { type = QMConfig.GUILD_CHAT_TYPE_TEXT, @params = "Who has my umbrella?" });
        posy.Ask("guildChat", new { type = QMConfig.GUILD_CHAT_TYPE_TEXT, @params = "It was the wind. I saw it laughing." });
        man.Ask("guildChat", new { type = QMConfig.GUILD_CHAT_TYPE_EMOJ, @params = "2643" });
        fern.Ask("guildSetResRequest", new { resId = "1102" });
        posy.Ask("guildMsg", new { content = "The Night-Light needs glass. Windows that are still in windows do not count." });
        // Knock compares the level with the Circle's applyLevel, so it is set before pip applies.
        pip.Record.level = 10;
        pip.Membership.isOpen = true;
        // Knock refuses a second application to the same Circle, so pip asks only if none is open.
        if (!pip.Membership.applications.ContainsKey(circle.Id)) pip.Ask("guildApply", new { guildId = circle.Id });

        Account Of(int who) => Townspeople.Neighbour(account.World, who);
    }
}
