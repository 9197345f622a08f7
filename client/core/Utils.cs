namespace Town;

public static class Utils
{
    /// <summary>Draws by weight, and a small generator that gives the same numbers for the same seed, everywhere and for ever.</summary>
    public static class Random
    {
        const uint FACTOR = 1664525, STEP = 1013904223, MOST = uint.MaxValue;

        static uint random_seed;

        [ForScripts] public static void Seed(uint seed) => random_seed = seed;

        /// <summary>A number from <paramref name="min"/> to <paramref name="max"/>, both included.</summary>
        [ForScripts] public static uint Rand(uint min, uint max) => min + Below(max - min + 1);

        /// <summary>From 1 to <paramref name="max"/>.</summary>
        [ForScripts] public static uint Rand(uint max) => 1 + Below(max);

        /// <summary>From 0 to 1.</summary>
        [ForScripts] public static float Rand() => (float)Next() / MOST;

        /// <summary>An index, each as likely as its weight; -1 when there is nothing to choose from.</summary>
        public static int RandomByWeight(IReadOnlyList<int> list)
        {
            int drawn = Luck.Dice().Next(Math.Max(list.Sum(), 1)), sum = 0;
            for (int i = 0; i < list.Count; i++)
                if ((sum += list[i]) > drawn) return i;
            return -1;
        }

        static uint Below(uint count) => count == 0 ? Next() : Next() % count;

        static uint Next() => random_seed = (FACTOR * random_seed + STEP) % MOST;
    }
}
