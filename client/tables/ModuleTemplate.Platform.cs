namespace Town;

public partial class ModuleTemplate
{
    public TplLevelPayGift[] levelPayGift => Sorted<TplLevelPayGift>();

    public TplPayGoods? GetPayGoodsTpl(object? key) => Row<TplPayGoods>(key);
    public TplPayPreferential? GetPayPreferentialTpl(object? key) => Row<TplPayPreferential>(key);
    public TplPayTimeLimit? GetPayTimeLimitTpl(object? key) => Row<TplPayTimeLimit>(key);
    public TplLevelPayGift? GetLevelPayGiftTpl(object? key) => Row<TplLevelPayGift>(key);
    public TplSurvey? GetSurveyTpl(object? key) => Row<TplSurvey>(key);
    public TplSurveyQuestion? GetSurveyQuestionTpl(object? key) => Row<TplSurveyQuestion>(key);
    public TplAdFunction? GetAdFunctionTpl(object? key) => Row<TplAdFunction>(key);

    /// <param name="key">The goods, the system and the store: "1001.android.google".</param>
    public TplPayGoodsIdMap? GetPayGoodsIdMapTpl(object? key) =>
        Group<TplPayGoodsIdMap>(static row => $"{row.payGoodsId}.{row.os}.{row.platform}")[key]?[0];

    public TplPayPreferential? GetPayPreferentialTplByLibId(string libId, string payGoodsId) =>
        PreferentialsOf(libId)?.FirstOrDefault(offer => offer.payGoodsId == payGoodsId);

    /// <summary>The offers of a library, one for each of the goods.</summary>
    public List<TplPayPreferential>? GetPayPreferentialTplsByLibId(string libId) =>
        PreferentialsOf(libId)?.DistinctBy(static offer => offer.payGoodsId).ToList();

    /// <summary>The gifts for players of this level. Those without levels are for everybody.</summary>
    public List<TplLevelPayGift> GetLevelPayGiftListByLevel(int level) =>
        [.. levelPayGift.Where(gift => gift is { minLevel: 0, maxLevel: 0 } || (gift.minLevel <= level && level <= gift.maxLevel))];

    /// <summary>Whether a gift begins at exactly this level.</summary>
    public bool GetNewLevelPay(int level, int moneyType) => levelPayGift.Any(gift => gift.minLevel == level && gift.type == moneyType);

    TplPayPreferential[]? PreferentialsOf(string libId) =>
        Group<TplPayPreferential>(static row => row.libId, static row => Tables.Order(row.id))[libId];
}
