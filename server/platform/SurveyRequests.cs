namespace Town.Server;

/// <summary>The players' answers to the makers' questions, once each.</summary>
static class SurveyRequests
{
    /// <summary>The longest text, and the most numbers that answer one question.</summary>
    const int LONGEST = 2000, MOST = 100;

    [Kept("Town.Server.SurveyRequests+Answers")]
    sealed class Answers
    {
        public Dictionary<string, Answer> surveys = [];
    }

    sealed class Answer
    {
        public string[] questions = [];
        public int[][] answers = [];
        public string feedback = "";
    }

    [Request<ReqGetPlayerSurveyData>]
    static RespCommon.RespSurveyData GetDone(Account account) => new() { data = [.. account.Get<Answers>().surveys.Keys] };

    /// <summary>Keeps a player's answers. The first ones count: the window may be opened again.</summary>
    [Request<ReqSubmitPlayerSurveyData>]
    static void Keep(Account account, string surveyId, string[] questionList, int[][] answerList, string feedback = "")
    {
        account.Need<TplSurvey>(surveyId);
        if (questionList.Length != answerList.Length || questionList.Length > account.Tables.Sorted<TplSurveyQuestion>().Length
                || Array.Exists(answerList, static answer => answer.Length > MOST)
                || !Array.TrueForAll(questionList, id => account.Tables.Row<TplSurveyQuestion>(id) is not null)
                || feedback.Length > LONGEST)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        account.Get<Answers>().surveys.TryAdd(surveyId, new() { questions = questionList, answers = answerList, feedback = feedback });
        account.Did(Deeds.AnswerSurvey, "", surveyId);
    }
}
