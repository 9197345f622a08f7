namespace Town;

/// <summary>The platform's services: start-up, analytics, push and deep links.</summary>
public sealed partial class ModuleSDK : ModuleBase
{
}
