using System.Globalization;

namespace Town;

public partial class ModuleWaterSort
{
    /// <summary>One game of the sorting puzzle: the jars as they stand, the clock, and what it is worth by now.</summary>
    public sealed class WaterSortData
    {
        const int MOST_BOTTLES = 10;

        /// <summary>The colours, in the order of the numbers that levels use for them.</summary>
        static readonly Color[] WaterColors =
        [
            Color.Parse("#FFA509"), Color.Parse("#343FCB"), Color.Parse("#068A4C"), Color.Parse("#AB2B37"), Color.Parse("#9B78FF"),
            Color.Parse("#5CB0FF"), Color.Parse("#FE8630"), Color.Parse("#D3F645"), Color.Parse("#FF41F8"), Color.Parse("#33DCDA")
        ];

        readonly RespCommon.RespWaterSortData _respData;
        readonly TplWaterSortingLevel _levelConfig;

        /// <summary>The rewards, the one for the slowest game first.</summary>
        readonly TplWaterSortingReward[] _rewards;
        readonly TplWaterSortingReward? _extraReward;
        readonly List<List<int>> _bottles;
        int _buyBottleCount, _addTimeCount;

        public WaterSortData(RespCommon.RespWaterSortData respData, TplWaterSorting baseConfig, TplWaterSortingLevel levelConfig,
            List<List<int>> bottles)
        {
            _respData = respData;
            _levelConfig = levelConfig;
            _bottles = bottles;
            _rewards = moduleTpl.GetWaterSortingRewardTplsByLibId(levelConfig.rewardLibId) ?? [];
            if (_rewards.Length == 0) Log.Error($"WaterSortingReward 表找不到 lib_id 为 {levelConfig.rewardLibId} 的数据");
            else if (WaterSortRules.HasExtraReward(baseConfig, respData.finishCount))
            {
                _extraReward = moduleTpl.GetWaterSortingRewardTpl(baseConfig.taskRewardId);
                if (_extraReward is null) Log.Error($"WaterSortingReward 表找不到 id 为 {baseConfig.taskRewardId} 的数据");
            }
        }

        // ---- jars

        public int BottleCount => _bottles.Count;

        public int GetWaterCount(int bottleIndex) => _bottles.ElementAtOrDefault(bottleIndex)?.Count ?? 0;

        public Color GetWaterColor(int bottleIndex, int waterIndex)
        {
            if (_bottles.ElementAtOrDefault(bottleIndex) is not { } bottle || waterIndex < 0 || waterIndex >= bottle.Count)
                return Color.White;
            int color = bottle[waterIndex];
            if (color < WaterColors.Length) return WaterColors[color];
            float shade = color / 9f;
            return new(shade, shade, shade, shade);
        }

        public bool Transfer(int src, int dst) => WaterSortRules.Pour(_bottles, WaterCount, src, dst);

        public bool IsPassed() => WaterSortRules.IsSorted(_bottles, WaterCount);

        /// <summary>Whether it is solved, with the reward still to be claimed.</summary>
        public bool HasPassedBefore() => _respData.HasPassedBefore();

        public bool CanBuyBottle() => _buyBottleCount == 0 && BottleCount < MOST_BOTTLES;

        public void BuyBottle()
        {
            _buyBottleCount++;
            _bottles.Add([]);
        }

        // ---- the clock

        /// <summary>The seconds used so far; below 0 if the player was given more time than that.</summary>
        public float ElapseTime { get; private set; }

        public void AddElapseTime(float dt) => ElapseTime += dt;

        public bool IsTimedout() => ElapseTime >= _levelConfig.gameTime;

        public bool CanAddTimeFree() => _addTimeCount == 0;

        public void AddTime()
        {
            _addTimeCount++;
            ElapseTime -= TimeAdd;
        }

        float Share => ElapseTime * 100 / _levelConfig.gameTime;

        /// <summary>How much of the time is used, in per cent. For a solved game that waits for its reward, this was saved.</summary>
        public float GetElapsePercent()
        {
            if (!HasPassedBefore()) return Share;
            if (LoadElapsePercent() is > 0 and var kept) return kept;
            if (Array.Find(_rewards, reward => reward.id == _respData.rewardId) is { } earned) return earned.maxSpentTime;
            return _extraReward is { } extra && extra.id == _respData.taskRewardId ? extra.maxSpentTime : Share;
        }

        string Key => $"WaterSortElapse_{_respData.mapId}_{_respData.itemId}";

        public void SaveElapsePercent() =>
            moduleUser.SetConfig(Key, string.Create(CultureInfo.InvariantCulture, $"{_respData.finishCount}_{Share}"));

        float LoadElapsePercent() =>
            moduleUser.GetConfig(Key).Split('_') is [var game, var percent]
            && int.TryParse(game, NumberStyles.Integer, CultureInfo.InvariantCulture, out int count) && count == _respData.finishCount
            && float.TryParse(percent, NumberStyles.Float, CultureInfo.InvariantCulture, out float share) ? share : 0;

        // ---- rewards

        /// <summary>How much of the time, in per cent, may be used for a reward; -1 if there is no such reward.</summary>
        public int GetPercentForReward(int index) => _rewards.ElementAtOrDefault(index)?.maxSpentTime ?? -1;

        public int GetPercentForExtra() => _extraReward?.maxSpentTime ?? -1;

        public string[]? GetIconForExtra() =>
            _extraReward is { rewardIds: [var id, ..], rewardTypes: [var type, ..] } ? new RewardItemData(id, type, 1).icon : null;

        /// <summary>The index of the best reward that can still be earned in the time used so far; -1 for none.</summary>
        public int GetCanRewardIndex()
        {
            float percent = GetElapsePercent();
            return Array.FindLastIndex(_rewards, reward => percent <= reward.maxSpentTime);
        }

        public string GetCurrentRewardId() =>
            HasPassedBefore() ? _respData.rewardId ?? "" : _rewards.ElementAtOrDefault(GetCanRewardIndex())?.id ?? "";

        public bool CanGetExtraReward() =>
            _extraReward is { } extra && (HasPassedBefore() ? _respData.taskRewardId == extra.id : GetElapsePercent() < extra.maxSpentTime);

        public string GetExtraRewardId() => HasPassedBefore() ? _respData.taskRewardId ?? "" : CanGetExtraReward() ? _extraReward!.id : "";

        public List<RewardItemData> GetRewardsShow()
        {
            var earned = new[] { _rewards.ElementAtOrDefault(GetCanRewardIndex()),
                CanGetExtraReward() ? _extraReward : null }.OfType<TplWaterSortingReward>();
            return [.. earned.SelectMany(static row => row.RewardItems)];
        }
    }
}
