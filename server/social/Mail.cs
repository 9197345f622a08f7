namespace Town.Server;

/// <summary>The letterbox, for everything that a player should be told or given and that can wait.</summary>
public static class Mail
{
    /// <summary>The letter with prizes that were won and not claimed.</summary>
    public const string UNCLAIMED = "3903";

    /// <summary>How long a letter is kept when nothing is left to do about it.</summary>
    const int KEPT = 14 * DAY;

    /// <summary>How many kinds of things can be seen in a letter.</summary>
    const int ROOM = 6;

    [Kept("Town.Server.Mail+Letterbox")]
    sealed class Letterbox
    {
        public List<RespMail.Info> letters = [];
        public int lastId;
    }

    extension(Account account)
    {
        /// <param name="mailId">The row with its words, in the table of letters.</param>
        /// <param name="ids">What is in it, with numbers and kinds; null: what the row says.</param>
        /// <param name="endTime">When the thing that it is about ends; 0: never, or after the time in the row.</param>
        public void SendMail(string mailId, string[]? ids = null, int[]? nums = null, int[]? types = null, int endTime = 0)
        {
            if (account.Recall<TplMail>(mailId) is not { } row)
            {
                account.Give(ids ?? [], nums ?? [], types ?? []); // there are no words any more, but what was to be in the letter
                return;
            }
            var box = account.Get<Letterbox>();
            var letter = new RespMail.Info
            {
                gId = $"Mail-{++box.lastId}", mailId = mailId, sendTime = account.Now,
                endTime = endTime == 0 && row.time > 0 ? account.Now + row.time : endTime,
                rewardIds = ids ?? row.rewardIds, rewardNums = nums ?? row.rewardNums, rewardTypes = types ?? row.rewardTypes
            };
            box.letters.Add(letter);
            account.Push(new RespMail.Mail { data = InShort(letter) });
        }

        /// <summary>Sends prizes that weren't claimed, those of one kind added up. Without any there is no letter. Letters that are still
        /// unread take them: whoever never claims anything would get the same words every day.</summary>
        public void SendPrizes(string mailId, IEnumerable<(string Id, int Type, int Count)> prizes)
        {
            (string Id, int Type, int Count)[] all = [.. prizes];
            if (all is []) return;
            var letters = account.Get<Letterbox>().letters;
            var unread = new Queue<RespMail.Info>(letters.Where(letter => letter.mailId == mailId && letter.status == RespMail.UNREAD));
            all = [.. unread.SelectMany(static letter => letter.Rewards), .. all];
            foreach (var heaps in all.GroupBy(static prize => (prize.Id, prize.Type)).Chunk(ROOM))
            {
                string[] ids = [.. heaps.Select(static heap => heap.Key.Id)];
                int[] nums = [.. heaps.Select(static heap => heap.Sum(static prize => prize.Count))];
                int[] types = [.. heaps.Select(static heap => heap.Key.Type)];
                if (unread.TryDequeue(out var known))
                {
                    (known.rewardIds, known.rewardNums, known.rewardTypes, known.sendTime) = (ids, nums, types, account.Now);
                    account.Push(new RespMail.Mail { data = InShort(known) });
                }
                else account.SendMail(mailId, ids, nums, types);
            }
            foreach (var emptied in unread) // saved towns may have one for each day
            {
                letters.Remove(emptied);
                account.Push(new RespMail.MailDeletion { gId = emptied.gId });
            }
        }

        /// <summary>Sends rewards that were earned and never claimed, when what they are for is over or starts over.</summary>
        public void SendUnclaimed(IEnumerable<WithRewards> left) =>
            account.SendPrizes(UNCLAIMED, left.SelectMany(static row => row.Rewards));

        /// <summary>Whether there is a letter of this kind in the letterbox.</summary>
        public bool HasMail(string mailId) => account.Get<Letterbox>().letters.Exists(letter => letter.mailId == mailId);
    }

    /// <summary>Sums up a letter for the list, where letters about something that ends come first.</summary>
    static RespMail.Summary InShort(RespMail.Info letter) => new()
    {
        gId = letter.gId, status = letter.status, sendTime = letter.sendTime, endTime = letter.endTime, mailId = letter.mailId,
        isReward = letter.rewardIds.Length > 0, isActivity = letter.endTime != 0
    };

    static RespMail.Info Find(Account account, string gId) =>
        account.Get<Letterbox>().letters.Find(letter => letter.gId == gId) ?? throw new RefusedException(ErrorCodes.NOT_THERE);

    /// <summary>Returns all letters, and throws some away first, as no window can have one open now: those about something that is over,
    /// and old ones that were read or emptied.</summary>
    [Request<ReqGetMailList>]
    static RespMail.Mails GetAll(Account account)
    {
        var letters = account.Get<Letterbox>().letters;
        letters.RemoveAll(letter => IsOver(letter) || (letter.sendTime + KEPT < account.Now && IsDone(letter)));
        return new() { data = [.. letters.Select(InShort)] };

        bool IsOver(RespMail.Info letter) => letter.rewardIds is [] && letter.endTime > 0 && letter.endTime < account.Now;

        static bool IsDone(RespMail.Info letter) => letter.status == (letter.rewardIds is [] ? RespMail.READ : RespMail.CLAIMED);
    }

    [Request<ReqGetMailInfo>]
    static RespMail.MailInfo Open(Account account, string gId) => new() { data = Find(account, gId) };

    [Request<ReqReadMail>]
    static void Read(Account account, string[] gIds)
    {
        foreach (string gId in gIds) Find(account, gId).status = Math.Max(Find(account, gId).status, RespMail.READ);
    }

    [Request<ReqGetMailAttach>]
    static RespGetCommonReward Take(Account account, string[] gIds)
    {
        RespMail.Info[] letters = [.. gIds.Select(gId => Find(account, gId))];
        foreach (var letter in letters)
        {
            Claiming.RefuseUnless(letter.status != RespMail.CLAIMED, letter.rewardIds.Length > 0);
            letter.status = RespMail.CLAIMED;
        }
        return new() { rewards = account.Give(letters, Causes.GetMailAttach) };
    }
}
