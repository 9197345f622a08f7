/*
 * Each request is one stroke. Strike checks the tree, the tool and the chosen damage against the
 * tables, takes the costs, and lowers leftCost, the strength the tree has left on the map. Rewards
 * hang on marks along the way down, and at 0 the tree is replaced.
 */
namespace Town.Server;

/// <summary>A timing game in which a single tree, the Stubborn Oak, is felled stroke by stroke.</summary>
static class LumberRequests
{
    [Request<ReqLumber>]
    static RespGetCommonReward Strike(Account account, string mapId, string itemId, int toolIdx, string toolId, int dmgIdx)
    {
        var (map, tree, row) = PlayerMap.Building(account, mapId, itemId, QMConfig.LOGIC_TYPE_LUMBER);
        var param = account.Need<TplMapBuildingParam>(row.id);
        if (tree.leftCost <= 0 || map.IsInFog(tree) || param.lumberToolIds.ElementAtOrDefault(toolIdx) != toolId)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        var tool = account.Need<TplLumberTool>(toolId);
        // An index outside the list yields 0, which the pattern refuses along with damage that
        // isn't positive.
        if (tool.dmgSeg.ElementAtOrDefault(dmgIdx) is not (> 0 and var damage)) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Pay(QMConfig.ITEM_STAMINA, tool.staminaCost, Causes.Lumber);
        if (tool.costNum > 0) account.Pay(tool.costId, tool.costNum, Causes.Lumber);

        int before = tree.leftCost;
        tree.leftCost = Math.Max(before - damage, 0);
        // Pays for the marks this stroke reached or passed. From 50 down to 30, marks at 45 and 30
        // count, but one at 50 doesn't, as an earlier stroke had reached it.
        TplRewardLib[] prizes = [.. param.lumberHPSegments.Zip(param.lumberRewardLibTpls)
            .Where(mark => mark.First.ToInt() < before && mark.First.ToInt() >= tree.leftCost)
            .Select(mark => account.Tables.Row<TplRewardLib>(mark.Second)).OfType<TplRewardLib>()];
        var rewards = account.Give(prizes, Causes.Lumber);
        if (tree.leftCost > 0) map.Change(tree);
        else map.Replace(tree, row);
        return new() { rewards = rewards };
    }

    [Prepared("oak")]
    static void GoToTheTree(Account account)
    {
        account.GrowTo(11);
        PreparedMaps.GoTo(account, "101");
        account.Give(Goods.SMALL_SAW, 2);
    }
}
