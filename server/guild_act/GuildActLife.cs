/*
 * Takes a townsperson one step further in the contest on each run of Compete: whoever has a task
 * finishes it, whoever has none starts one from the board and perhaps reserves another. The steps
 * are requests made in the person's name, and Day.next holds the time before which nothing more
 * happens.
 */
namespace Town.Server;

/// <summary>What neighbours, the liveliest of the townspeople, do in the guild contest:
/// they take tasks, reserve the next one, and are simply done after a while.</summary>
static class GuildActLife
{
    const int SHORTEST_WORK = 4 * MINUTE, LONGEST_WORK = 15 * MINUTE, LONGEST_REST = 40 * MINUTE;

    [Kept("Town.Server.RegattaLife+Day")]
    sealed class Day
    {
        /// <summary>When the neighbour's work or rest is over.</summary>
        public int next;
    }

    [Habit]
    static void Compete(Account person)
    {
        if (person.Guild is not { } guild || !guild.Members.Any(static member => !Townspeople.IsOne(member))
                || GuildAct.Of(person) is not { Now.IsActive: true } found)
            return;
        if (found.Round.rowers.GetValueOrDefault(person.Id) is not { IsIn: true } participant || person.Now < person.Get<Day>().next)
            return;
        var dice = person.World.Dice();
        if (GuildActBoard.Work(person, participant) is { } work)
        {
            // The count jumps straight to the target, just before the finish request goes out.
            participant.work.curr = work.targetNum;
            person.Get<Day>().next = person.Now + dice.Next(SHORTEST_WORK, LONGEST_REST);
            person.Ask(new ReqGuildFinishTask());
            return;
        }
        // Set before the board is searched, so finding nothing also costs 4 to 15 minutes of
        // waiting.
        person.Get<Day>().next = person.Now + dice.Next(SHORTEST_WORK, LONGEST_WORK);
        person.Ask(new ReqGuildGetActivityTaskData());
        var wish = found.Record.board.Where(static place => place is { taskId: not "", retainPlayerId: "" })
            .OrderBy(_ => dice.Next()).FirstOrDefault();
        if (wish is null) return;
        person.Ask(new ReqGuildStartTask(wish.index, wish.taskId));
        // Takes the first unreserved task in board order, unlike the random wish above. It is
        // reserved one time in three, and only if the person's role reaches retainRole.
        var next = found.Record.board.Find(static place => place is { taskId: not "", retainPlayerId: "" });
        if (next is not null && dice.Next(3) == 0 && person.Membership.role >= guild.Sign.retainRole)
            person.Ask(new ReqGuildRetainTask(next.index, next.taskId));
    }
}
