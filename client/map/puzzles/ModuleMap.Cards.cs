namespace Town;

// The memory game: cards that lie on the map, two at a time are turned.
public partial class ModuleMap
{
    readonly Dictionary<string, RespEnterMap.TurnOverCard> _dictTurnOverCards = [];
    [ForScripts] string _turnOverTypeId = "";
    int _turningCardCount;

    void PutCardsAway()
    {
        _dictTurnOverCards.Clear();
        _turnOverTypeId = "";
        _turningCardCount = 0;
    }

    void StoreCards(RespEnterMap.TurnOverCardInfo data)
    {
        _turnOverTypeId = data.typeId;
        string[] faces = moduleTpl.GetTurnOverCardTypeTpl(data.typeId)?.resNames ?? [];
        var matched = new List<int>();
        foreach (var card in data.list ?? [])
        {
            if (card.resNameIdx >= 0 && card.resNameIdx < faces.Length) card.resName = faces[card.resNameIdx];
            if (card.status == RespEnterMap.TurnOverCard.MATCHED) matched.Add(card.itemId.ToInt());
            else _dictTurnOverCards[card.itemId] = card;
        }
        CsNetworkHandler.RpMapDelete(new Player.MapDelete { ItemIdLists = [.. matched] });
    }

    public RespEnterMap.TurnOverCard? GetTurnOverCardByItemId(string itemId) => _dictTurnOverCards.GetValueOrDefault(itemId);

    public void StartTurnCard() => _turningCardCount++;

    /// <summary>Ends a turn of two cards. A single card stays face up until the next one.</summary>
    public void EndTurnCard()
    {
        if (IsTurningCard()) _turningCardCount = 0;
    }

    /// <summary>Whether two cards are face up and being compared.</summary>
    public bool IsTurningCard() => _turningCardCount > 1;

    public async Task<bool> OpenCard(string mapId, string itemId)
    {
        if (await moduleNet.SendAsync(new ReqOpenCard(mapId, itemId)) is not { } reply || !IsStillOn(mapId)) return false;
        var matched = new List<int>();
        foreach (var change in reply.changeItems)
        {
            // The card that was just turned up comes back with the side that shows already.
            if (!_dictTurnOverCards.TryGetValue(change.itemId, out var card) || card.status == change.status) continue;
            card.status = change.status;
            var data = MapManager.Instance.GetGameObjectData(card.itemId.ToInt());
            if (card.status != RespEnterMap.TurnOverCard.MATCHED)
            {
                if (data?.mBaseGameObject is BuildCardBackGameObject back) back.Spin(() => back.SetModelName(data.GetResName())).Forget();
                continue;
            }
            matched.Add(card.itemId.ToInt());
            if (data?.mBaseGameObject is { } live)
                moduleView.PlayParticleEffect(Settings.TurnCardDisappearEffectId,
                    MapManager.Instance.MapRoot, live.GetBaseWorldPos().xy(), DrawingOrder.EFFECTS);
        }
        CsNetworkHandler.RpMapDelete(new Player.MapDelete { ItemIdLists = [.. matched] });
        return true;
    }
}
