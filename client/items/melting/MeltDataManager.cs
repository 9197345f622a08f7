namespace Town;

/// <summary>Finds the state of a melting building by its numeric id. The records themselves are in <see cref="ModuleMap"/>.</summary>
public sealed class MeltDataManager
{
    public static MeltDataManager Instance { get; } = new();

    [ForScripts] readonly Dictionary<int, Player.MeltItem> melt_list = [];

    public void UpdateMeltList(List<Player.MeltItem> list)
    {
        foreach (var melting in list) melt_list[melting.ItemId] = melting;
        EventManager.Instance.PostEvent(EventConfig.MELT_INFO_UPDATE);
    }

    public void ClearListOnSwitchScene() => melt_list.Clear();

    /// <summary>Null for a building where nothing was melted yet, and in other people's towns.</summary>
    public Player.MeltItem? GetMeltInfoById(int itemId) =>
        moduleOtherUser.Viewing ? null : moduleMap.GetMeltItem(itemId)?.AsPlayerMeltItem();
}

public static class MeltItemExtension
{
    extension(Player.MeltItem? melting)
    {
        public int[] EndTimes => melting is null ? [0, 0, 0] : [melting.EndTime1, melting.EndTime2, melting.EndTime3];

        public bool IsCooling => melting.EndTimes.Min() > Now;

        /// <summary>How full a slot is, 0 to 1.</summary>
        public float FillOf(int slot, int capacity) =>
            melting is not null && melting.CurrentQueue == slot + 1 && capacity > 0 ? (float)melting.CurrentQueuePoint / capacity : 0;
    }
}
