namespace Town;

// What was found in dreams, and what of it comes home.
public sealed partial class ModuleGuildMine
{
    readonly List<string> _recoveryItems = [];

    void ForgetFinds() => _recoveryItems.Clear();

    [Unbuilt] void BringHome() { }

    [Unbuilt] void ShowSpiritualReward() { }
}
