namespace Town;

/// <summary>What the animals of the map have made. Between two messages from the server, their clocks run on here.</summary>
public sealed partial class AnimalDataManager
{
    public const int MAX_POULTRY_EGGS = Making.MOST_EGGS;

    readonly Dictionary<int, AnimalData> animal_datas = [];

    /// <summary>For each egg in the nest house, the kind of bird that has laid it.</summary>
    List<int> poultry_yard_list = [];

    /// <summary>Whether all animals stand still, as they do while the player is placing something.</summary>
    public bool isAIStop { get; private set; }

    public static AnimalDataManager Instance { get; } = new();

    /// <inheritdoc cref="GameSettings.LiveStockSpeedUpItemId"/>
    public static int SPEED_UP_ITEM_ID => Settings.LiveStockSpeedUpItemId.ToInt();

    static PoultryYardBuildGameObject? Yard => PoultryYardBuildGameObject.Instance.OrNull();

    static bool Viewing => moduleOtherUser.Viewing;

    public void Clear()
    {
        animal_datas.Clear();
        isAIStop = false;
    }

    public AnimalData? GetAnimalData(int id) => Viewing ? null : animal_datas.GetValueOrDefault(id);

    /// <summary>Takes over what all animals of the map are making. Those without news go on as before.</summary>
    public void RpLiveStockData(Player.LivestockDataList list)
    {
        if (Viewing) return;
        var told = list.LivestockDatas.Select(static data => data.ItemId).ToHashSet();
        foreach (int gone in animal_datas.Keys.Where(id => !told.Contains(id)).ToArray()) animal_datas.Remove(gone);
        foreach (var data in list.LivestockDatas) UpdateAnimalData(data.ItemId, data);
        UpdateAllRetainNum();
        Yard?.UpdateEggsInfo();
    }

    public void UpdateAnimalData(int id, Player.LivestockData data)
    {
        animal_datas.GetOrAdd(id).Take(data);
    }

    /// <summary>Counts what has been made in the meantime. Birds that began first lay first, as the nest house has few places.</summary>
    public void UpdateAllRetainNum()
    {
        var birds = animal_datas.Values.Where(static animal => animal.IsPoultry()).OrderBy(static bird => bird.output_start_time)
            .ThenBy(static bird => bird.gId, StringComparer.Ordinal);
        foreach (var animal in animal_datas.Values.Where(static animal => !animal.IsPoultry()).Concat(birds).ToArray())
        {
            animal.UpdateRetainNum();
            switch (MapManager.Instance.GetGameObjectData(animal.id)?.mBaseGameObject)
            {
                case LivestockBuildGameObject live:
                    live.SetAnimalData(animal);
                    live.CheckGoldModel();
                    break;
                case AutoOutputBuilding hive:
                    hive.SetAnimalData(animal);
                    break;
            }
        }
    }

    // ---- the nest house

    public List<int> GetPoultryYardList() => Viewing ? moduleOtherUser.GetPoultryYardList() : poultry_yard_list;

    public void RefreshPoultryYardList()
    {
        if (Yard is { } yard) poultry_yard_list = [.. yard.m_data.out_put];
    }

    /// <summary>Whether birds have no place for another egg. That is also so while the nest house is a ruin, or without one.</summary>
    public bool IsPoultryYardFull() => !PoultryYardBuildGameObject.IsBuilt || poultry_yard_list.Count >= MAX_POULTRY_EGGS;

    /// <param name="tplId">The kind of bird.</param>
    public void AddPoultryYard(int tplId)
    {
        poultry_yard_list.Add(tplId);
        Yard?.UpdateEggsInfo();
    }

    public void UpdatePoultryOutputPerSecond()
    {
        if (Viewing) return;
        foreach (var bird in animal_datas.Values.Where(static animal => animal.IsPoultry())
            .OrderBy(static bird => bird.gId, StringComparer.Ordinal).ToArray())
        {
            bird.UpdateRetainNum();
            (MapManager.Instance.GetGameObjectData(bird.id)?.mBaseGameObject as PoultryBuildGameObject)?.UpdateOutputPerSecond();
        }
    }

    /// <summary>The bird that lays the next egg; null when none will.</summary>
    public AnimalData? GetRecentlyPoultryData()
    {
        AnimalData? next = null;
        int soonest = int.MaxValue;
        foreach (var bird in animal_datas.Values)
        {
            if (!bird.IsPoultry() || MapManager.Instance.GetGameObjectData(bird.id) is null) continue;
            int left = bird.GetRemainTime();
            if (left >= soonest) continue;
            if (bird.GetRemainDurability() >= 1) next = bird;
            if (left > 0) soonest = left;
        }
        return next;
    }

    // ---- their walks

    public void SetAIStop(bool stop)
    {
        isAIStop = stop;
        foreach (var data in MapManager.Instance.GetGameObjectDict().Values.ToArray())
        {
            if (data.mBaseGameObject is not LivestockBuildGameObject animal) continue;
            animal.SetStopAI(stop);
            if (!stop) animal.ForceMoveAI();
        }
    }
}
