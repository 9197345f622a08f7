namespace Town;

// What people on the map ask for.
public partial class ModuleOrder
{
    /// <param name="uneque_ID">The id on the map of the person who gets it.</param>
    /// <param name="costId">The item that the player chose to give; empty for everything that is asked for.</param>
    public async Task<bool> SubmitItemToNpc(object mapId, int uneque_ID, int npcId, string costId)
    {
        if (await moduleNet.SendAsync(new ReqSubmitItemsToNpc($"{mapId}", uneque_ID, costId)) is not { } reply) return false;
        if (moduleTpl.GetNPCTpl(npcId) is not { } npc) return true;
        List<Player.StructIDNum> rewards = [.. (reply.itemDrop ?? []).Select(RewardReplies.AsPlayerStructIDNum)];
        if (npc.exp > 0)
            rewards.Insert(0,
                new() { ItemId = QMConvert.ConvertRewardStrToConfigItemId(QMConfig.MAPITEM_TYPE_EXP, ""), ItemNum = npc.exp });
        if (rewards.Count == 0) TellStory();
        else ClaimRewardsView.Show(rewards, show_mask: true, TellStory, QMConfig.MAPITEM_TYPE_ITEM);
        return true;

        void TellStory() => StoryDataManager.Instance.CheckSubmitItemToNpcStory($"{mapId}", $"{uneque_ID}");
    }
}
