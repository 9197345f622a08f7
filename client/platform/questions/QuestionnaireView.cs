/*
 * Leads the player through a survey, one question at a time. SetData loads the question ids and
 * prepares the first question behind the description, which btn_start then replaces. Each tap on
 * btn_next runs GoOn, which records the reply, may insert follow-up questions, advances _index and
 * calls Refresh. Refresh shows the question at _index or, once the list is used up, submits the
 * survey and hides the window.
 */
namespace Town;

/// <summary>Asks the questions of a survey one by one. An answer may lead to more of them.</summary>
public sealed class QuestionnaireView : LayoutBase
{
    const int CHOICE = 1, ONE_ANSWER = QMConfig.SURVEY_QUESTION_TYPE_SINGLE;

    public Node mask, btn_close, root_desc, btn_start, root_question, btn_next, obj_must, obj_option, obj_message;
    public Text lbl_question;
    public Slider slider_ques;
    public TextInput message;
    public Toggle[] toogles;
    public Text[] lbl_options, lbl_select_options;
    public Node[] root_select, root_unselect;
    public ToggleGroup group;

    List<string> _questionIds = [];
    int _index;
    string _surveyId = "";

    TplSurveyQuestion? Question => moduleTpl.GetSurveyQuestionTpl(_questionIds.ElementAtOrDefault(_index));

    public static void Show(string surveyId) => Open<QuestionnaireView>(view => view.SetData(surveyId));

    public override void OnShow() => slider_ques.Value = 0;

    public override void OnHide() => moduleQuestionnaire.Clear();

    public void SetData(string surveyId)
    {
        _surveyId = surveyId;
        _questionIds = moduleQuestionnaire.GetQuestionIdList(surveyId);
        _index = 0;
        root_desc.SetActive(true);
        root_question.SetActive(false);
        btn_next.OnTap(GoOn);
        btn_start.OnTap(() =>
        {
            root_question.SetActive(true);
            root_desc.SetActive(false);
        });
        foreach (var (i, option) in toogles.Index())
        {
            // Handlers are added with +=, so without this a further SetData on the same toggles
            // would make them run more than once.
            option.ForgetListeners();
            option.Changed += isOn =>
            {
                root_select[i].SetActive(isOn);
                root_unselect[i].SetActive(!isOn);
                if (isOn) obj_must.SetActive(false);
                RefreshBtnStatus();
            };
        }
        Refresh();
    }

    /// <summary>
    /// Only a choice question without a ticked option greys the button; a message may stay empty.
    /// GoOn makes its own check for a missing choice.
    /// </summary>
    void RefreshBtnStatus() => btn_next.Grey(Question?.type == CHOICE && !Array.Exists(toogles, static option => option.On));

    void Refresh()
    {
        obj_must.SetActive(false);
        if (_index >= _questionIds.Count)
        {
            // sent before the window closes, as the answers are forgotten then
            var sending = moduleQuestionnaire.SubmitPlayerSurveyData(_surveyId);
            Hide();
            sending.Forget();
            return;
        }
        if (Question is not { } question) return;
        obj_option.SetActive(question.type == CHOICE);
        obj_message.SetActive(question.type != CHOICE);
        message.Text = "";
        lbl_question.Value = UtilsFunc.I18n(question.nameId);
        foreach (var (i, option) in toogles.Index())
        {
            option.Group = null; // a group would keep its last choice
            option.On = false;
            // Only single-answer questions get the group; without it, several options can be on
            // together.
            option.Group = question.subType == ONE_ANSWER ? group : null;
            root_select[i].SetActive(false);
            root_unselect[i].SetActive(true);
            // Toggles beyond the number of answers are hidden, and their labels keep their old
            // text. They were switched off above, so they can't count as chosen.
            option.Node.SetActive(i < question.answers.Length);
            if (i < question.answers.Length) lbl_options[i].Value = lbl_select_options[i].Value = UtilsFunc.I18n(question.answers[i]);
        }
        // Has to follow the loop, as it reads the toggles that were just switched off.
        RefreshBtnStatus();
    }

    void GoOn()
    {
        if (Question is { type: CHOICE } question)
        {
            // These are the positions of the ticked toggles in ascending order, counted from 0:
            // with the first and third on, the answer is 0, 2.
            int[] chosen = [.. toogles.Index().Where(static option => option.Item.On).Select(static option => option.Index)];
            if (chosen is [])
            {
                obj_must.SetActive(true);
                return;
            }
            moduleQuestionnaire.AddQuestionId(_surveyId, question.id);
            moduleQuestionnaire.AddAnswerId(_surveyId, chosen);
            // Only the lowest ticked option can lead to more questions. At _index 1 of 4 ids,
            // "a;b" puts a and b at places 2 and 3, so they come next and the list grows to 6.
            if (question.subQuestionIds.ElementAtOrDefault(chosen[0]) is { Length: > 0 } more)
                _questionIds.InsertRange(_index + 1, more.Split(';'));
            // Reckoned after the insertion but before _index moves on: at _index 2 the bar stands
            // at 0.5 with 4 ids, but at about 0.33 if two were just added. The cast prevents an
            // integer division, which would give 0.
            slider_ques.Value = _index / (float)_questionIds.Count;
        }
        else moduleQuestionnaire.AddMessage(_surveyId, message.Text);
        _index++;
        AnswersFrom = Clock.Time; // a second click would pass over the last question, which needs no answer
        Refresh();
    }
}
