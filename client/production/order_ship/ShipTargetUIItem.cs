/*
 * Shows how far one row of the ship is filled and passes each of its goods, with the row's call
 * for help, to a ShipDealUIItem.
 */
namespace Town;

/// <summary>A row of the merchant ship.</summary>
public sealed class ShipTargetUIItem : Component
{
    static readonly Color Full = Color.Parse("#8093A0");

    public Graphic spr_progress;
    public Text lbl_progress;
    public Node full;
    public ShipDealUIItem[] dealUIItems;

    public void SetData(List<Player.StructIDNum> deals, int row, RewardFlyAnimationPart animationPart, Node pool_reward,
        RespCommon.OrderShipExtend? help, bool updateInfo)
    {
        int done = deals.Count(static place => place.ItemNum == 0);
        bool isFull = done == deals.Count;
        spr_progress.Color = isFull ? Full : Color.White;
        full.SetActive(isFull);
        lbl_progress.Value = isFull ? "" : $"{done}/{deals.Count}";
        // The index counts through the whole ship, as the server requests need it: in rows of
        // three, row 1 and column 2 give 5.
        dealUIItems.Show(deals.Count, (cell, column) =>
            cell.SetData(deals[column], row, row * deals.Count + column, column, animationPart, pool_reward, help, updateInfo).Forget());
    }
}
