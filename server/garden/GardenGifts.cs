namespace Town.Server;

/// <summary>Gives seeds and plants as presents, even to players who have no garden yet.</summary>
public static class GardenGifts
{
    extension(Account account)
    {
        /// <param name="key">The seed, and behind "_" what it was bred from, if anything.</param>
        public void GiveSeed(string key, int count) =>
            Garden.StoreOf(account)
                .GiveSeed(key.Split('_')[0], key.Split('_') is [_, { Length: > 0 } parent] ? parent : Gardening.WILD, count);

        public void GivePlant(string plantId, int count)
        {
            for (int i = 0; i < count; i++) Garden.StoreOf(account).GivePlant(plantId, "trade");
        }
    }
}
