namespace Town.Server;

/// <summary>The pages of the lamplighter's log that a player has.</summary>
[Kept("Town.Server.Diary")]
public sealed class Diary
{
    public List<RespCommon.DiaryData> pages = [];
}

/// <summary>The lamplighter's log.</summary>
public static class DiaryRequests
{
    [Request<ReqGetDiaryList>]
    static RespGetDiaryList Get(Account account)
    {
        account.OpenMissedDiary();
        return new() { list = [.. account.Get<Diary>().pages] };
    }
}
