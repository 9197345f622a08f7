/*
 * Puts the questions of the target's TplQuestion row one at a time and sends the chosen answer to
 * the server. Refresh takes the step from the target's own data, which this class only reads, so
 * the window moves on when current_question has changed there. A right answer with more to come
 * goes through Praise, which blocks taps and then refreshes. A wrong answer, or the last one,
 * closes the window and passes the result to the story manager.
 */
namespace Town;

/// <summary>The questions of somebody who doesn't move before they are answered: one after the other, with four answers each.</summary>
public sealed class QuestionHuntingView : LayoutBase
{
    public Node mask, closeBtn, tips;
    public Text lbTitle, lbDesc, lbCount;
    public Image img_face;
    public AnswerItem[] answerItems = [];

    BaseGameObjectData? m_building_data;
    int step;

    /// <summary>Whether praise is being shown. Meanwhile no answer can be chosen.</summary>
    bool showTips;

    public static void Show(BaseGameObjectData data) => Open<QuestionHuntingView>(view => view.SetData(data));

    public override void OnShow()
    {
        showTips = false;
        tips.SetActive(false);
        foreach (var item in answerItems) item.Node.OnTap(() => { if (!showTips) ChooseAnswer(item.GetIndex()).Forget(); });
    }

    protected override void CloseByHand() => Leave();

    void Leave()
    {
        Hide();
        MapCameraController.instance.MoveZPosRevert();
    }

    public void SetData(BaseGameObjectData data)
    {
        m_building_data = data;
        Refresh();
    }

    void Refresh()
    {
        // Steps count from 0, so with 3 questions only 0 to 2 are shown; a step of 3, or a missing
        // target or row, closes the window.
        step = m_building_data?.current_question ?? -1;
        if (m_building_data is not { } data || moduleTpl.Row<TplQuestion>(data.question_id) is not { } row
                || step < 0 || step >= row.question.Length)
        {
            Leave();
            return;
        }
        var asking = moduleTpl.GetMapBuildingTpl(data.resource_id);
        lbTitle.Value = UtilsFunc.I18n(asking?.nameId ?? "");
        img_face.SetTexture(asking?.icon);
        lbDesc.Value = UtilsFunc.I18n(row.question[step]);
        lbCount.Value = $"{step + 1}/{row.question.Length}";
        int[] order = [.. Enumerable.Range(0, answerItems.Length)];
        // Shuffles only the places of the answers. If order[0] is 2, the first button shows
        // row.answers[2] and gets number 3, because answers are numbered from 1.
        Luck.Dice().Shuffle(order);
        for (int i = 0; i < answerItems.Length; i++)
            answerItems[i].SetData(order[i] + 1, row.answers[order[i]].ElementAtOrDefault(step) ?? "");
    }

    async Task ChooseAnswer(int index)
    {
        Log.Info($"Choose Answer {index}");
        // Drops a second tap while an answer is still on its way.
        if (m_building_data is not { } data || moduleNet.IsWaiting<ReqQuestion>()) return;
        var reply = await moduleMap.AnswerQuestion(data, data.question_id, data.current_question, index);
        // The window may have been closed during the wait; then neither praise nor story follows.
        if (reply is null || !isShow) return;
        if (reply is { result: true, currQuestion: >= 0 }) Praise();
        else if (reply is { result: false } or { currQuestion: RespQuestion.ALL_ANSWERED })
        {
            Leave();
            StoryDataManager.Instance.CheckFinishQuestionStory($"{data.id}", reply.result);
        }
    }

    void Praise()
    {
        showTips = true;
        SoundManager.Instance.PlayEffect("star");
        tips.SetActive(true);
        tips.LocalScale = Vector3.One;
        Tweens.Kill(tips);
        Tweens.Sequence(tips).Append(tips.Scale(0.9f, 0.15f)).Append(tips.Scale(1.05f, 0.1f)).Append(tips.Scale(1, 0.15f))
            .AppendPause(0.5f).OnComplete(() =>
            {
                tips.SetActive(false);
                showTips = false;
                Refresh();
            });
    }
}
