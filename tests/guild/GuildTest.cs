using Town.Server;

namespace Town.Tests;

/// <summary>Base of tests with a player who may join Circles, and neighbours who do what the test says.</summary>
public abstract class GuildTest : GameTest
{
    protected GuildTest() : base(sampleWorld: true)
    {
        Start();
        Enter("circle");
    }

    protected static string Self => moduleUser.userId;

    /// <summary>The short messages of the last seconds.</summary>
    protected static IEnumerable<string> Told =>
        GUIManager.Instance.HUDController!.FrontPanel.All<hud_tips_info>().Select(static tip => tip.Said);

    /// <summary>Sends a request as a neighbour, as any player's client could.</summary>
    protected void Let(int who, Request request) => Let(Neighbour(who), request);

    protected void Let(Account person, Request request)
    {
        Ask(person, request);
        Step(5);
    }

    protected Account Neighbour(int who) => Townspeople.Neighbour(Server.World, who);

    protected RespCommon.GuildSearchRet Find(string name) => Wait(moduleGuild.GuildSelect(name))!.Single();

    protected void Found(string name = "Night Owls") =>
        Assert.True(Wait(moduleGuild.GuildCreate(name, "We are up anyway.", ModuleGuild.DefaultBadge, QMConfig.GUILD_STATUS_APPLY,
            (int)LanguageEnum.en, 10, QMConfig.GUILD_ROLE_MEMBER)));

    /// <summary>Adds a neighbour to the player's Circle.</summary>
    protected Account Seat(int who, int role = QMConfig.GUILD_ROLE_MEMBER)
    {
        var person = Neighbour(who);
        Account.Guild!.Add(person, role);
        person.Membership.isOpen = true;
        Wait(moduleGuild.CheckPush());
        return person;
    }

    protected void Befriend(Account person)
    {
        Account.Ask(new ReqFriendApply(person.Id));
        person.Ask(new ReqFriendAgree(Self));
        Step(5);
        Assert.True(Wait(moduleFriend.GetFriendData()));
    }
}
