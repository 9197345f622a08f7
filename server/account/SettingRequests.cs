/*
 * Stores the client's own key and value pairs and the player's choice for each kind of notice,
 * both in the account's Settings, and gives them back on request. Client settings are kept as
 * plain text within size limits, while notices are matched against the rows of TplPushSwitch.
 */
namespace Town.Server;

/// <summary>What the client asks the server to remember: its own settings, and which notices the player wants.</summary>
static class SettingRequests
{
    const int MOST_SETTINGS = 1000, LONGEST = 1000;

    [Kept("Town.Server.SettingRequests+Settings")]
    sealed class Settings
    {
        public Dictionary<string, string> client = [];
        /// <summary>
        /// Holds only the kinds that the player has set; for the others GetPushConfig reports the
        /// default of their row.
        /// </summary>
        public Dictionary<string, int> notices = [];
    }

    [Request<ReqGetClientCfgData>]
    static RespCommonGetData<RespCommon.ClientSetting> GetClientCfgData(Account account) => new()
    {
        data = [.. account.Get<Settings>().client
            .Select(static setting => new RespCommon.ClientSetting { key = setting.Key, val = setting.Value })]
    };

    [Request<ReqClientCfg>]
    static void ClientCfg(Account account, string key, string val)
    {
        var settings = account.Get<Settings>().client;
        // A known key can still be changed when the store is full. The length limit is for key and
        // value together: a key of 10 characters leaves 990 for the value.
        if ((settings.Count >= MOST_SETTINGS && !settings.ContainsKey(key)) || key.Length + val.Length > LONGEST)
            throw new RefusedException(ErrorCodes.NO_MORE);
        settings[key] = val;
    }

    [Request<ReqGetPushConfig>]
    static RespCommonGetData<RespCommon.PushSwitch> GetPushConfig(Account account) => new()
    {
        data = [.. account.Tables.Sorted<TplPushSwitch>().Select(kind => new RespCommon.PushSwitch
        {
            type = kind.id, status = account.Get<Settings>().notices.GetValueOrDefault(kind.id, kind.defaultStatus)
        })]
    };

    [Request<ReqSetPushConfig>]
    static void SetPushConfig(Account account, string type, bool status)
    {
        // Called for its check alone, before anything is stored under this type.
        account.Need<TplPushSwitch>(type);
        account.Get<Settings>().notices[type] = status ? QMConfig.SWITCH_ON : QMConfig.SWITCH_OFF;
    }
}
