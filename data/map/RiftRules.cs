namespace Town;

/// <summary>Which rewards of the yawns wait, and what a wait costs.</summary>
public static class RiftRules
{
    /// <summary>Yawns in a chain.</summary>
    public const int STATIONS = 5;

    /// <summary>Gems for the rest of a wait. A part of one counts.</summary>
    public static int Hurry(double left, int perHour) => left <= 0 ? 0 : (int)MathF.Ceiling((float)left / HOUR * perHour);

    extension(TplRiftBase rules)
    {
        /// <summary>The first station whose chest was earned and not taken; null when there is none. No other yawn opens before.</summary>
        /// <param name="finished">Yawns of this chain that are over.</param>
        /// <param name="taken">The station of the last chest taken.</param>
        public int? DueStation(int finished, int taken) =>
            rules.rewardIndexs.Where(station => station < finished && station > taken).Select(static station => (int?)station).Min();

        /// <summary>Whether a chest stands at a chain.</summary>
        public bool HasStep(int chain) =>
            rules.step != 0 && (chain <= rules.start ? chain == rules.start : (chain - rules.start) % rules.step == 0);

        /// <summary>The next of these chests, if the player has come so far; 0 when not.</summary>
        public int DueStep(int finished, int taken)
        {
            if (rules.step == 0) return 0;
            int next = taken >= rules.start ? taken + rules.step : rules.start;
            return finished >= next ? next : 0;
        }

        /// <summary>What an advert gives in the shop: the more was spent there, the better.</summary>
        public string AdItem(int spent) =>
            rules.riftShopAdItemIds[Math.Max(0, Array.FindLastIndex(rules.shopCosts, cost => cost <= spent))];
    }
}
