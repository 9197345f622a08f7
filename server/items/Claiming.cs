namespace Town.Server;

/// <summary>The one way to hand over what can be taken once: refuse what isn't due or was taken, note it, give it.</summary>
public static class Claiming
{
    extension(Account account)
    {
        /// <param name="taken">What was taken already; notes this one.</param>
        /// <param name="isDue">Whether the player has earned it by now.</param>
        public RespCommon.RewardsInfo Claim(ISet<string> taken, string id, bool isDue, WithRewards row, string cause)
        {
            RefuseUnless(!taken.Contains(id), isDue);
            taken.Add(id);
            return account.Give(row, cause);
        }

        /// <summary>The same for rewards that are taken in their order.</summary>
        /// <param name="taken">How many were taken.</param>
        /// <param name="index">Counted from 0.</param>
        public RespCommon.RewardsInfo Claim(ref int taken, int index, bool isDue, WithRewards row, string cause)
        {
            RefuseUnless(index == taken, isDue);
            taken++;
            return account.Give(row, cause);
        }
    }

    /// <summary>Refuses what can't be taken now, for those who keep their own notes.</summary>
    /// <param name="isLeft">Nobody has taken it yet.</param>
    public static void RefuseUnless(bool isLeft, bool isDue)
    {
        if (!isLeft) throw new RefusedException(ErrorCodes.NO_MORE);
        if (!isDue) throw new RefusedException(ErrorCodes.TOO_EARLY);
    }
}
