using static Town.RespCommon;

namespace Town;

// Other guilds and other players, fetched when they are needed and kept for a moment. The same one is never fetched twice at once.
public partial class ModuleGuild
{
    const int _USER_CACHE_VALID_TIME = 10, _GUILD_CACHE_VALID_TIME = 10, _GUILD_SERCH_VALID_TIME = 10;

    readonly Fetched<OtherAccount> _users = new(_USER_CACHE_VALID_TIME);
    readonly Fetched<RespGuildGetInfoByOther> _guilds = new(_GUILD_CACHE_VALID_TIME);
    readonly Fetched<GuildSearchRet[]> _searches = new(_GUILD_SERCH_VALID_TIME);

    void ForgetOthers()
    {
        _users.Clear();
        _guilds.Clear();
        _searches.Clear();
    }

    /// <summary>Returns a guild as it was some seconds ago at most; null when it can't be seen, or when nobody is left there.</summary>
    public Task<RespGuildGetInfoByOther?> CacheGetGuildInfo(string guildId) =>
        _guilds.Find(guildId) is { } known ? Task.FromResult<RespGuildGetInfoByOther?>(known) : _guilds.Ask(guildId, _GuildGetInfoByOther);

    async Task<RespGuildGetInfoByOther?> _GuildGetInfoByOther(string guildId)
    {
        if (await moduleNet.SendAsync(new ReqGuildGetInfoByOther(guildId), skipErr: false) is not { } reply) return null;
        int err = (int)reply["err"]!;
        if (err == 0) return Json.Read<RespGuildGetInfoByOther>(reply);
        moduleNet.DispatchEvent(ModuleNet.EVENT_PROTO_ERROR, reply);
        if (err != ErrorCodes.NO_SUCH_GUILD) return null;
        _dismissedGuilds.Add(guildId);
        DispatchEvent(EVENT_GUILD_DISMISSED_FIND);
        return null;
    }

    /// <param name="content">A name or a part of it, or the guild's id.</param>
    public async Task<GuildSearchRet[]?> GuildSelect(string content) => (await moduleNet.SendAsync(new ReqGuildSelect(content)))?.guildList;

    /// <summary>Returns the guilds that the server suggests.</summary>
    public Task<GuildSearchRet[]?> CacheGetSearchRet() =>
        _searches.Find("") is { } known ? Task.FromResult<GuildSearchRet[]?>(known) : _searches.Ask("", GuildSelect);

    public Task<OtherAccount?> GetAccountInfo(string playerId) =>
        _users.Ask(playerId, static id => moduleOtherUser.GetOtherAccountBaseInfo(id, 0));

    /// <summary>A player's name and face, as far as they are known already. If they aren't, use <see cref="GetAccountInfo"/>.</summary>
    public GuildUserShow GetUserShowInfo(string playerId) =>
        GetMemberInfo(playerId) is { } member ? GuildUserShow.From(member)
        : moduleFriend.GetFriendDataById(playerId) is { } friend ? GuildUserShow.From(friend)
        : _users.Find(playerId) is { } other ? GuildUserShow.From(other)
        : new() { gId = playerId };

    /// <summary>Answers by key, each good for some seconds.</summary>
    sealed class Fetched<T>(int seconds) where T : class
    {
        readonly Dictionary<string, (T Answer, int Time)> _known = [];
        readonly Dictionary<string, Task<T?>> _asked = [];

        public void Clear()
        {
            _known.Clear();
            _asked.Clear();
        }

        public T? Find(string key)
        {
            foreach (string old in _known.Where(entry => Now - entry.Value.Time >= seconds).Select(static entry => entry.Key).ToArray())
                _known.Remove(old);
            return _known.TryGetValue(key, out var found) ? found.Answer : null;
        }

        public Task<T?> Ask(string key, Func<string, Task<T?>> fetch)
        {
            if (_asked.TryGetValue(key, out var running)) return running;
            var asked = Fetch();
            if (!asked.IsCompleted) _asked[key] = asked;
            return asked;

            async Task<T?> Fetch()
            {
                try
                {
                    var answer = await fetch(key);
                    if (answer is not null) _known[key] = (answer, Now);
                    return answer;
                }
                finally { _asked.Remove(key); }
            }
        }
    }
}
