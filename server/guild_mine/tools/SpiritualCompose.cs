namespace Town.Server;

/// <summary>Brews energy drinks (hush tea) for the guild mine.</summary>
static class SpiritualCompose
{
    /// <param name="optionalId">Something to put in as well, or empty.</param>
    [Request<ReqGuildMineSpirtualCompose>]
    static void Brew(Account account, string itemId, string optionalId = "", int optionalNum = 0)
    {
        if (GuildMine.Season(account) is null) throw new RefusedException(ErrorCodes.TOO_EARLY);
        var recipe = account.Need<TplGuildMineSpirtual>(itemId);
        int extra = 0;
        if (optionalId != "")
        {
            if (optionalNum < 1) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
            (int used, extra) = GuildMineShopRules.Brew(recipe, account.Need<TplGuildMineSpirtualOptional>(optionalId).score,
                Math.Min(optionalNum, account.Count(optionalId)));
            if (used != optionalNum) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
            account.Pay(optionalId, used, Causes.Brew);
        }
        account.Pay(recipe.costItemId, recipe.costNum, Causes.Brew);
        account.Give(recipe.id, recipe.amount + extra, Causes.Brew);
    }
}
