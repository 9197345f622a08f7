namespace Town;

/// <summary>Which rewards of the rifts can be taken, and what it costs to end a wait.</summary>
public static class RiftRules
{
    /// <summary>Rifts in a chain.</summary>
    public const int STATIONS = 5;

    /// <summary>Gems that end a wait now. A fraction of a gem counts as a whole one.</summary>
    public static int HurryPrice(double left, int perHour) => left <= 0 ? 0 : (int)MathF.Ceiling((float)left / HOUR * perHour);

    extension(TplRiftBase rules)
    {
        /// <summary>The first station whose chest has been earned but not taken; null if there is none. Until it is taken,
        /// no other rift opens.</summary>
        /// <param name="finished">Rifts of this chain that are over.</param>
        /// <param name="taken">The station of the last chest taken.</param>
        public int? DueStation(int finished, int taken) =>
            rules.rewardIndexs.Where(station => station < finished && station > taken).Select(static station => (int?)station).Min();

        /// <summary>Whether finishing the chain of this number brings a chest.</summary>
        public bool HasStep(int chain) =>
            rules.step != 0 && (chain <= rules.start ? chain == rules.start : (chain - rules.start) % rules.step == 0);

        /// <summary>The number of the next chain whose chest can be taken; 0 if there is none yet.</summary>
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
