/*
 * Writes the items, stored buildings, currencies and level of a player as lines of text, once from
 * the client's modules and once from the server's account. Both lists use the same words and the
 * same order of sections, so any difference between them is a difference in what the player owns.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Lists what a player owns, as the client shows it and as the server keeps it. Both must always be the same.</summary>
static class Books
{
    static readonly string[] Currencies = [QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_SUPERMONEY, QMConfig.PRICE_TYPE_SPIRITUAL];

    /// <summary>
    /// The client lists ids by position but counts them by bag type, so each position is paired
    /// with its type.
    /// </summary>
    static readonly (int Position, int Bag)[] Bags = [(0, QMConfig.BAG_TYPE_FORCE_NORMAL), (1, QMConfig.BAG_TYPE_FORCE_GUILDMINE)];

    public static string[] Told
    {
        get
        {
            var items = moduleItem;
            var user = moduleUser;
            return
            [
                .. from bag in Bags
                   from id in items.GetItemIdListByPosition(bag.Position) ?? []
                   let count = items.GetItemCount(id, bag.Bag)
                   where count > 0
                   select $"{count} of item {id} in bag {bag.Position}",
                .. from id in items.GetStockIds() select $"{items.GetStockCount(id)} of building {id}",
                .. from kind in Currencies select $"{user.GetFinance(kind)} {kind}",
                $"level {user.GetLevel()} and {user.GetResCount(QMConfig.MAPITEM_TYPE_EXP, "")} to the next"
            ];
        }
    }

    /// <summary>
    /// Building lines that stand at zero are left out, as they mean that the player owns none.
    /// </summary>
    public static string[] Kept(Account account) =>
    [
        .. from stack in account.Stacks select $"{stack.stack} of item {stack.tplId} in bag {stack.position}",
        .. from line in account.StoredBuildings where line.amount > 0 select $"{line.amount} of building {line.buildingId}",
        .. from kind in Currencies select $"{account.Finance(kind)} {kind}",
        $"level {account.Record.level} and {account.Record.exp} to the next"
    ];
}
