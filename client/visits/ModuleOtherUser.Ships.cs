namespace Town;

// The host's merchant ship and freighters, and what the player has done for them.
public partial class ModuleOtherUser
{
    int _orderShipStatus;
    RespGetOrderShipData? _orderShipData;

    /// <summary>The host's freighters, in the order of their rows.</summary>
    FreighterData[]? _freighterData;

    void ForgetShips()
    {
        _orderShipData = null;
        _orderShipStatus = 0;
        _freighterData = null;
    }

    static RespCommon.OrderShipExtend OwnHelp(int index) =>
        new() { idx = index, accountId = moduleUser.userId, icon = moduleUser.GetCurrentAccountIconTpl()?.id ?? "" };

    /// <summary>Takes the host off the list of those who need help, if nothing is missing any more.</summary>
    void CheckAllHelped()
    {
        if (!GetTrainNeedHelp() && !GetFreighterNeedHelp() && _account is { } host) moduleFriend.RemoveNeedHelp(host.gId);
    }

    void StoreShips(RespEnterMap town)
    {
        if (town.orderShipData is { } ship)
        {
            _orderShipData = ship;
            CsNetworkHandler.RpMerchentShipHandler(AsPlayerOrderShipInfo());
        }
        if (town.freighterData is { } fleet) StoreFleet(fleet);
    }

    // ---- the merchant ship

    public bool GetOtherTrainIsOpen() => _orderShipData is { isOpen: true };

    public Player.OrderShipInfo? AsPlayerOrderShipInfo() => _orderShipData?.data?.AsPlayerOrderShipInfo();

    [ForScripts] public Player.OrderShipInfo GetCurMerchantShipInfo() =>
        new() { StartTime = _orderShipStatus == RespCommon.OrderShipData.DOCKED ? 0 : int.MaxValue };

    /// <summary>For each row of the merchant ship, the place for which help was asked, and who has helped.</summary>
    public RespCommon.OrderShipExtend[] GetOrderShipExtend() => _orderShipData?.data?.helps ?? [];

    static bool IsMissing(Player.OrderShipInfo ship, int index) => ship.OrderLists.ElementAtOrDefault(index) is { ItemNum: not 0 };

    public bool GetTrainNeedHelp() =>
        AsPlayerOrderShipInfo() is { } ship
        && GetOrderShipExtend().Index()
            .Any(row => row.Item is { idx: >= 0 and var column, accountId: "" }
                && IsMissing(ship, row.Index * MerchantShipView.RowLength(ship) + column));

    /// <summary>Whether the merchant ship is there and its owner has asked for something that is still missing.</summary>
    public bool GetNeedHelp() =>
        GetOtherTrainIsOpen() && moduleOrder.orderShipOpened
        && _orderShipData!.data is { status: not RespCommon.OrderShipData.AWAY }
        && Now < AsPlayerOrderShipInfo()!.StartTime + moduleOrder.orderShipOpenTotalTime && GetTrainNeedHelp();

    /// <summary>Whether the merchant ship needs help, or the player has helped already.</summary>
    public bool GetIsShowOtherOrderShip() =>
        GetOtherTrainIsOpen() && (GetNeedHelp() || GetOrderShipExtend().Any(static help => help.accountId == moduleUser.userId));

    /// <summary>Whether this is the place for which help was asked.</summary>
    public bool GetIsShowTips(int row, int slot, int column) =>
        AsPlayerOrderShipInfo() is { } ship && IsMissing(ship, slot) && GetOrderShipExtend().ElementAtOrDefault(row)?.idx == column;

    public void GoOtherTrain() => MapManager.Instance.GotoBuildingById(QMConfig.BUILDING_ID_TRAIN_STATION, find_in_fog: false);

    /// <param name="isHelped">Whether the player has filled it, and not somebody else.</param>
    /// <param name="isGone">Whether the ship has left before.</param>
    public void SetHelpOrderShipInfo(int slot, bool isHelped, bool isGone)
    {
        if (AsPlayerOrderShipInfo() is not { } before) return;
        var (row, column) = Math.DivRem(slot, MerchantShipView.RowLength(before));
        var ship = _orderShipData!.data!;
        if (row < 0 || row >= ship.helps.Length || row >= ship.progress.Length) return;
        if (isGone)
        {
            if (!GetFreighterNeedHelp())
            {
                ship.helps[row] = new();
                if (_account is { } host) moduleFriend.RemoveNeedHelp(host.gId);
            }
            GUIManager.Instance.HideLayout(LayoutType.MerchantShipView);
        }
        else
        {
            ship.progress[row] = [.. ship.progress[row].Append(column).Order()];
            ship.helps[row] = isHelped ? OwnHelp(column) : new();
            CheckAllHelped();
        }
        EventManager.Instance.PostEvent(EventConfig.EVENT_SHIP_TIPS_UPDATE);
        CsNetworkHandler.RpMerchentShipHandler(AsPlayerOrderShipInfo());
    }

    // ---- the freighters

    /// <summary>One that has come home is shown as if she were still away, with as many crates as she has presents.</summary>
    void StoreFleet(FreighterData[] fleet)
    {
        _freighterData = [.. fleet.OrderBy(static ship => ship.tplId.ToInt())];
        foreach (var ship in _freighterData.Where(static ship => ship.status == FreighterData.RETURNED))
        {
            ship.order = [.. ship.order ?? [], new(), new(), new()];
            ship.status = FreighterData.AWAY;
        }
    }

    [ForScripts] public FreighterData[]? GetOtherFreighterData() => _freighterData;

    public bool GetOtherFreighterIsOpen() => _freighterData is { Length: > 0 };

    public FreighterData? GetFreighterDataByTplId(string tplId) => _freighterData?.FirstOrDefault(ship => ship.tplId == tplId);

    public bool GetFreighterNeedHelp(int index) =>
        _freighterData?.ElementAtOrDefault(index) is { status: FreighterData.LOADING,
            helpInfo: { idx: >= 0, accountId: "" } help } ship
        && !ship.progress.Contains(help.idx);

    public bool GetFreighterNeedHelp() =>
        GetOtherFreighterIsOpen() && Enumerable.Range(0, _freighterData!.Length).Any(GetFreighterNeedHelp);

    public bool GetHelpedFreighter() => _freighterData?.Any(static ship => ship.helpInfo?.accountId == moduleUser.userId) == true;

    /// <summary>Whether a freighter needs help, or the player has helped already.</summary>
    public bool GetIsShowOtherFreighterView() => GetFreighterNeedHelp() || GetHelpedFreighter();

    /// <summary>The crate of a ship for which the host has asked and that nobody has filled; -1: none.</summary>
    public int GetHelpIdxByFreighterIdx(int index) =>
        _freighterData?.ElementAtOrDefault(index)?.helpInfo is { accountId: "" } help ? help.idx : -1;

    /// <summary>Leads a visitor to where help is wanted.</summary>
    public void LookAtTransport()
    {
        if (!GetOtherTrainIsOpen() && !GetOtherFreighterIsOpen()) return;
        if (GetFreighterNeedHelp() && moduleFreighter.GetFreighterIsOpen()) GoOtherFreighter();
        else GoOtherTrain();
    }

    public void GoOtherFreighter() => MapManager.Instance.GotoBuildingById(QMConfig.BUILDING_ID_FREIGHTER, find_in_fog: false);

    /// <summary>The same as <see cref="SetHelpOrderShipInfo"/>, for a crate of a freighter.</summary>
    public void SetHelpOrderFreighterInfo(string tplId, int index, bool isHelped, bool isGone)
    {
        int shipIndex = Array.FindIndex(_freighterData ?? [], ship => ship.tplId == tplId);
        if (shipIndex < 0) return;
        var ship = _freighterData![shipIndex];
        if (isGone)
        {
            if (!GetTrainNeedHelp())
            {
                ship.helpInfo = new();
                if (_account is { } host) moduleFriend.RemoveNeedHelp(host.gId);
            }
            GUIManager.Instance.HideLayout(LayoutType.FreighterOrderView);
        }
        else
        {
            ship.progress = [.. ship.progress, index];
            ship.helpInfo = isHelped ? OwnHelp(index) : new();
            if (isHelped && _account?.gId == QMConfig.ACCOUNT_NPC) ship.status = FreighterData.AWAY;
            CheckAllHelped();
        }
        EventManager.Instance.PostEvent(EventConfig.EVEMT_SHIPHELP_TIP_UPDATE, shipIndex);
    }
}
