/*
 * Pins down who is called, and in what order, in two event systems: the EventManager bus and the
 * events of a ModuleBase. Handlers add a mark to one shared list, so an expected string is the
 * order of calls. Post empties that list before it posts; the module test clears it by hand.
 */
namespace Town.Tests;

/// <summary>Who hears an event, also when listeners come and go while it is posted.</summary>
public sealed class EventTests : EngineTest
{
    const string NAME = "EVENT_OF_A_TEST";

    readonly EventManager _bus = new();
    readonly List<string> _heard = [];

    string Post()
    {
        _heard.Clear();
        _bus.PostEvent(NAME, 1);
        return string.Join("", _heard);
    }

    void A(object?[] all_params) => _heard.Add("a");
    void B(object?[] all_params) => _heard.Add("b");

    [Fact]
    public void Equal_handlers_leave_one_by_one()
    {
        _bus.RegisterEvent(NAME, A);
        _bus.RegisterEvent(NAME, B);
        _bus.RegisterEvent(NAME, A);
        Assert.Equal("aba", Post());
        // A new delegate equals the registered one, as delegates compare by target and method. One
        // call takes out one entry, the first, so "aba" becomes "ba".
        _bus.UnRegisterEvent(NAME, new EventManager.EventHandler(A));
        Assert.Equal("ba", Post());
        _bus.Destroy();
        Assert.Equal("", Post());
    }

    [Fact]
    public void A_post_walks_the_living_list()
    {
        _bus.RegisterEvent(NAME, LeaveAndInvite);
        _bus.RegisterEvent(NAME, A);
        _bus.RegisterEvent(NAME, B);
        Assert.Equal("-b+", Post()); // the one after the leaver misses this post, the newcomer does not
        Assert.Equal("ab+", Post());

        void LeaveAndInvite(object?[] all_params)
        {
            _heard.Add("-");
            // This moves A from place 1 to 0 while the post goes on to place 1, now B.
            _bus.UnRegisterEvent(NAME, LeaveAndInvite);
            _bus.RegisterEvent(NAME, _ => _heard.Add("+"));
        }
    }

    sealed class Talker : ModuleBase;

    [Fact]
    public void Events_of_a_module_go_to_those_who_listened_when_they_began()
    {
        Talker talker = new(), listener = new();
        talker.RegistListener(NAME, Last);
        talker.RegistListener(NAME, Once);
        talker.RegistListenerOnce(NAME, (_, _) =>
        {
            _heard.Add("1");
            // The inner dispatch gives "l l": Once has left, and this listener was taken off
            // before its call. The outer one then still reaches the watcher.
            talker.DispatchEvent(NAME);
        });
        listener.WatchEvent(talker, NAME, Last);
        talker.DispatchEvent(NAME);
        Assert.Equal("l o 1 l l l", string.Join(" ", _heard));

        _heard.Clear();
        listener.RemoveAllWatches();
        talker.DispatchEvent(NAME);
        Assert.Equal(["l"], _heard);
        talker.RemoveListener(NAME, Last);
        talker.DispatchEvent(NAME);
        Assert.Equal(["l"], _heard);

        void Last(string name, object?[] param) => _heard.Add("l");

        void Once(string name, object?[] param)
        {
            _heard.Add("o");
            talker.RemoveListener(NAME, Once);
        }
    }
}
