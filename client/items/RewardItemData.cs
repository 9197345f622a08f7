namespace Town;

/// <summary>One reward with everything that a cell shows of it.</summary>
public sealed class RewardItemData
{
    public string rewardId = "";
    public int rewardType, rewardCount;
    public string name = "", nameId = "";

    /// <summary>Bundle and picture.</summary>
    public string[]? icon;
    public string desc = "";

    /// <summary>The row of the table that all this comes from; null for money, stamina and experience.</summary>
    public object? rewardData;

    /// <summary>Six hexadecimal digits.</summary>
    public string textColor = "";

    public RewardItemData() { }

    /// <param name="useBigIcon">Whether to use the large picture, if there is one.</param>
    public RewardItemData(string id, int type, int count, bool useBigIcon = false)
    {
        rewardId = id;
        rewardType = type;
        rewardCount = count;
        textColor = "FFFFFF";
        switch (type)
        {
            case QMConfig.MAPITEM_TYPE_BUILD: Show(moduleTpl.GetMapBuildingTpl(id), useBigIcon); break;
            case QMConfig.MAPITEM_TYPE_CHEST when moduleTpl.GetMapChestTpl(id) is { } chest:
                name = chest.name;
                nameId = chest.nameId;
                icon = moduleTpl.GetMapChestAppearanceTpl(chest.appearanceId)?.icon;
                rewardData = chest;
                break;
            case QMConfig.MAPITEM_TYPE_ITEM: ShowItem(useBigIcon); break;
            case QMConfig.MAPITEM_TYPE_FINANCE when id is QMConfig.PRICE_TYPE_MONEY: ShowFinance(2); break;
            case QMConfig.MAPITEM_TYPE_FINANCE when id is QMConfig.PRICE_TYPE_SUPERMONEY: ShowFinance(1); break;
            case QMConfig.MAPITEM_TYPE_STAMINA: ShowFinance(3); break;
            case QMConfig.MAPITEM_TYPE_EXP: ShowFinance(4); break;
            case QMConfig.MAPITEM_TYPE_SEED when moduleTpl.GetGardenSeedTpl(id) is { } seed:
                name = seed.name;
                nameId = seed.nameId;
                icon = seed.icon;
                desc = seed.desc;
                rewardData = seed;
                break;
            case QMConfig.MAPITEM_TYPE_PLANT when moduleTpl.GetGardenPlantTpl(id) is { } plant:
                name = plant.name;
                nameId = plant.nameId;
                icon = plant.icon;
                desc = plant.desc;
                rewardData = plant;
                break;
        }
    }

    /// <summary>How much of it the player has now.</summary>
    [ForScripts] public int GetRemainCount() => rewardType switch
    {
        QMConfig.MAPITEM_TYPE_ITEM => moduleItem.GetItemCount(rewardId),
        QMConfig.MAPITEM_TYPE_FINANCE => moduleUser.GetFinance(rewardId),
        QMConfig.MAPITEM_TYPE_STAMINA => moduleUser.account?.stamina ?? 0,
        QMConfig.MAPITEM_TYPE_EXP => moduleUser.account?.exp ?? 0,
        _ => 0
    };

    /// <summary>Returns what is really given: some items are the first house of a row or, once that is complete, another item.</summary>
    public RewardItemData GetBuildingConvertData(bool useBigIcon)
    {
        if (rewardType != QMConfig.MAPITEM_TYPE_ITEM
                || moduleTpl.GetItemTpl(rewardId) is not { logic: QMConfig.ITEM_LOGIC_BUILDING_CHANGE })
            return this;
        return moduleTpl.TurnsInto(rewardId, rewardCount) is { } thing ? new(thing.Id, thing.Type, thing.Count, useBigIcon) : this;
    }

    /// <summary>Fills in an item. Some stand for a building, or for another item if the player has that building already.</summary>
    void ShowItem(bool useBigIcon)
    {
        var item = moduleTpl.GetItemTpl(rewardId);
        if (item is { logic: QMConfig.ITEM_LOGIC_BUILDINGORITEM } && moduleTpl.TurnsInto(rewardId, rewardCount) is { } thing)
        {
            rewardCount = thing.Count;
            if (thing.Type == QMConfig.MAPITEM_TYPE_BUILD)
            {
                Show(moduleTpl.GetMapBuildingTpl(thing.Id), useBigIcon);
                return;
            }
            rewardId = thing.Id;
            item = moduleTpl.GetItemTpl(rewardId);
        }
        if (item is null) return;
        name = item.name;
        nameId = item.nameId;
        desc = item.desc;
        rewardData = item;
        icon = useBigIcon && item.bigIcon.Length > 0 ? item.bigIcon : item.icon;
    }

    void Show(TplMapBuilding? building, bool useBigIcon)
    {
        if (building is null) return;
        name = building.name;
        nameId = building.nameId;
        desc = building.desc;
        rewardData = building;
        icon = useBigIcon && building.bigIcon.Length > 0 ? building.bigIcon : building.icon;
    }

    void ShowFinance(int id)
    {
        if (Settings.FinanceItem(id) is not [var bundle, var picture, var key, var text, ..])
            return;
        name = nameId = key;
        icon = [bundle, picture];
        desc = text;
    }
}
