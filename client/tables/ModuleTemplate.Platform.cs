namespace Town;

public partial class ModuleTemplate
{
    public TplPayPreferential[] payPreferentials => Sorted<TplPayPreferential>();
    public TplLevelPayGift[] levelPayGift => Sorted<TplLevelPayGift>();

    public TplPayGoods? GetPayGoodsTpl(object? key) => Row<TplPayGoods>(key);
    public TplPayPreferential? GetPayPreferentialTpl(object? key) => Row<TplPayPreferential>(key);
    public TplPayTimeLimit? GetPayTimeLimitTpl(object? key) => Row<TplPayTimeLimit>(key);
    public TplLevelPayGift? GetLevelPayGiftTpl(object? key) => Row<TplLevelPayGift>(key);
    public TplSurvey? GetSurveyTpl(object? key) => Row<TplSurvey>(key);
    public TplSurveyQuestion? GetSurveyQuestionTpl(object? key) => Row<TplSurveyQuestion>(key);
    public TplAdFunction? GetAdFunctionTpl(object? key) => Row<TplAdFunction>(key);
}
