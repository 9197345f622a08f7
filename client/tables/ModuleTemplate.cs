namespace Town;

/// <summary>The tables of the game's rules.</summary>
public partial class ModuleTemplate : ModuleBase
{
    public Task Load(IProgress<float>? progress) => Task.CompletedTask;
}
