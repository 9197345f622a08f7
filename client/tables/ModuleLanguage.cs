/*
 * Answers each text lookup with the id itself turned into a string, so a null id gives an empty
 * string; Load has nothing to wait for and completes at once.
 */
namespace Town;

/// <summary>The texts of the chosen language.</summary>
public sealed partial class ModuleLanguage : ModuleBase
{
    public LanguageEnum type { get; private set; } = LanguageEnum.en;

    public Task Load(IProgress<float>? progress) => Task.CompletedTask;

    public string GetText(object? id) => $"{id}";

    public string FormatText(object? id, params object?[] param) => GetText(id);
}
