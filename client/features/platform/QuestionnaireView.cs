namespace Town;

/// <summary>Questions from the makers.</summary>
public static class QuestionnaireView
{
    [Unbuilt] public static void Show(string surveyId) => UnbuiltAttribute.Window();
}
