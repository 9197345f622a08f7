/*
 * Submit hands items to a person on the map whose status isn't normal. The type of the TplNPC row
 * decides whether the player pays one kind of item that they chose, or all of them plus money. The
 * status then goes back to normal, so a second delivery is refused, and experience and an item may
 * follow.
 */
namespace Town.Server;

/// <summary>Deliveries to people on the map who ask for items.</summary>
static class DeliveryRequests
{
    [Request<ReqSubmitItemsToNpc>]
    static RespCommonItemDrop Submit(Account account, string mapId, string itemId, string costId)
    {
        var map = PlayerMap.Open(account, mapId);
        var person = map.Get(itemId);
        if (person.status == QMConfig.NPC_STATUS_NORMAL || account.Tables.Row<TplNPC>(person.resourceId) is not { } npc)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        // The position also picks the amount from itemNums; -1 means that this person doesn't take
        // the item.
        int chosen = Array.IndexOf(npc.itemIds, costId);
        if (npc.type != QMConfig.NPCSUBMIT_TYPE_ALL && chosen < 0) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (npc.type != QMConfig.NPCSUBMIT_TYPE_ALL) account.Pay(costId, npc.itemNums[chosen], Causes.SubmitItems);
        else
        {
            // Checked first because PayAll takes the items before PayFinance takes the money.
            if (npc.financeNums.Sum() > account.Finance(QMConfig.PRICE_TYPE_MONEY)) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.PayAll(npc.itemIds, npc.itemNums, Causes.SubmitItems);
            account.PayFinance(QMConfig.PRICE_TYPE_MONEY, npc.financeNums.Sum(), Causes.SubmitItems);
        }
        person.status = QMConfig.NPC_STATUS_NORMAL;
        map.Change(person);
        if (npc.exp > 0) account.GiveExperience(npc.exp);
        if (npc.rewardItemId == "") return new();
        account.Give(npc.rewardItemId, npc.rewardItemNum, Causes.SubmitItems);
        return new() { itemDrop = [new() { itemId = npc.rewardItemId, count = npc.rewardItemNum }] };
    }
}
