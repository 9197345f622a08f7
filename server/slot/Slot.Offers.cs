namespace Town.Server;

// What the slot machine's shop sells for real money: packs that come at the right moment, and the shelf that is always there.
partial class Slot
{
    /// <summary>Offers packs that suit what has just happened, unless they are on offer already. They end with the event.</summary>
    void Offer(string logic)
    {
        foreach (var row in _account.Tables.Sorted<TplSlotMachineGiftBag>())
        {
            if (row.libId != _row.giftBagLibId || row.triggerLogic != logic || Own.sold.Count(id => id == row.id) >= row.buyLimit.ToInt()
                    || _account.World.Dice().Next(100) >= row.triggerChance)
                continue;
            var bag = Own.bags.Find(bag => bag.tplId == row.id);
            if (bag?.expireTime > _account.Now) continue;
            if (bag is null) Own.bags.Add(bag = new() { tplId = row.id });
            bag.expireTime = Math.Min(_account.Now + row.duration, _run.endTime);
            _account.Push(bag);
        }
    }

    [Sale(Purchases.SLOT_BAG, Causes.BuySlotMachineGiftBag)]
    static Func<RespCommon.RewardsInfo?> SellBag(Account account, TplPayGoods goods, string[] words)
    {
        var slot = Need(account);
        if (words is not [var id] || account.Need<TplSlotMachineGiftBag>(id) is not { } row || row.payGoodsId != goods.id)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        if (slot.Own.bags.Find(bag => bag.tplId == id) is not { } bag || bag.expireTime < account.Now)
            throw new RefusedException(ErrorCodes.NOT_THERE);
        return () =>
        {
            slot.Own.sold.Add(id);
            bag.expireTime = account.Now - 1;
            account.Push(bag);
            return account.Give(row, Causes.SlotMachine);
        };
    }

    [Sale(Purchases.SLOT_GOODS, Causes.BuySlotMachineShopItem)]
    static Func<RespCommon.RewardsInfo?> SellGoods(Account account, TplPayGoods goods, string[] words)
    {
        var slot = Need(account);
        if (words is not [var id] || account.Need<TplSlotMachineShopItem>(id) is not { } row || row.payGoodsId != goods.id
                || row.libId != slot._row.shopLibId)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        return () => account.Give(row, Causes.SlotMachine);
    }
}
