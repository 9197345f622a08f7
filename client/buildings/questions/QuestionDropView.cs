namespace Town;

/// <summary>A question of a building with its four answers, in a new order each time.</summary>
public sealed class QuestionDropView : LayoutBase
{
    public Node mask;
    public Text lbDesc, lbCount;
    public Picture img_face;
    public AnswerItem[] answerItems;

    string itemId = "", questionId = "", resourceId = "";

    /// <summary>The question on the screen.</summary>
    int step;

    public static void Show(string questionId, string itemId, string resourceId) =>
        Open<QuestionDropView>(view => view.SetData(questionId, itemId, resourceId));

    public void SetData(string questionId, string itemId, string resourceId)
    {
        this.questionId = questionId;
        this.itemId = itemId;
        this.resourceId = resourceId;
        img_face.SetTexture(moduleTpl.GetMapBuildingTpl(resourceId)?.icon);
        Refresh();
    }

    public override void OnShow()
    {
        foreach (var cell in answerItems) cell.Node.OnTap(() => ChooseAnswer(cell.GetIndex()));
    }

    BuildingQuestionData? Progress => moduleBuildingQuestion.GetCurQuestionData(moduleMap.curMapId, itemId);

    public void Refresh()
    {
        if (Progress is not { currQuestion: >= 0 and var question } || moduleTpl.GetBuildingQuestionTpl(questionId) is not { } series
                || question >= series.questions.Length)
            return;
        step = question;
        lbDesc.Value = UtilsFunc.I18n(series.questions[step]);
        lbCount.Value = $"{step + 1}/{series.questions.Length}";
        int[] order = [.. Enumerable.Range(0, series.answers.Length)];
        Luck.Dice().Shuffle(order);
        foreach (var (cell, index) in answerItems.Zip(order)) cell.SetData(index, series.answers[index].ElementAtOrDefault(step) ?? "");
    }

    public async Task ChooseAnswer(int index)
    {
        if (Progress is not { currQuestion: >= 0 }) // the last question stays until the next tap
        {
            Hide();
            return;
        }
        if (moduleNet.IsWaiting<ReqAnswerBuildingQuestion>()) return; // or the answers would change places
        await moduleBuildingQuestion.AnswerBuildingQuestion(moduleMap.curMapId, itemId, index);
        if (Progress is { currQuestion: < 0, rewardId: var reward })
            StoryDataManager.Instance.CheckFinishBuildingQuestionStory(resourceId, reward);
        else if (isShow)
        {
            Refresh();
            QuickTaps.IgnoreTapsBelow(Input.Position); // the second one of a double click doesn't answer what nobody has read
        }
    }
}
