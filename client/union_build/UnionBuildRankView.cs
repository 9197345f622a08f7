namespace Town;

/// <summary>Who has given how much. After the end the player's prize comes by itself.</summary>
public sealed class UnionBuildRankView : LayoutBase
{
    const int UNRANKED = 999999, LOOK_MS = 1000;
    const float WITH_PRIZES = 150, ALONE = 88, QUICK = 5000;

    public Node mask, btnClose;
    public LoopList scrollCtrl;

    /// <summary>The player's own row, always in sight.</summary>
    public UnionBuildRankItem itemSelf;
    public Node panelNoRank, bg_self;

    /// <summary>Catches all taps while the prize is handed over.</summary>
    public Node rewardMask;

    /// <summary>What the band at the top wins.</summary>
    public RankPrizeItem fixed_prize;

    RespCommon.RespUnionBuildRank?[]? _datas;
    bool _isWaiting;
    string _buildId = "";
    TplUnionBuildRank? _fixedBand;

    public static void Show(string buildId) => Open<UnionBuildRankView>(view => view._SetData(buildId));

    [Sample("night-light-ranks")] static void ShowSample() => Show("2427001");

    /// <summary>The band of prizes for a rank. Players without a rank belong to the last one.</summary>
    internal static TplUnionBuildRank? BandOf(string buildId, int rank) =>
        moduleTpl.GetUnionBuildRankTpl(buildId, rank < 1 ? UNRANKED : rank);

    internal static void Fill(RankPrizeItem prize, TplUnionBuildRank band, int index) =>
        prize.SetData(band.rewardIds, band.rewardTypes, band.rewardNums,
            band.end < 1
                ? UtilsFunc.I18n("ui.unionbuild.rank.behind", band.start - 1)
                : UtilsFunc.I18n(band.start == band.end ? "ui.unionbuild.rank.place" : "ui.marathon.globalranking", band.end),
            band.icon, index, band.chestDesc);

    void _SetData(string buildId)
    {
        _buildId = buildId;
        _Refresh().Forget();
    }

    public override void OnShow()
    {
        _datas = null;
        _fixedBand = null;
        foreach (var part in (Node[])[panelNoRank, fixed_prize.Node]) part.SetActive(false);
        scrollCtrl.Show<UnionBuildRankItem>(0, static (_, _) => { });
    }

    async Task _Refresh()
    {
        if (_isWaiting) return;
        var own = new RespCommon.RespUnionBuildRank
        {
            gId = moduleUser.userId, name = PlayerDataManager.Instance.Player?.UserName ?? "",
            icon = moduleUser.account?.icon.Split('|')[0] ?? "", score = moduleUnionBuild.GetUnionBuildScore(_buildId),
            guildId = moduleGuild.GetGuildId()
        };
        itemSelf.SetData(_buildId, own, -1);
        using (Meanwhile.On(on => _isWaiting = on)) _datas = await Here(moduleUnionBuild.GetUnionBuildRankData(_buildId));
        var rows = _datas;
        int count = rows?.Length ?? 0;
        scrollCtrl.Show<UnionBuildRankItem>(count, (cell, index) => cell.SetData(_buildId, _datas![index], index, BeginsBand(index)));
        panelNoRank.SetActive(count == 1);
        if (count < 2) return;
        var ownRow = Array.Find(rows!, row => row?.gId == own.gId);
        itemSelf.SetData(_buildId, ownRow ?? own, -1);
        if (ownRow is not null && moduleUnionBuild.GetUnionBuildInfo(_buildId) is { } record)
        {
            record.rank = ownRow.rank;
            record.score = ownRow.score;
        }
        await _CheckRewards();
    }

    /// <summary>Whether a row is the first one of its band. Ranks may be shared, so a band's first rank may be missing.</summary>
    bool BeginsBand(int row) =>
        row == 0 || (_datas![row] is { } data && BandOf(_buildId, data.rank) != BandOf(_buildId, _datas[row - 1]!.rank));

    async Task _CheckRewards()
    {
        if (rewardMask.ActiveSelf || !moduleUnionBuild.HasRankReward(_buildId)) return;
        using var veil = Meanwhile.On(rewardMask.SetActive);
        int rank = moduleUnionBuild.GetUnionBuildInfo(_buildId)?.rank ?? 0;
        int row = rank > 3 ? rank - 3 : rank > 0 ? rank - 1 : _datas!.Length - 1;
        float time = Math.Min(3, (row + 1) * 0.1f);
        scrollCtrl.ScrollTo(row, Math.Max(1, row) * (ALONE + scrollCtrl.Gap) / time);
        await Here(Delay((int)(time * 1000)));
        await Here(Delay(LOOK_MS));
        await Here(moduleUnionBuild.GetUnionBuildRankReward(_buildId));
    }

    // ---- the band at the top

    protected override void Update()
    {
        var (top, gone) = scrollCtrl.Top;
        if (_datas is null or [_] || _datas.ElementAtOrDefault(top) is not { } data || BandOf(_buildId, data.rank) is not { } band) return;
        fixed_prize.Node.SetActive(top > 0 || gone > 0.1f);
        if (band == _fixedBand) return;
        _fixedBand = band;
        Fill(fixed_prize, band, 0);
        fixed_prize.OnTap(() => scrollCtrl.ScrollTo(Math.Max(0, Array.FindIndex(_datas, row => row?.rank >= band.start)), QUICK));
    }

    internal static float HeightOf(bool hasPrizes) => hasPrizes ? WITH_PRIZES : ALONE;
}

/// <summary>A player in the ranking. Above the first one of a band stands what the band wins.</summary>
public sealed class UnionBuildRankItem : Component
{
    public ScoreActivityUserItem obj_user_rank;
    public RankPrizeItem? obj_prize;
    public Picture? reward_chest;

    /// <summary>Its place in the list; -1: the player's own row below it.</summary>
    [ForScripts, NonSerialized] public int index;

    /// <param name="data">Null ends the list.</param>
    /// <param name="beginsBand">Whether it is the first of its band and shows what the band wins.</param>
    public void SetData(string buildId, RespCommon.RespUnionBuildRank? data, int index, bool beginsBand = false)
    {
        this.index = index;
        obj_user_rank.SetData([data], QMConfig.ACTIVITY_RANK_TYPE_GLOBAL, "", self: false, isNormal: true);
        obj_prize?.Node.SetActive(false);
        reward_chest?.Node.SetActive(false);
        var band = data is null ? null : UnionBuildRankView.BandOf(buildId, data.rank);
        bool hasPrizes = obj_prize is not null && band is not null && beginsBand;
        if (index >= 0)
        {
            float height = UnionBuildRankView.HeightOf(hasPrizes);
            Node.Get<LayoutSize>()?.Height = height;
            Node.Rect.Height = height;
        }
        if (band is null) return;
        if (hasPrizes)
        {
            obj_prize!.Node.SetActive(true);
            UnionBuildRankView.Fill(obj_prize, band, index);
        }
        reward_chest?.Node.SetActive(data!.score > 0 && index != -1);
        reward_chest?.SetTexture(band.icon);
    }
}
