namespace Town;

/// <summary>Greeting cards.</summary>
public sealed partial class ModuleGreetingCard : ModuleBase
{
}
