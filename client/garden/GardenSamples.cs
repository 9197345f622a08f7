/*
 * Feeds made-up records to the brewing and trading windows, one method for each sample.
 */
namespace Town;

/// <summary>Opens the garden's windows for brewing and trading with sample data, whatever the garden's level.</summary>
static class GardenSamples
{
    /// <summary>
    /// Built anew at each access, so the 17000 seconds run from then.
    /// </summary>
    static PlantingStallData Offer => new()
    {
        index = 0, status = QMConfig.PLANTINGSTALL_STATUS_SALE, goodsType = QMConfig.MAPITEM_TYPE_PLANT, goodsId = "2053", paramStr = "1",
        num = 1, price = 24, endTime = Now + 17000
    };

    [Sample("kettle")]
    static void ShowReagents()
    {
        int now = Now;
        ReagentCultivationData Cup(int idx, int end) => new()
        {
            type = "growth", canisterIdx = idx, castItemId = ["1007", "1102"], castItemNum = [2, 2], rewardNum = 4, finishTime = end
        };
        // Covers a cup without a finish time, one with 700 seconds left and one that ended 9
        // seconds ago.
        moduleReagent.SetData([Cup(0, 0), Cup(1, now + 700), Cup(2, now - 9)]);
        ReagentView.Show();
    }

    [Sample("shelf-offer")]
    static void ShowOffer() => BuyPlantingCertainView.Show(Offer, "");

    [Sample("shelf-mine")]
    static void ShowMine() => CancelSalePlantingView.Show(Offer);
}
