namespace Town;

/// <summary>A map that the map window treats as its feature wants, see <see cref="ModuleBase.OfferOf"/>.</summary>
/// <param name="IsShown">Whether it belongs into the window now.</param>
/// <param name="Texts">Its name, and the time to which the window counts down.</param>
/// <param name="IsOpen">Whether it has no lock.</param>
/// <param name="Go">Leads there, or says why not.</param>
public sealed record MapOffer(bool IsShown, Func<(string Name, int End)> Texts, Func<bool> IsOpen, Action Go)
{
    public static MapOffer? Of(TplMap map) => ZOZire.Ask(module => module.OfferOf(map));
}
