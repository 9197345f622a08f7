namespace Town;

// Energy (hush) that doesn't come from items: bought during a run, or given by a blessing.
public sealed partial class ModuleGuildMine
{
    /// <summary>Buys energy. It counts when it lands at its counter.</summary>
    public async Task<bool> GuildMineBuySpiritual(string tplId)
    {
        if (await moduleNet.SendOnceAsync(new ReqGuildMineBuySpiritual(tplId)) is not { } reply) return false;
        if (_baseData is { } data && reply.buySpiritualTimes != UNCHANGED) data.buySpiritualTimes = reply.buySpiritualTimes;
        if (reply.rewards is { } rewards) BagDataManager.Instance.OnMineOutput(rewards.AsPlayerDropOut(), QMConfig.MAPITEM_TYPE_ITEM, null);
        DispatchEvent(EVENT_BASE_UPDATE);
        return true;
    }

    void ShowSpiritualReward()
    {
        if (_buffAddSpiritual == 0) return;
        (int amount, _buffAddSpiritual) = (_buffAddSpiritual, 0);
        GUIManager.Instance.WhenFree(() => ConfirmView.Show(UtilsFunc.I18n("ui.guildmine.camp.title"),
            UtilsFunc.I18n("ui.guildmine.camp.reward", amount), tex: true, oneBtn: true,
            tex_info: moduleTpl.GetFinanceTpl(QMConfig.PRICE_TYPE_SPIRITUAL)?.icon)).Forget();
    }
}
