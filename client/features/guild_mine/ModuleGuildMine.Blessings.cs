namespace Town;

// What helps in a dream, and what is offered there.
public sealed partial class ModuleGuildMine
{
    [Unbuilt] void WatchBlessings() { }

    [Unbuilt] void ForgetBlessings() { }

    /// <summary>What a new stage has to offer.</summary>
    /// <param name="cellarQuestion">Null: none.</param>
    [Unbuilt] void TakeOffers(GuildMineBuffData[]? buffList, string[]? cellarQuestion, int compassTimes) { }

    /// <summary>Lets the player choose a blessing, once that dream is on the screen.</summary>
    [Unbuilt] void CheckPopBuffView(string? mapId) { }

    /// <summary>Percent, summed over all blessings that work now.</summary>
    [Unbuilt] public int GetBuffValueByParam(string param) => 0;

    /// <summary>Ids of the blessings that work now, by the kind of dream for which they do.</summary>
    [Unbuilt] public Dictionary<string, List<string>> GetMapTypeList() => [];

    [Unbuilt] public Task<bool> GuildMineGetBuffData() => Task.FromResult(true);

    [Unbuilt] public Task<bool> GuildMineGetBuffForBuild() => Task.FromResult(true);

    [Unbuilt] public Task<bool> GuildMineGetProfiteerData() => Task.FromResult(true);

    [Unbuilt] public Task<bool> GuildMineProfiteerInherentBuff() => Task.FromResult(true);
}
