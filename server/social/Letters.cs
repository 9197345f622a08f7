namespace Town.Server;

/// <summary>Letters of thanks for players who have helped others.
/// Each can be exchanged for a clover, with which the lottery is paid.</summary>
static class Letters
{
    [Kept("Town.Server.Letters+Stack")]
    sealed class Stack
    {
        /// <summary>How many letters wait, by sender.</summary>
        public Dictionary<string, int> waiting = [];
    }

    static ThanksLetterUserData From(Account reader, string sender, int amount) =>
        reader.World.Find(sender)?.Record is { } person
            ? new() { accountId = sender, name = person.name, icon = person.icon, amount = amount }
            : new() { accountId = sender, amount = amount };

    public static void Send(Account reader, string sender)
    {
        var waiting = reader.Get<Stack>().waiting;
        waiting[sender] = waiting.GetValueOrDefault(sender) + 1;
        reader.Push(From(reader, sender, 1));
    }

    [Request<ReqGetThanksLetterData>]
    static RespGetThanksLetterData GetAll(Account account) =>
        new() { data = [.. account.Get<Stack>().waiting.Select(letter => From(account, letter.Key, letter.Value))] };

    /// <summary>Presses all letters into clovers, even if that makes more than a player can otherwise collect.</summary>
    [Request<ReqReceiveAllThanksLetter>]
    static void Press(Account account)
    {
        var stack = account.Get<Stack>();
        string clover = account.Settings.FriendLotteryCostItemId;
        if (stack.waiting.Count == 0 || clover == "") throw new RefusedException(ErrorCodes.NOT_THERE);
        account.Give(clover, stack.waiting.Values.Sum(), Causes.ThanksLetter);
        stack.waiting = [];
    }
}
