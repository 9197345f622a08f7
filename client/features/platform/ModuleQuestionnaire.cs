namespace Town;

/// <summary>Questions from the makers.</summary>
public sealed partial class ModuleQuestionnaire : ModuleBase
{
}
