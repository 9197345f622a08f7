namespace Town.Server;

/// <summary>Opens pages of the diary (the lamplighter's log), and notes which of them were read.</summary>
public static class DiaryPages
{
    extension(Account account)
    {
        /// <summary>Opens pages that aren't open yet. The first page of the story also opens the log itself.</summary>
        public void OpenDiary(params IEnumerable<string> ids)
        {
            var pages = account.Get<Diary>().pages;
            TplDiary[] found = [.. ids.Distinct().Where(id => pages.All(page => page.diaryId != id))
                .Select(account.Tables.Row<TplDiary>).OfType<TplDiary>()];
            if (found.Length == 0) return;
            RespCommon.DiaryData[] opened =
                [.. found.Select(row => new RespCommon.DiaryData { diaryId = row.id, unlockTime = account.Now })];
            pages.AddRange(opened);
            if (account.Record.diaryUnlock == 0 && Array.Exists(found, static row => row.type == QMConfig.DIARY_TYPE_STORY))
            {
                account.Record.diaryUnlock = 1;
                account.Push(new RespAccountUpdate { diaryUnlock = account.Record.diaryUnlock });
            }
            account.Push(new RespDiaryUpdate { change = opened });
        }

        /// <summary>Opens the pages that were waiting for something.</summary>
        /// <param name="logic">One of the words <c>DIARY_UNLOCK_LOGIC_…</c>.</param>
        public void OpenDiaryFor(string logic, string param)
        {
            if (account.Tables.Group<TplDiary>(static row => $"{row.logic} {row.param}")[$"{logic} {param}"] is { } rows)
                account.OpenDiary(rows.Select(static row => row.id));
        }

        /// <summary>Opens pages that were added to the game after what they wait for had been told or found.</summary>
        public void OpenMissedDiary() => account.OpenDiary(
            from row in account.Tables.Sorted<TplDiary>()
            where (row.logic == QMConfig.DIARY_UNLOCK_LOGIC_FINISHSTORY && account.IsTold(row.param))
                || (row.logic == QMConfig.DIARY_UNLOCK_LOGIC_RECEIVEITEM && account.Count(row.param) > 0)
            select row.id);
    }

    [Request<ReqReadDiary>]
    static void Read(Account account, string[] idList)
    {
        var pages = account.Get<Diary>().pages;
        if (!idList.All(id => pages.Exists(page => page.diaryId == id))) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        RespCommon.DiaryData[] read = [.. pages.Where(page => page.readTime == 0 && idList.Contains(page.diaryId))];
        if (read.Length == 0) return;
        foreach (var page in read) page.readTime = account.Now;
        account.Push(new RespDiaryUpdate { change = read });
        foreach (var page in read) account.Did(Deeds.ReadDiary, "", page.diaryId);
    }

    /// <summary>Some pages found, most of them unread, two good friends, and all books in the bag.</summary>
    [Prepared("log")]
    static void WithLog(Account account)
    {
        foreach (string thing in (string[])["1701", "1702", "1703", "1704", "1706", "1713", "1714"]) account.Give(thing, 1);
        account.OpenDiary("2500402", "2500502");
        foreach (var page in account.Get<Diary>().pages.Where(static page => page.diaryId is "1701" or "1702")) page.readTime = account.Now;
    }
}
