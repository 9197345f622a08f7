namespace Town.Server;

/// <summary>The one way to hand over what can be claimed once: refuse what isn't due or was claimed, note it, give it.</summary>
public static class Claiming
{
    extension(Account account)
    {
        /// <param name="taken">What was claimed already. This one is added.</param>
        /// <param name="isDue">Whether the player has earned it by now.</param>
        public RespCommon.RewardsInfo Claim(ISet<string> taken, string id, bool isDue, WithRewards row, string cause)
        {
            RefuseUnless(!taken.Contains(id), isDue);
            taken.Add(id);
            return account.Give(row, cause);
        }

        /// <summary>Hands over the next of some rewards that are claimed in order.</summary>
        /// <param name="taken">How many were claimed already.</param>
        /// <param name="index">Counted from 0.</param>
        public RespCommon.RewardsInfo Claim(ref int taken, int index, bool isDue, WithRewards row, string cause)
        {
            RefuseUnless(index == taken, isDue);
            taken++;
            return account.Give(row, cause);
        }
    }

    /// <summary>Refuses what can't be claimed now. For features that note by themselves what was claimed.</summary>
    /// <param name="isLeft">Whether it hasn't been claimed yet.</param>
    public static void RefuseUnless(bool isLeft, bool isDue)
    {
        if (!isLeft) throw new RefusedException(ErrorCodes.NOT_THERE);
        if (!isDue) throw new RefusedException(ErrorCodes.TOO_EARLY);
    }
}
