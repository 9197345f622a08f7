namespace Town;

/// <summary>Turns messages of the support, the first guide and the like into the records that windows read.</summary>
public static class AccountReplies
{
    public static Player.FeedbackMessage AsPlayerFeedbackMessage(this RespCommunicate reply) => MessageOf(reply.data);

    public static Player.FeedbackMessage AsPlayerFeedbackMessage(this RespGmReplyCommunicate push) => MessageOf(push.data);

    public static Player.FeedbackList AsPlayerFeedbackList(this RespCommunicateData reply) =>
        new() { TotalCount = reply.data?.Length ?? 0, FeedbackMessages = [.. (reply.data ?? []).Select(MessageOf)] };

    public static Player.Fte AsPlayerFte(this RespGetNoviceGuideData reply) =>
        new() { FteItems = [.. (reply.data ?? []).Select(AsPlayerFteItem)] };

    public static Player.FteItem AsPlayerFteItem(this RespGetNoviceGuideData.NovideGuideData node) =>
        new() { Node = int.Parse(node.nodeId), IsFinish = node.status };

    extension(RespInputUserGetData flow)
    {
        /// <summary>Seconds that are left; below zero once the time is over.</summary>
        public int RemainTime => flow.finishTime - Now;

        public bool IsFlowOpen =>
            flow.status != QMConfig.FLOW_STATUS_NONE && (flow.finishTime == 0 || flow.RemainTime >= 0)
            && flow.newGameId is not ("" or "0" or null);
    }

    /// <summary>A message without a sender comes from the support.</summary>
    static Player.FeedbackMessage MessageOf(RespCommon.CommunicateData message) =>
        new() { Content = message.content, Timestamp = message.sendTime, ToId = string.IsNullOrEmpty(message.accountId) ? 1 : 0 };
}
