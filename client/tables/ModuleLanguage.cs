namespace Town;

/// <summary>The texts of the chosen language.</summary>
public sealed partial class ModuleLanguage : ModuleBase
{
    public Task Load(IProgress<float>? progress) => Task.CompletedTask;
}
