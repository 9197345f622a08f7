namespace Town.Server;

/// <summary>What a player owns besides what stands on their maps.</summary>
[Kept("Town.Server.Belongings")]
sealed class Belongings
{
    /// <summary>How many the player has of each item, stored building and currency.</summary>
    public Dictionary<string, int> items = [], stock = [], finances = [];

    /// <summary>The bag that only exists in the guild mine.</summary>
    public Dictionary<string, int> dreamt = [];

    public Dictionary<string, int> In(int bag) => bag == Bags.Dream ? dreamt : items;

    /// <summary>How many of the stored buildings were finished when they were put away.</summary>
    public Dictionary<string, int> raised = [];
}

/// <summary>Gives things to a player and takes them away. Whatever changes, the client hears of it at once.</summary>
public static class Owning
{
    extension(Account account)
    {
        /// <summary>The bag that is used on a map.</summary>
        public int BagOn(string mapId) => GuildMine.IsGuildMineMap(account, mapId) ? Bags.Dream : Bags.Main;

        /// <summary>How many of an item, or of what counts as one, the player has.</summary>
        public int Count(string itemId, int bag = Bags.Main) => itemId switch
        {
            QMConfig.ITEM_STAMINA => account.Record.stamina,
            QMConfig.ITEM_EXP => account.Record.exp,
            _ => FinanceOf(itemId) is { } finance ? account.Finance(finance) : account.Get<Belongings>().In(bag).GetValueOrDefault(itemId)
        };

        public int Finance(string financeId) => account.Get<Belongings>().finances.GetValueOrDefault(financeId);

        public int Stock(string buildingId) => account.Get<Belongings>().stock.GetValueOrDefault(buildingId);

        /// <summary>Whether the player has a building: on a map, in the bag, or among the prizes that wait.</summary>
        public bool HasBuilding(string id) =>
            account.Stock(id) > 0 || account.Get<Gifts>().prizes.Exists(prize => prize.tplId == id)
            || MapListRequests.Buildings(account).Any(building => building.resourceId == id);

        /// <summary>Gives some of an item, or takes them if the count is negative. Those used at once turn into what they give.</summary>
        public void Give(string itemId, int count, string cause = "", int bag = Bags.Main)
        {
            if (count == 0) return;
            if (itemId == QMConfig.ITEM_STAMINA) account.ChangeStamina(count);
            else if (itemId == QMConfig.ITEM_EXP) account.GiveExperience(count);
            else if (FinanceOf(itemId) is { } finance) account.ChangeFinance(finance, count, cause);
            else if (!account.AddToCabinet(itemId, count) && !TryUse()) account.ChangeItem(itemId, count, cause, bag);

            bool TryUse() =>
                count > 0 && account.Tables.Row<TplItem>(itemId) is { autoUse: 1 } item && account.UseAtOnce(item, count, cause);
        }

        public void Give(RespCommon.RewardsInfo rewards, string cause = "")
        {
            foreach (var building in rewards.builds ?? []) account.ChangeStock(building.id, building.amount, cause);
            foreach (var item in rewards.items ?? []) account.Give(item.itemId, item.count, cause);
            foreach (var finance in rewards.finances ?? []) account.ChangeFinance(finance.type, finance.amount, cause);
            foreach (var seed in rewards.seeds ?? []) account.GiveSeed(seed.seedKey, seed.amount);
            foreach (var plant in rewards.plants ?? []) account.GivePlant(plant.plantId, plant.amount);
            if (rewards.stamina > 0) account.ChangeStamina(rewards.stamina);
            if (rewards.exp > 0) account.GiveExperience(rewards.exp);
        }

        /// <summary>Takes some of an item from the player. Refuses if there are too few.</summary>
        public void Pay(string itemId, int count, string cause = "", int bag = Bags.Main)
        {
            if (count < 0 || account.Count(itemId, bag) < count) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.Give(itemId, -count, cause, bag);
        }

        public void PayFinance(string financeId, int amount, string cause = "")
        {
            if (amount < 0 || account.Finance(financeId) < amount) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.ChangeFinance(financeId, -amount, cause);
        }

        public void ChangeFinance(string financeId, int change, string cause = "")
        {
            if (change == 0) return;
            if (change > 0 && financeId == QMConfig.PRICE_TYPE_MONEY) account.Figures.totalAddMoney += change;
            int amount = account.Get<Belongings>().finances[financeId] = account.Finance(financeId) + change;
            account.Push(new RespFinanceUpdate
            {
                finances = [new() { financeId = financeId, amount = amount, change = change }],
                eventType = cause
            });
        }

        public void ChangeStock(string buildingId, int change, string cause = "")
        {
            int amount = account.Get<Belongings>().stock[buildingId] = account.Stock(buildingId) + change;
            account.Push(new RespBuildingStockUpdate { change = [new() { buildingId = buildingId, amount = amount }], eventType = cause });
        }

        /// <summary>Gives stamina, or takes it. What is won may exceed the maximum; only recovery stops there.</summary>
        public void ChangeStamina(int change)
        {
            var record = account.Record;
            if (record.stamina >= record.maxStamina) record.lastStaminaRecTime = account.Now;
            record.stamina += change;
            if (change < 0) account.Figures.totalConsumeStamina -= change;
            account.Push(new RespAccountUpdate { stamina = record.stamina, lastStaminaRecTime = record.lastStaminaRecTime });
        }

        public void GiveExperience(int change)
        {
            var record = account.Record;
            record.exp += change;
            int before = record.level;
            while (account.Tables.Row<TplAccountLevel>(record.level + 1) is { levelUpExp: > 0 } next && record.exp >= next.levelUpExp)
            {
                record.exp -= next.levelUpExp;
                record.level++;
                account.ApplyLevel();
            }
            account.Push(new RespAccountUpdate
            {
                maxStamina = record.maxStamina, staminaRecInterval = record.staminaRecInterval, level = record.level, exp = record.exp
            });
            if (record.level > before)
            {
                MinionRequests.UnlockForLevel(account);
                BuildingPartRequests.GiveLevelParts(account);
            }
            for (int level = before + 1; level <= record.level; level++)
            {
                account.ExpectStory(QMConfig.STORY_TRIGGER_TYPE_LEVELUP, $"{level}");
                if (account.Tables.Row<TplAccountLevel>(level) is { } reached) account.Give(reached, Causes.LevelUp);
            }
        }

        /// <summary>Lets a prepared account begin at this level at least, without the rewards for reaching it.</summary>
        public void GrowTo(int level)
        {
            account.Record.level = Math.Max(account.Record.level, level);
            account.ApplyLevel();
        }

        /// <summary>Sets how much stamina the player can hold and how fast it comes back, by the player's level.</summary>
        public void ApplyLevel()
        {
            const int YOUTH = 9, QUICK = 20, SLOW = 120; // from that level on a point takes longer to come back
            var record = account.Record;
            record.maxStamina = account.Tables.Row<TplAccountLevel>(record.level)?.maxStamina ?? 30;
            record.staminaRecInterval = record.level < YOUTH ? QUICK : SLOW;
        }

        void ChangeItem(string itemId, int change, string cause, int bag)
        {
            var items = account.Get<Belongings>().In(bag);
            int amount = items.GetValueOrDefault(itemId) + change;
            if (amount > 0) items[itemId] = amount;
            else items.Remove(itemId);
            if (change > 0) account.OpenWhatItIsFor(itemId);
            if (change > 0) account.OpenDiaryFor(QMConfig.DIARY_UNLOCK_LOGIC_RECEIVEITEM, itemId);
            account.Push(new RespItemUpdate
            {
                change = amount > 0 ? [StackOf(itemId, amount, bag)] : [], remove = amount > 0 ? [] : [StackOf(itemId, 0, bag).gId],
                eventType = cause
            });
        }

        /// <summary>Unlocks what an item is for: the first bomb brings its button, the first thing to throw opens the hunt.</summary>
        void OpenWhatItIsFor(string itemId)
        {
            var record = account.Record;
            var before = (record.bombUnlock, record.huntingUnlock);
            if (itemId == account.Settings.BombItemId) record.bombUnlock = 1;
            if (account.Tables.Row<TplItem>(itemId)?.damageValue > 0) record.huntingUnlock = 1;
            if ((record.bombUnlock, record.huntingUnlock) != before)
                account.Push(new RespAccountUpdate { bombUnlock = record.bombUnlock, huntingUnlock = record.huntingUnlock });
        }

        /// <summary>Uses items. Returns false if nothing happens when such an item is used alone.</summary>
        internal bool UseAtOnce(TplItem item, int count, string cause)
        {
            switch (item.logic)
            {
                case QMConfig.ITEM_LOGIC_ADDSTAMINA: account.ChangeStamina(item.amount * count); return true;
                case QMConfig.ITEM_LOGIC_ADDACCOUNTEXP: account.GiveExperience(item.amount * count); return true;
                case QMConfig.ITEM_LOGIC_ADDFINANCE: account.ChangeFinance(item.financeId, item.value * count, cause); return true;
                case QMConfig.ITEM_LOGIC_OPENBOX: for (int i = 0; i < count; i++) account.Drop(item.dropListId, cause); return true;
                case QMConfig.ITEM_LOGIC_CHANGE_ITEM: account.Give(item.changeItemId, count, cause); return true;
                case QMConfig.ITEM_LOGIC_REWARDS:
                    account.Give([item.rewardId], [item.rewardNum * count], [item.rewardType], cause);
                    return true;
                case QMConfig.ITEM_LOGIC_BUILDINGORITEM or QMConfig.ITEM_LOGIC_BUILDING_CHANGE:
                    account.Give([item.id], [1], [QMConfig.MAPITEM_TYPE_ITEM], cause, times: count);
                    return true;
                case QMConfig.ITEM_LOGIC_PAY_CONTINUITY:
                    account.Give([item.buildingId], [count], [QMConfig.MAPITEM_TYPE_BUILD], cause);
                    return true;
                case QMConfig.ITEM_LOGIC_UNLOCK_ICON: CardRequests.UnlockIcon(account, item.iconId); return true;
                case QMConfig.ITEM_LOGIC_UNLOCK_BADGE: CardRequests.UnlockBadge(account, item.badgeId); return true;
                case QMConfig.ITEM_LOGIC_UNLOCK_COSTUME: CostumeRequests.Unlock(account, item.costumeId); return true;
                case QMConfig.ITEM_LOGIC_ACCOUNTBUFF: BuffRequests.Begin(account, item.buffId, item.seconds * count); return true;
                case QMConfig.ITEM_LOGIC_UNLOCK_PART: BuildingPartRequests.GivePart(account, item.partId); return true;
                case QMConfig.ITEM_LOGIC_SLOTMACHINE_MONEY or QMConfig.ITEM_LOGIC_SLOTMACHINE_STAMINA:
                    return Slot.Receive(account, item.logic, item.amount * count);
                case QMConfig.ITEM_LOGIC_PICTURE_FRAGMENT: return PictureRequests.GivePieces(account, item.pictureId, count);
                case QMConfig.ITEM_LOGIC_RIFTMAP: return Rifts.Unfold(account);
                case QMConfig.ITEM_LOGIC_DREAMSTARPLATE_EXP: return StarPlate.Grow(account, item.amount * count);
                case QMConfig.ITEM_LOGIC_DREAMSTARPLATE_BACKGROUND: return StarPlate.Unroll(account, item.backgroundId);
                default: return false;
            }
        }

        /// <summary>The buildings that wait in the bag.</summary>
        public RespCommon.StockItem[] StoredBuildings =>
            [.. account.Get<Belongings>().stock
                .Select(static line => new RespCommon.StockItem { buildingId = line.Key, amount = line.Value })];

        /// <summary>Everything in the bag, stack by stack.</summary>
        public RespCommon.BagItemInfo[] Stacks => [.. account.StacksIn(Bags.Main), .. account.StacksIn(Bags.Dream)];

        public IEnumerable<RespCommon.BagItemInfo> StacksIn(int bag) =>
            account.Get<Belongings>().In(bag).Select(item => StackOf(item.Key, item.Value, bag));
    }

    static string? FinanceOf(string itemId) => itemId switch
    {
        QMConfig.ITEM_SUPERMONEY => QMConfig.PRICE_TYPE_SUPERMONEY,
        QMConfig.ITEM_MONEY => QMConfig.PRICE_TYPE_MONEY,
        QMConfig.ITEM_SPIRITUAL => QMConfig.PRICE_TYPE_SPIRITUAL,
        _ => null
    };

    static RespCommon.BagItemInfo StackOf(string itemId, int amount, int bag) =>
        new() { gId = bag == Bags.Dream ? $"Dream-{itemId}" : $"Item-{itemId}", tplId = itemId, stack = amount, position = bag };
}
