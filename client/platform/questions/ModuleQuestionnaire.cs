/*
 * Keeps the survey state of the session: finished surveys, and the questions, answers and message
 * collected per survey id. OnGameInit loads the finished ones from the server. QuestionnaireView
 * then fetches the question ids, records each reply through the Add methods and finally submits
 * everything at once.
 */
namespace Town;

/// <summary>Surveys: which questions there are for this player, and what they have answered so far.</summary>
public sealed partial class ModuleQuestionnaire : ModuleBase
{
    readonly List<string> _doneQuestionList = [];
    readonly Dictionary<string, List<string>> _questionList = [];
    readonly Dictionary<string, List<int[]>> _answerList = [];
    readonly Dictionary<string, string> _dictMessage = [];

    public override void ClearUserCache() => Clear();

    public override async Task<bool> OnGameInit()
    {
        if (await moduleNet.SendAsync(new ReqGetPlayerSurveyData()) is { data: { } done }) _doneQuestionList.AddRange(done);
        return true;
    }

    public void Clear()
    {
        _doneQuestionList.Clear();
        _questionList.Clear();
        _answerList.Clear();
        _dictMessage.Clear();
    }

    public bool CanShowSurvey(string surveyId) => !_doneQuestionList.Contains(surveyId);

    /// <summary>The questions for the player's level. Each range of levels has its own; other levels get those of the last.</summary>
    public List<string> GetQuestionIdList(string surveyId)
    {
        if (moduleTpl.GetSurveyTpl(surveyId) is not { levelRanges: { Length: > 0 } bands, questionIds: var questions }) return [];
        // Entry i of levelRanges is the lowest level of band i. With ranges 1, 10, 20, level 12
        // gives band 1, while level 25 finds no match and gets the last band, 2. A single range
        // leaves nothing to search and gives band 0.
        int level = moduleUser.GetLevel(),
            band = Enumerable.Range(0, bands.Length - 1).FirstOrDefault(i => bands[i] <= level && level < bands[i + 1], bands.Length - 1);
        // The result is a new list on each call, so the view may insert follow-up questions into
        // it. A band without questions gives an empty list.
        return [.. questions.ElementAtOrDefault(band)?.Split(';', StringSplitOptions.RemoveEmptyEntries) ?? []];
    }

    /// <summary>
    /// Questions and answers are sent as two separate arrays, so each call needs a matching
    /// AddAnswerId in the same order.
    /// </summary>
    public void AddQuestionId(string surveyId, string questionId) => _questionList.GetOrAdd(surveyId).Add(questionId);

    public void AddAnswerId(string surveyId, int[] answerIds) => _answerList.GetOrAdd(surveyId).Add(answerIds);

    public void AddMessage(string surveyId, string message) => _dictMessage[surveyId] = message;

    public async Task<bool> SubmitPlayerSurveyData(string surveyId)
    {
        // The lists are copied before anything is awaited, so clearing them right after the call
        // doesn't change what is sent. Whatever was never recorded is sent as null.
        bool isSent = await moduleNet.SendAsync(new ReqSubmitPlayerSurveyData(surveyId,
            _questionList.GetValueOrDefault(surveyId)?.ToArray(), _answerList.GetValueOrDefault(surveyId)?.ToArray(),
            _dictMessage.GetValueOrDefault(surveyId)));
        _doneQuestionList.Add(surveyId);
        return isSent;
    }
}
