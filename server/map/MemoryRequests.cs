/*
 * Deals and plays the memory game of a map. Of deals once there are places for cards, and from
 * then on returns the same cards with their current status. Open turns one card up and waits; the
 * next call compares its card with that one, so at most one card lies face up between calls.
 */
using static Town.RespEnterMap.TurnOverCard;

namespace Town.Server;

/// <summary>The memory game: pictures are dealt when the player first comes, and two that are alike leave the map.</summary>
static class MemoryRequests
{
    [Kept("Town.Server.MemoryRequests+Cards")]
    sealed class Cards
    {
        public Dictionary<string, RespEnterMap.TurnOverCardInfo> maps = [];
    }

    /// <summary>Returns the cards on a map, or null if there are none. The first call deals them.</summary>
    public static RespEnterMap.TurnOverCardInfo? Of(Account account, PlayerMap map)
    {
        var dealt = account.Get<Cards>().maps;
        // Matched cards have left the map, so dealing again from what still stands there would
        // lose the state of the game.
        if (dealt.TryGetValue(map.Id, out var known)) return known;
        RespCommon.MapItemInfo[] places =
            [.. map.Objects.Where(item => account.Tables.Row<TplMapBuilding>(item.resourceId) is { logic: QMConfig.LOGIC_TYPE_CARDBACK })];
        if (places.Length < 2
                || account.Tables.Row<TplTurnOverCardType>(account.Tables.Row<TplMapBuildingParam>(places[0].resourceId)
                    ?.cardType) is not { resNames.Length: > 0 } type)
            return null;
        // Gives each picture to two neighbours before shuffling: six places and two pictures make
        // 0, 0, 1, 1, 0, 0.
        int[] pictures = [.. Enumerable.Range(0, places.Length).Select(i => i / 2 % type.resNames.Length)];
        account.World.Dice().Shuffle(pictures);
        return dealt[map.Id] = new()
        {
            typeId = type.id,
            list = [.. places.Zip(pictures,
                static (place, picture) => new RespEnterMap.TurnOverCard { itemId = place.itemId, resNameIdx = picture })]
        };
    }

    [Request<ReqOpenCard>]
    static RespOpenCard Open(Account account, string mapId, string itemId)
    {
        var map = PlayerMap.Open(account, mapId);
        var cards = Of(account, map)?.list ?? [];
        // Asking for a card that is face down also keeps a card from being matched with itself.
        if (Array.Find(cards, card => card.itemId == itemId) is not { status: FACE_DOWN } card)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        if (Array.Find(cards, static other => other.status == FACE_UP) is not { } first)
        {
            card.status = FACE_UP;
            return new() { changeItems = [card] };
        }
        card.status = first.status = card.resNameIdx == first.resNameIdx ? MATCHED : FACE_DOWN;
        if (card.status == MATCHED)
        {
            account.GiveExperience(2);
            // The prize is looked up through the card's object, so this has to come before Forget,
            // after which Find returns null.
            if (cards.All(static one => one.status == MATCHED))
                account.DropOpenly(account.Tables.Row<TplMapBuildingParam>(map.Find(itemId)?.resourceId)?.solvedDropId ?? "",
                    Causes.Cards);
            map.Forget(first.itemId); // others may stand there now
            map.Forget(card.itemId);
        }
        return new() { changeItems = [first, card] };
    }
}
