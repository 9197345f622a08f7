namespace Town;

/// <summary>Questions from the makers.</summary>
public sealed partial class ModuleQuestionnaire : ModuleBase
{
    /// <summary>It was not answered yet.</summary>
    [Unbuilt] public bool CanShowSurvey(string surveyId) => false;
}
