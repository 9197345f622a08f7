/*
 * Moves people between the lists of friends, of those whom the player has asked and of those at
 * the door. The player's own steps go to the server first, and the lists change only after its
 * answer; the handlers at the end apply what others have done. Changes are announced with the type
 * of the list, so that an open page can redraw itself. Beside the lists runs the record of who is
 * new at the door: _newApplytList and _friendApplyCount change together, and people already shown
 * are collected until the server is told.
 */
using System.Text.RegularExpressions;

namespace Town;

// Asking, agreeing, refusing and parting.
public partial class ModuleFriend
{
    /// <summary>Those at the door whom the player has not seen yet, and those whom a list has shown since.</summary>
    readonly List<string> _newApplytList = [], _needNewRemoveApply = [];

    /// <summary>
    /// Also set from the login reply, apart from _newApplytList, so the length of that list can't
    /// stand in for it. Later changes move both by the same number.
    /// </summary>
    int _friendApplyCount;

    /// <summary>The code that players tell each other: the end of their account's id.</summary>
    [GeneratedRegex(@"^[0-9]+-[0-9]+\z")] private static partial Regex Code { get; }

    static void ShowTip(string text) => moduleView.ShowStaticTipsWithId(text);

    static void ShowNews(string text, object about) => moduleView.ShowStaticTips(UtilsFunc.I18n(text, about), HUDController.NEWS);

    /// <summary>
    /// The type tells listeners which list has changed; FriendView redraws only if that page is
    /// open.
    /// </summary>
    void ListChanged(int type) => DispatchEvent(EVENT_FRIENDINFO_UPDATE, type);

    /// <param name="isFull">False if it is only the code that the player has typed.</param>
    public async Task ApplyFriend(string accountId, bool isFull)
    {
        // A typed code needs digits, a hyphen and digits, with nothing around them: "12-345"
        // passes, "12345" doesn't. A full id skips this test.
        if (!isFull && !Code.IsMatch(accountId))
        {
            ShowFriendApplyResult(QMConfig.FRIEND_APPLY_RESULT_WRONGID);
            return;
        }
        string id = isFull ? accountId : IdPrefix.PLAYER + accountId;
        // The first reason that fits wins, and no request is sent. Somebody already at the door
        // gives WAITINGAGREE even if the list of friends is full. A missing list of requests
        // counts as below the limit.
        int? refusal =
            id == "" ? QMConfig.FRIEND_APPLY_RESULT_NULL
            : id == moduleUser.userId ? QMConfig.FRIEND_APPLY_RESULT_SELF
            : _dictAgrees.ContainsKey(id) ? QMConfig.FRIEND_APPLY_RESULT_WAITINGAGREE
            : GetSendApplyById(id) ? QMConfig.FRIEND_APPLY_RESULT_APPLIED
            : GethasFriendById(id) ? QMConfig.FRIEND_APPLY_RESULT_FRIEND
            : _dictApplys?.Count >= Settings.FriendApplyMaxNum ? QMConfig.FRIEND_APPLY_RESULT_APPLYLIMIT
            : IsFull ? QMConfig.FRIEND_APPLY_RESULT_MAX
            : null;
        if (refusal is { } reason) ShowFriendApplyResult(reason);
        else if (await moduleNet.SendOnceAsync(new ReqFriendApply(id)) is { } reply)
        {
            // Only a success changes the lists, but the player is told about any result that has a
            // text.
            if (reply.result == QMConfig.FRIEND_APPLY_RESULT_SUCCESS) NoteApplication(id, reply.data);
            ShowFriendApplyResult(reply.result);
        }
    }

    void NoteApplication(string id, PlayerBasicData? person)
    {
        _dictApplys ??= [];
        // The card from the recommendations is preferred, as it is already filled; otherwise one
        // is built from the server's answer. With neither, nothing is stored.
        if (_dictRecommends.TryGetValue(id, out var known)) _dictApplys[id] = known;
        else if (person is not null) _dictApplys[person.accountId] = CardOf(person, isNew: QMConfig.AGREE_TYPE_NEW);
        // Somebody from the recommendations has a row there that must change from the invite
        // button to the waiting text.
        ListChanged(known is not null ? QMConfig.FRIEND_TYPE_RECOMMEND : QMConfig.FRIEND_TYPE_WAIT);
    }

    /// <summary>
    /// Fills in just these fields; the others of the card keep their defaults.
    /// </summary>
    static FriendData CardOf(PlayerBasicData person, int isNew = QMConfig.AGREE_TYPE_OLD) =>
        new() { accountId = person.accountId, name = person.name, level = person.level, icon = person.icon, isNew = isNew };

    public void ShowFriendApplyResult(int result)
    {
        string text = result switch
        {
            QMConfig.FRIEND_APPLY_RESULT_SUCCESS => "ui.friend.success",
            QMConfig.FRIEND_APPLY_RESULT_INEXISTENCE => "ui.friend.inexistence",
            QMConfig.FRIEND_APPLY_RESULT_LIMIT => "ui.friend.limit",
            QMConfig.FRIEND_APPLY_RESULT_MAX => "ui.friend.max",
            QMConfig.FRIEND_APPLY_RESULT_FRIEND => "ui.friend.alreadyfriend",
            QMConfig.FRIEND_APPLY_RESULT_NULL => "ui.friend.null",
            QMConfig.FRIEND_APPLY_RESULT_SELF => "ui.friend.myself",
            QMConfig.FRIEND_APPLY_RESULT_APPLIED => "ui.friend.applied",
            QMConfig.FRIEND_APPLY_RESULT_WAITINGAGREE => "ui.friend.waitingagree",
            QMConfig.FRIEND_APPLY_RESULT_APPLYLIMIT => "ui.friend.applylimit",
            QMConfig.FRIEND_APPLY_RESULT_WRONGID => "ui.friend.wrongid",
            _ => ""
        };
        // A result without a text shows nothing, and so does a missing HUD.
        if (text != "") GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n(text), "default", "FFFFFF");
    }

    /// <summary>Accepts somebody as a friend, if the server agrees. Without an answer they go on waiting.</summary>
    public async Task AgreeFriend(string gId, string accountName)
    {
        if (await moduleNet.SendOnceAsync(new ReqFriendAgree(gId)) is not { } reply) return;
        if (reply.result != QMConfig.FRIEND_APPLY_RESULT_SUCCESS) ShowFriendApplyResult(reply.result);
        else if (_dictAgrees.GetValueOrDefault(gId) is { } person)
        {
            (_dictFriends ??= [])[gId] = person;
            ShowNews("ui.friend.add", accountName);
        }
        // Done after a refusal by the server as well: any answer takes this person off the door
        // and out of the count.
        RemoveNewTag(gId);
        _dictAgrees.Remove(gId);
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    /// <summary>Withdraws the player's request to somebody.</summary>
    public async Task CancelFriend(string gId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqFriendCancel(gId))) return;
        // They may have left the list while the request was under way, for example by refusing.
        // Then there is no tip, but the page is still redrawn.
        if (Drop(_dictApplys, gId)) ShowTip("ui.friend.cancel");
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    public async Task RefuseFriend(string gId)
    {
        if (!await moduleNet.SendOnceAsync(new ReqFriendRefuse(gId))) return;
        if (Drop(_dictAgrees, gId))
        {
            // Somebody refused before being seen would otherwise still be counted as new.
            RemoveNewTag(gId);
            ShowTip("ui.friend.refuse");
        }
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    /// <param name="isViewing">Whether this friend's town is on the screen.</param>
    public async Task DeleteFriend(string gId, bool isViewing)
    {
        if (!await moduleNet.SendOnceAsync(new ReqFriendDelete(gId))) return;
        Drop(_dictFriends, gId);
        // Sent without a type, which FriendView passes over, as it expects a number.
        if (isViewing) DispatchEvent(EVENT_FRIENDINFO_UPDATE);
        else ListChanged(QMConfig.FRIEND_TYPE_FRIEND);
    }

    bool Drop(Dictionary<string, FriendData>? list, string gId)
    {
        // A list that isn't loaded counts as one without this person. The result tells callers
        // whether anything was removed, and so whether there is something to announce.
        if (list?.Remove(gId) != true) return false;
        RemoveNeedHelp(gId);
        return true;
    }

    // ---- what others do

    void _OnOtherFriendApply(RespUpdateFriendApply news)
    {
        if (news.data is not { } person) return;
        // A repeated request replaces the card, and AddNewApply doesn't count the same person
        // twice.
        _dictAgrees[person.accountId] = CardOf(person, isNew: QMConfig.AGREE_TYPE_NEW);
        AddNewApply(person.accountId);
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    void _OnOtherFriendAgree(RespUpdateFriendApply news)
    {
        // The order matters: the request is removed only once the list of friends is known to
        // exist, so it isn't lost without a friend being added. An agreement to something the
        // player hasn't asked is ignored.
        if (news.data is not { } person || _dictFriends is null || _dictApplys?.Remove(person.accountId) != true) return;
        _dictFriends[person.accountId] = CardOf(person);
        ShowNews("ui.friend.add", person.name);
        // The person leaves one list and joins another, so both pages are told.
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
        ListChanged(QMConfig.FRIEND_TYPE_FRIEND);
    }

    void _OnOtherFriendCancel(RespOtherResult news)
    {
        if (!Drop(_dictAgrees, news.accountId)) return;
        RemoveNewTag(news.accountId);
        ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    void _OnOtherFriendRefuse(RespOtherResult news)
    {
        if (Drop(_dictApplys, news.accountId)) ListChanged(QMConfig.FRIEND_TYPE_WAIT);
    }

    void _OnOtherFriendDelete(RespOtherResult news)
    {
        if (_dictFriends?.Remove(news.accountId) == true) ListChanged(QMConfig.FRIEND_TYPE_FRIEND);
    }

    // ---- who is new at the door

    public int GetNewApplyCount() => _friendApplyCount;

    public string GetNewApplyCount(out int newCount) => Short(newCount = _friendApplyCount);

    public bool GetNewApply(string gId) => _newApplytList.Contains(gId);

    public void AddNewApply(string gId)
    {
        if (_newApplytList.Contains(gId)) return;
        _newApplytList.Add(gId);
        _friendApplyCount++;
        DispatchEvent(EVENT_REFRESH_NEWTAG);
    }

    public void RemoveNewTag(string accountId)
    {
        // The count falls only if the person was listed; a second call for the same one changes
        // nothing.
        if (_newApplytList.Remove(accountId)) _friendApplyCount--;
        DispatchEvent(EVENT_REFRESH_NEWTAG);
    }

    /// <summary>Notes that a list has shown somebody as new.</summary>
    public void AddNeedRemoveNewSign(string accountId)
    {
        // A row is noted again whenever it is redrawn, hence the check.
        if (!_needNewRemoveApply.Contains(accountId)) _needNewRemoveApply.Add(accountId);
    }

    /// <summary>Takes the mark away from everybody whom a list has shown as new.</summary>
    public void RemoveNewTag()
    {
        if (_needNewRemoveApply.Count == 0) return;
        // RemoveAll gives the number it took out. With A, B and C new and A and C shown, 2 go and
        // the count falls from 3 to 1. The notes themselves stay for SendFriendRemoveNewTag.
        _friendApplyCount -= _newApplytList.RemoveAll(_needNewRemoveApply.Contains);
        DispatchEvent(EVENT_REFRESH_NEWTAG);
    }

    public async Task SendFriendRemoveNewTag()
    {
        if (_needNewRemoveApply.Count == 0) return;
        RemoveNewTag();
        // A copy, because more people can be noted during the wait. If A and B are sent and C is
        // noted meanwhile, only A and B are taken out afterwards and C is left for the next
        // report.
        string[] seen = [.. _needNewRemoveApply];
        await moduleNet.SendOnceAsync(new ReqFriendRemoveNewTag(seen));
        _needNewRemoveApply.RemoveAll(seen.Contains);
    }
}
