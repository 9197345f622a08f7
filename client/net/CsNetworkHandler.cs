/*
 * Takes records and hands each to the data manager in charge of it. A handler first tests the
 * record's type, and those for the player's own data also test Viewing; what they refuse is
 * dropped, not kept for later. Map, deletion and ship records pass even during a visit. Changes to
 * the map or to the compose list also refresh the workers in use. RpPlayerHandler queues stamina
 * changes, and CheckEnengyChange later announces that the queues hold something to show.
 */
namespace Town;

/// <summary>
/// Passes the records that modules make of replies to the managers that keep them. While the player visits another town,
/// those that would overwrite the player's own data are left out. A handler that gets anything but its record does nothing.
/// </summary>
public static class CsNetworkHandler
{
    /// <summary>Seconds that the counters of the main menu wait, so that rewards flying there arrive first.</summary>
    const float COUNTER_DELAY = 0.3f;

    /// <summary>
    /// Holds both sides of one change, so a counter can still go from the old value to the new one
    /// after the player record has been replaced.
    /// </summary>
    public sealed class EnengyChange
    {
        public int old_energy, old_max_energy, new_energy, new_max_energy;
    }

    /// <summary>Changes of stamina that no counter has shown yet.</summary>
    public static readonly Queue<EnengyChange> energy_change_queue = new();
    [ForScripts] public static readonly Queue<EnengyChange> energy_change_ani_queue = new();

    static bool Viewing => moduleOtherUser.Viewing;

    [ForScripts] public static void RpPackage(object? record)
    {
        if (record is Player.Package package && !Viewing) BagDataManager.Instance.UpdateDatas(package.PackageItemLists);
    }

    public static void RpMapDatas(object? record)
    {
        if (record is not Player.MapData data) return;
        // While the map is being entered, records go through UpdateOnEnter; otherwise straight to
        // the map's update. With no map manager they are lost, but the workers are still updated.
        if (MapManager.Instance is { is_enter_map: true } entering) entering.UpdateOnEnter(data);
        else MapManager.Instance?.UpdateMapFromServerData(data.mapItems);
        WorkerDataManager.Instance.UpdateUsingList();
    }

    public static void RpMapDelete(object? record)
    {
        if (record is not Player.MapDelete data) return;
        // The type of this list selects the overloads that take ids; the same method names given
        // map data handle changed items instead.
        List<int> ids = [.. data.ItemIdLists];
        if (MapManager.Instance is { is_enter_map: true } entering) entering.UpdateOnEnter(ids);
        else MapManager.Instance?.UpdateMapFromServerData(ids);
        WorkerDataManager.Instance.UpdateUsingList();
    }

    public static void RpPlayerHandler(object? record)
    {
        if (record is not Player.Player player || Viewing) return;
        var manager = PlayerDataManager.Instance;
        // Read before Player is replaced, as the maximum may change with the new record.
        int maxBefore = manager.GetCurPowerMax();
        manager.Player = player;
        // The old amount is worked back from the change: with 30 now and a change of -5 it was 35.
        // A change of zero isn't queued, though the event below is still posted.
        if (player.ChangePower != 0)
            energy_change_queue.Enqueue(new()
            {
                old_energy = manager.GetCurPower() - player.ChangePower,
                old_max_energy = maxBefore,
                new_energy = manager.GetCurPower(),
                new_max_energy = manager.GetCurPowerMax()
            });
        EventManager.Instance.PostEvent(EventConfig.PLAYER_INFO_UPDATE);
    }

    public static void RpComposeHandler(object? record)
    {
        if (record is not Player.ComposeList list || Viewing) return;
        ComposeDataManager.Instance.UpdateComposeList(list.ComposeItems);
        WorkerDataManager.Instance.UpdateUsingList();
    }

    public static void RpMeltHandler(object? record)
    {
        if (record is Player.MeltList list && !Viewing) MeltDataManager.Instance.UpdateMeltList(list.MeltItems);
    }

    [ForScripts] public static void RpTaskHandler(object? record)
    {
        if (record is Player.TaskList list && !Viewing) TaskDataManager.Instance.UpdateTaskDatas(list);
    }

    [ForScripts] public static void RpPlayerSignleUseHandler(object? record)
    {
        // Replaces the whole record; no event is posted here.
        if (record is Player.SingleUse used && !Viewing) PlayerDataManager.Instance.PlayerSingleUse = used;
    }

    [ForScripts] public static void RpMapInfoListHandler(object? record)
    {
        if (record is Player.MapInfoList list && !Viewing) MapChapterDataManager.Instance.UpdateDatasFromServer(list);
    }

    [ForScripts] public static void RpTraderInfoHandler(object? record)
    {
        if (record is Player.BusinessmanList list && !Viewing) MapTraderDataManager.Instance.UpdateFromServer(list.BusinessmanInfoes);
    }

    public static void RpMerchentShipHandler(object? record)
    {
        if (record is not Player.OrderShipInfo ship) return;
        // Stored before the event, so that listeners find the new ship data.
        OrderMerchantShipDataManager.Instance.UpdateDataFromServer(ship);
        EventManager.Instance.PostEvent(EventConfig.SHIP_INFO_UPDATE);
    }

    public static void RpResearchInfoHandler(object? record)
    {
        if (record is Player.GraduateInfo research && !Viewing) ResearchDataManager.Instance.UpdateResearchInfo(research);
    }

    [ForScripts] public static void RpFeedbackInfoHandler(object? record)
    {
        if (record is Player.FeedbackList list && !Viewing) FeedbackManager.Instance.SetChatList(list);
    }

    public static void RpWorkerListHandler(object? record)
    {
        if (record is Player.UserWorkerList list && !Viewing) WorkerDataManager.Instance.UpdataTemporaryWorkerNum(list.UserWorkers);
    }

    /// <summary>Lets the counters of the main menu catch up: called when a window, a reward or a map object is done.</summary>
    public static void CheckEnengyChange(bool isAll)
    {
        // Only the lengths are read here; nothing is taken out of the queues. Three waiting
        // changes lead to one event, not three.
        Announce(energy_change_queue.Count, EventConfig.PLAYER_POWER_CHANGE);
        Announce(ModuleUser.money_change_queue.Count, EventConfig.PLAYER_MONEY_CHANGE);
        Announce(ModuleUser.gem_change_queue.Count, EventConfig.PLAYER_GEM_CHANGE);
        Announce(ModuleUser.spritual_change_queue.Count, EventConfig.PLAYER_SPIRITUAL_CHANGE);

        void Announce(int changes, string name)
        {
            // The count is the one at the time of the call, not after the delay, so an empty queue
            // posts nothing even if it fills meanwhile.
            if (changes > 0) TimerManager.Instance.DelayCallFunc(_ => EventManager.Instance.PostEvent(name, isAll), COUNTER_DELAY);
        }
    }
}
