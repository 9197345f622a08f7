namespace Town.Server;

/// <summary>The pages of the diary (the lamplighter's log) that a player has.</summary>
[Kept("Town.Server.Diary")]
public sealed class Diary
{
    public List<RespCommon.DiaryData> pages = [];
}

/// <summary>The diary, which collects the story and the people whom the player has met: the lamplighter's log.</summary>
public static class DiaryRequests
{
    [Request<ReqGetDiaryList>]
    static RespGetDiaryList Get(Account account)
    {
        account.OpenMissedDiary();
        return new() { list = [.. account.Get<Diary>().pages] };
    }
}
